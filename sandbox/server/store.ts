import { mkdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { Table } from "./table.ts";

type Rows = [key: string | number, value: unknown][];

/** Milliseconds from a change to the write, so that a bulk edit rewrites the file once and not once per row. */
const WRITE_DELAY = 1000;

const isTable = (table: unknown): table is [name: string, rows: Rows] =>
  Array.isArray(table) &&
  typeof table[0] === "string" &&
  Array.isArray(table[1]) &&
  table[1].every((row) => Array.isArray(row) && row.length === 2 && row[1] !== null);

/**
 * Named in-memory tables, optionally saved to one file, so that a trade and its balance are stored together or not
 * at all. Read and write errors are logged and never stop the broker.
 */
export class Store {
  private readonly tables: Map<string, Table<unknown, unknown>>;
  private pendingWrite: NodeJS.Timeout | undefined;

  constructor(private readonly file?: string) {
    this.tables = new Map(file ? read(file) : []);
  }

  table<T, K extends string | number = number>(name: string): Table<K, T> {
    if (!this.tables.has(name)) this.tables.set(name, new Table());
    return this.tables.get(name) as Table<K, T>;
  }

  /** An id that the table has never used. */
  nextId(name: string): number {
    const lastIds = this.table<number, string>("last_ids");
    const id = (lastIds.get(name) ?? 0) + 1;
    lastIds.set(name, id);
    return id;
  }

  /** Schedules a write. */
  save(): void {
    if (this.file) this.pendingWrite ??= setTimeout(() => this.flush(), WRITE_DELAY);
  }

  /** Performs the scheduled write now, if there is one. */
  flush(): void {
    const { file, pendingWrite } = this;
    if (!file || !pendingWrite) return;
    clearTimeout(pendingWrite);
    this.pendingWrite = undefined;
    const text = JSON.stringify([...this.tables].map(([name, table]) => [name, [...table]]));
    try {
      mkdirSync(dirname(file), { recursive: true });
      writeFileSync(`${file}.new`, text, { mode: 0o600 });
      // A rename is atomic, so a crash while writing leaves the old file intact.
      renameSync(`${file}.new`, file);
    } catch (error) {
      console.warn(`The local broker could not save its data: ${error}`);
    }
  }
}

function read(file: string): [name: string, table: Table<unknown, unknown>][] {
  try {
    const tables: unknown = JSON.parse(readFileSync(file, "utf8"));
    if (!Array.isArray(tables) || !tables.every(isTable)) throw new Error("it holds no tables");
    return tables.map(([name, rows]) => [name, new Table(rows)]);
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === "ENOENT") return [];
    console.warn(`${file} cannot be read and is put aside as ${file}.damaged: ${error}`);
    try {
      renameSync(file, `${file}.damaged`);
    } catch {
      // An unwritable folder is reported on the next save.
    }
    return [];
  }
}
