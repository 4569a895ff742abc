import type { AnswerOf } from "@/core/api/contract";
import type { CardFields, SymbolFields } from "@/core/api/records";
import { readTime } from "@/core/format/dates";
import type { ReceivedId } from "@/core/read";
import { isRecord, num, readReceivedId, record, records, text } from "@/core/read";
import { SEGMENTS, type Segment } from "@/core/segments";

export interface WatchlistCardSlot {
  symbol_id: ReceivedId;
  symbol: string;
  /** The symbol type without "_future", in lower case. */
  segment: string;
  expiry: number | undefined;
  /** False while the symbol has no listed contract. */
  isLive: boolean;
}

/** Always four positions; an empty one is undefined. */
export type Slots = readonly (WatchlistCardSlot | undefined)[];

export interface CardSettings {
  slots: Slots;
  /** The names of the cards that the accounts below get from an upline, and that upline's role. */
  inherited: string[];
  inheritedFrom: string | undefined;
  /** How many users there are below, and for how many each segment is switched off. */
  users: number;
  usersWithout: Record<string, number>;
}

const SLOT_NUMBERS = [1, 2, 3, 4];

const nameOf = (row: CardFields): string => text(row.symbol_display) || text(row.symbol);

/** Reads a saved slot, or a symbol record that was picked for one. */
export function readSlot(row: CardFields & SymbolFields): WatchlistCardSlot {
  const id = row.symbol_id ?? row.id;
  return {
    symbol_id: readReceivedId(id),
    symbol: nameOf(row),
    segment: text(row.type).toLowerCase().replace("_future", ""),
    expiry: readTime(row.expiry_date),
    isLive: row.live !== false,
  };
}

export function readCardSettings({
  data,
  inherited,
  inherited_from,
  segment_off,
}: AnswerOf<"index_symbols_get">): CardSettings {
  const { users, off } = record(segment_off);
  return {
    slots: SLOT_NUMBERS.map((number) => {
      const row = records(data).findLast(({ slot }) => num(slot) === number);
      return row && readSlot(row);
    }),
    inherited: records(inherited).map(nameOf),
    inheritedFrom: isRecord(inherited_from) ? text(inherited_from.role) : undefined,
    users: num(users),
    usersWithout: Object.fromEntries(Object.entries(record(off)).map(([key, count]) => [key, num(count)])),
  };
}

const NAMED_SHORT = ["mcx", "us_stock", "index"];
const cardLabel = ({ flag, name, shortName }: Segment) => (NAMED_SHORT.includes(flag) ? shortName : name);

/** Says who will not see a card because its segment is off for them; "" when everybody does. */
export function segmentOffWarning(
  { segment }: WatchlistCardSlot,
  { users, usersWithout }: CardSettings,
): string {
  const key = segment === "fo" || segment === "nse_options" ? "options" : segment;
  const without = num(usersWithout[key]);
  if (!segment || without === 0) return "";
  const known = SEGMENTS.find(({ flag }) => flag === key);
  const label = known ? cardLabel(known) : segment.toUpperCase();
  return without >= users
    ? `${label} is off for all your users: nobody will see this card`
    : `${label} is off for ${without} of your ${users} users: they won't see this card`;
}
