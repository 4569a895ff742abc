import { type AccountRef, type HierarchyChain, readAccountId, readChain } from "@/core/accounts/chain";
import type { Level } from "@/core/accounts/levels";
import type { PositionFields, ProfitFields } from "@/core/api/records";
import { firstOf, type List, num, type ReceivedId, readReceivedId, records, text } from "@/core/read";
import { readSidedPositions, type ValuedPosition } from "@/core/valuation/positions";
import type { EntryId } from "@/core/valuation/tally";
import { readSharingBrokers, type SharingBroker } from "../sharing/sharing-broker";

/** A sharing percentage, and the part of the booked result that goes with it. */
export interface Share {
  percent: number;
  booked: number;
}

/** One account of a profit-and-loss response. */
export interface PlEntry {
  /** Keys its row and its live sum: the account's id, or its place in the list where that is missing or repeated. */
  id: EntryId;
  account: AccountRef;
  /** The account's id as the response carries it, for requests and documents. */
  receivedId: ReceivedId;
  chain: HierarchyChain;
  booked: number;
  /** The viewer's share, and those of the levels above and below. */
  self: Share;
  upper: Share;
  lower: Share;
  depositTotal: number;
  depositCurrent: number;
  /** All open positions as received, also those that cannot be valued. */
  standing: readonly PositionFields[];
  positions: readonly ValuedPosition[];
  sharingBrokers: readonly SharingBroker[];
}

/** Where a level's response names the account itself. */
export interface EntryFields {
  id: readonly ("id" | Level["idField"])[];
  username: Level["nameField"];
}

const readShare = (row: ProfitFields, key: "self" | "upper" | "lower"): Share => ({
  percent: num(row[`${key}_sharing`]),
  booked: num(row[key]),
});

export function readEntries(list: List<ProfitFields> | undefined, fields: EntryFields): PlEntry[] {
  const used = new Set([""]);
  return records(list).map((row, index) => {
    const id = readAccountId(firstOf(row, ...fields.id));
    const isKey = !used.has(id);
    used.add(id);
    return {
      id: isKey ? id : index,
      account: { id, username: text(row[fields.username]), name: text(row.name) },
      receivedId: readReceivedId(firstOf(row, ...fields.id, "id")),
      chain: readChain(row),
      booked: num(row.booked),
      self: readShare(row, "self"),
      upper: readShare(row, "upper"),
      lower: readShare(row, "lower"),
      depositTotal: num(row.deposit_total),
      depositCurrent: num(row.deposit_current),
      standing: records(row.standing),
      positions: readSidedPositions(row.standing),
      sharingBrokers: readSharingBrokers(row.sharing_brokers),
    };
  });
}

/** An idle account has no row, but it is counted and exported. */
export const isIdle = ({ booked, standing }: PlEntry): boolean => booked === 0 && standing.length === 0;
