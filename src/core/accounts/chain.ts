import { type Fields, type ReceivedId, text } from "../read";
import type { LevelKey } from "./levels";

/** How a record names an account. */
export interface AccountRef {
  /** Empty when the record names no account. */
  id: string;
  username: string;
  name: string;
}

/** An account that requests can name. */
export interface ReceivedAccount extends AccountRef {
  receivedId: ReceivedId;
}

export type UplineKey = Exclude<LevelKey, "user">;

/** The accounts above an account, or above the owner of a record. A level without an account has three empty texts. */
export type HierarchyChain = Readonly<Record<UplineKey, AccountRef>>;

/** An account id as text. The backend writes "no account" as 0, which becomes "". */
export function readAccountId(value: unknown): string {
  const id = text(value);
  return id === "0" ? "" : id;
}

const readUpline = (row: Fields, key: UplineKey): AccountRef => ({
  id: readAccountId(row[`${key}_id`]),
  username: text(row[`${key}_username`]),
  name: text(row[`${key}_name`]),
});

export const readChain = (row: Fields): HierarchyChain => ({
  admin: readUpline(row, "admin"),
  super: readUpline(row, "super"),
  master: readUpline(row, "master"),
  broker: readUpline(row, "broker"),
});

/** A row that lies somewhere in the account tree. Positions, orders and trades also name their client. */
export interface ChainedRow {
  chain: HierarchyChain;
  client?: AccountRef;
}

const NO_ACCOUNT: AccountRef = { id: "", username: "", name: "" };

export const accountAt = (row: ChainedRow, key: LevelKey): AccountRef =>
  key === "user" ? (row.client ?? NO_ACCOUNT) : row.chain[key];
