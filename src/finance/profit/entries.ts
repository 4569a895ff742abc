import { type AccountRef, type HierarchyChain, readAccountId, readChain } from "@/core/accounts/chain";
import { type Fields, firstOf, num, type ReceivedId, readReceivedId, records, text } from "@/core/read";
import { readSidedPositions, type ValuedPosition } from "@/core/valuation/positions";
import { readSharingBrokers, type SharingBroker } from "../sharing/sharing-broker";

/** A sharing percentage, and the part of the booked result that goes with it. */
export interface Share {
  percent: number;
  booked: number;
}

/** One account of a profit-and-loss response. */
export interface PlEntry {
  /** Its place in the response, which keys its row and its live sum even when ids are missing or repeated. */
  id: number;
  account: AccountRef;
  /** The id for documents, as the response carries it. */
  printedId: ReceivedId;
  chain: HierarchyChain;
  booked: number;
  /** The viewer's share, and those of the levels above and below. */
  self: Share;
  upper: Share;
  lower: Share;
  depositTotal: number;
  depositCurrent: number;
  /** Of all open positions, also of those that cannot be valued. */
  positionIds: readonly ReceivedId[];
  positions: readonly ValuedPosition[];
  sharingBrokers: readonly SharingBroker[];
}

/** Where a level's response names the account itself. */
export interface EntryFields {
  id: readonly string[];
  username: string;
}

const readShare = (row: Fields, key: "self" | "upper" | "lower"): Share => ({
  percent: num(row[`${key}_sharing`]),
  booked: num(row[key]),
});

export const readEntries = (list: unknown, fields: EntryFields): PlEntry[] =>
  records(list).map((row, index) => ({
    id: index,
    account: {
      id: readAccountId(firstOf(row, ...fields.id)),
      username: text(row[fields.username]),
      name: text(row.name),
    },
    printedId: readReceivedId(firstOf(row, ...fields.id, "id")),
    chain: readChain(row),
    booked: num(row.booked),
    self: readShare(row, "self"),
    upper: readShare(row, "upper"),
    lower: readShare(row, "lower"),
    depositTotal: num(row.deposit_total),
    depositCurrent: num(row.deposit_current),
    positionIds: records(row.standing).map(({ id }) => readReceivedId(id)),
    positions: readSidedPositions(row.standing),
    sharingBrokers: readSharingBrokers(row.sharing_brokers),
  }));

/** An idle account has no row, but it is counted and exported. */
export const isIdle = ({ booked, positionIds }: PlEntry): boolean => booked === 0 && positionIds.length === 0;
