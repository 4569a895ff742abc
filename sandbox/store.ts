import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { join } from "node:path";

const SAVE_DELAY = 300;

type Row = [key: unknown, value: unknown];

const isRow = (row: unknown): row is Row => Array.isArray(row) && row.length === 2 && row[1] !== null;

/**
 * Named tables, each a plain `Map` in memory. With a folder they outlive a restart, as one JSON file a table.
 * A file that cannot be read or written is reported and never stops the broker.
 */
export class Store {
  private readonly tables = new Map<string, Map<unknown, unknown>>();
  private readonly written = new Map<string, string>();
  private timer: NodeJS.Timeout | undefined;

  constructor(private readonly folder?: string) {}

  table<T, K extends string | number = number>(name: string): Map<K, T> {
    let table = this.tables.get(name);
    if (!table) {
      table = new Map(this.folder ? this.read(name, join(this.folder, `${name}.json`)) : []);
      this.tables.set(name, table);
    }
    return table as Map<K, T>;
  }

  /** Writes soon; many calls in a row make one write. */
  save(): void {
    if (this.folder) this.timer ??= setTimeout(() => this.flush(), SAVE_DELAY);
  }

  flush(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
    if (!this.folder) return;
    try {
      mkdirSync(this.folder, { recursive: true });
      for (const [name, table] of this.tables) {
        this.write(name, join(this.folder, `${name}.json`), JSON.stringify([...table]));
      }
    } catch (error) {
      console.warn(`The local broker could not save its data: ${error}`);
    }
  }

  private read(name: string, file: string): Row[] {
    if (!existsSync(file)) return [];
    try {
      const text = readFileSync(file, "utf8");
      const rows: unknown = JSON.parse(text);
      if (!Array.isArray(rows) || !rows.every(isRow)) throw new Error("it holds no table");
      this.written.set(name, text);
      return rows;
    } catch (error) {
      console.warn(`${file} cannot be read and is put aside as ${name}.json.damaged: ${error}`);
      this.putAside(file);
      return [];
    }
  }

  private putAside(file: string): void {
    try {
      renameSync(file, `${file}.damaged`);
    } catch {
      // A folder that nothing can be moved in is reported when the next table is written.
    }
  }

  private write(name: string, file: string, text: string): void {
    if (this.written.get(name) === text) return;
    // A rename replaces the file in one step, so a stop in the middle leaves the old one whole.
    writeFileSync(`${file}.new`, text, { mode: 0o600 });
    renameSync(`${file}.new`, file);
    this.written.set(name, text);
  }
}
