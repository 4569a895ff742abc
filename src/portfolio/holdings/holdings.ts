import type { HoldingAnswer, HoldingFields } from "@/core/api/records";
import { fixed, grouped } from "@/core/format/numbers";
import { num, records, text } from "@/core/read";
import { UserRole } from "@/core/roles";
import { toValuedPosition, type ValuedPosition } from "@/core/valuation/positions";

export interface HoldingSide {
  qty: number;
  /** The part of `qty` that counts for the account's own share. */
  ownQty: number;
  average: number;
}

/** The net buying and selling of one instrument. It is valued like a position of its own net quantity. */
export interface HoldingRecord extends ValuedPosition {
  symbol: string;
  type: string;
  expiry: string;
  buy: HoldingSide;
  sell: HoldingSide;
  ownNetQty: number;
  netQty: number;
}

export interface SegmentTotals {
  label: string;
  /** The `type` of its records; undefined for all of them. */
  type: string | undefined;
  buy: number;
  sell: number;
}

export interface Holdings {
  records: HoldingRecord[];
  segments: SegmentTotals[];
}

export const NO_HOLDINGS: Holdings = { records: [], segments: [] };

/** These responses have segment names of their own. */
const HOLDING_SEGMENTS = [
  { label: "NSE FUTURE", prefix: "nse", type: "nse" },
  { label: "NSE EQUITY", prefix: "nsecash", type: "nsecash" },
  { label: "MCX FUTURE", prefix: "mcx", type: "mcx" },
  { label: "NSE OPTIONS", prefix: "options", type: "fo" },
  { label: "COMEX", prefix: "comex", type: "comex_future" },
  { label: "CRYPTO", prefix: "crypto", type: "crypto_future" },
  { label: "FOREX", prefix: "forex", type: "forex_future" },
] as const;

const readSide = (row: HoldingFields, side: "buy" | "sell"): HoldingSide => ({
  qty: num(row[`${side}qty`]),
  ownQty: num(row[`${side}qtySharing`]),
  average: num(row[`${side}avg`]),
});

function readHolding(row: HoldingFields): HoldingRecord {
  const [symbol, type] = [text(row.symbol), text(row.type)];
  const [buy, sell] = [readSide(row, "buy"), readSide(row, "sell")];
  const net = buy.ownQty - sell.ownQty;
  const position = toValuedPosition({
    // Two expiries of a symbol differ only in their id.
    id: `${symbol}_${type}_${text(row.symbol_id)}`,
    symbol_id: text(row.symbol_id) && row.symbol_id,
    type: type.toLowerCase(),
    buy_sell: net < 0 ? "sell" : "buy",
    rate: net < 0 ? sell.average : buy.average,
    qty: Math.abs(net),
    rupee_dollar: row.rupee_dollar,
    dollar_rate: row.dollar_rate,
  });
  return {
    ...position,
    symbol,
    type,
    expiry: text(row.expiry_date),
    buy,
    sell,
    ownNetQty: num(row.netqtySharing),
    netQty: num(row.qty),
  };
}

export function readHoldings(answer: HoldingAnswer): Holdings {
  const open = HOLDING_SEGMENTS.filter(({ prefix }) => num(answer[`${prefix}active`]) === 1);
  return {
    records: records(answer.holding).map(readHolding),
    segments: [{ label: "TOTAL ALL", prefix: "", type: undefined } as const, ...open].map(
      ({ label, prefix, type }) => ({
        label,
        type,
        buy: num(answer[`${prefix}buy`]),
        sell: num(answer[`${prefix}sell`]),
      }),
    ),
  };
}

/** A quantity or a rate in two decimals; below 10 in up to five, or forex and fractions of crypto would lose theirs. */
export const figureText = (value: number): string =>
  Math.abs(value) < 10 ? grouped(value, 2, 5) : fixed(value);

interface Viewer {
  operation: `holding_${"admin" | "super" | "master" | "broker"}`;
  word: string;
}

const VIEWERS = new Map<number | undefined, Viewer>([
  [UserRole.owner, { operation: "holding_admin", word: "User" }],
  [UserRole.admin, { operation: "holding_admin", word: "Admin" }],
  [UserRole.super, { operation: "holding_super", word: "Super Admin" }],
  [UserRole.master, { operation: "holding_master", word: "Master User" }],
  [UserRole.broker, { operation: "holding_broker", word: "Broker User" }],
]);

export const viewerOf = (role: number | undefined): Viewer =>
  VIEWERS.get(role) ?? { operation: "holding_broker", word: "User" };
