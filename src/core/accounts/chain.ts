import type { ChainFields } from "../api/records";
import { type ReceivedId, text } from "../read";
import type { LevelKey, UplineKey } from "./levels";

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

/** The accounts above an account, or above the owner of a record. A level without an account has three empty texts. */
export type HierarchyChain = Readonly<Record<UplineKey, AccountRef>>;

/** An account id as text. The backend writes "no account" as 0, which becomes "". */
export function readAccountId(value: unknown): string {
  const id = text(value);
  return id === "0" ? "" : id;
}

const readUpline = (id: unknown, username: unknown, name: unknown): AccountRef => ({
  id: readAccountId(id),
  username: text(username),
  name: text(name),
});

/** The field names are written out: building them per row is measurable on 10,000 rows. */
export const readChain = (row: ChainFields): HierarchyChain => ({
  admin: readUpline(row.admin_id, row.admin_username, row.admin_name),
  super: readUpline(row.super_id, row.super_username, row.super_name),
  master: readUpline(row.master_id, row.master_username, row.master_name),
  broker: readUpline(row.broker_id, row.broker_username, row.broker_name),
});

/** A row that lies somewhere in the account tree. Positions, orders and trades also name their client. */
export interface ChainedRow {
  chain: HierarchyChain;
  client?: AccountRef;
}

const NO_ACCOUNT: AccountRef = { id: "", username: "", name: "" };

export const accountAt = (row: ChainedRow, key: LevelKey): AccountRef =>
  key === "user" ? (row.client ?? NO_ACCOUNT) : row.chain[key];
