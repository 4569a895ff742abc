import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { join } from "node:path";

const SAVE_DELAY = 300;

/** Named tables that outlive a restart: each is a plain `Map` in memory and one JSON file in the data folder. */
export class Store {
  private readonly tables = new Map<string, Map<unknown, unknown>>();
  private readonly written = new Map<string, string>();
  private timer: NodeJS.Timeout | undefined;

  constructor(private readonly folder: string) {
    mkdirSync(folder, { recursive: true });
  }

  table<T, K extends string | number = number>(name: string): Map<K, T> {
    let table = this.tables.get(name);
    if (!table) {
      table = new Map(this.read(name));
      this.tables.set(name, table);
    }
    return table as Map<K, T>;
  }

  /** Writes soon; many calls in a row make one write. */
  save(): void {
    this.timer ??= setTimeout(() => this.flush(), SAVE_DELAY);
  }

  flush(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
    for (const [name, table] of this.tables) this.write(name, JSON.stringify([...table]));
  }

  private file(name: string): string {
    return join(this.folder, `${name}.json`);
  }

  private read(name: string): [unknown, unknown][] {
    if (!existsSync(this.file(name))) return [];
    const text = readFileSync(this.file(name), "utf8");
    this.written.set(name, text);
    return JSON.parse(text);
  }

  private write(name: string, text: string): void {
    if (this.written.get(name) === text) return;
    // A rename replaces the file in one step, so a stop in the middle leaves the old one whole.
    const unfinished = `${this.file(name)}.new`;
    writeFileSync(unfinished, text, { mode: 0o600 });
    renameSync(unfinished, this.file(name));
    this.written.set(name, text);
  }
}
