import { formatLots } from "@/chart";
import { fixed, roundTo, sumOf } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import type { PlacedOrder } from "@/core/placed-order";
import type { Side } from "@/core/valuation/positions";
import type { Deal, PendingOrder, Trade } from "@/portfolio";

export type PendingType = Pick<PlacedOrder, "side" | "kind">;

export const lotsOf = ({ qty, lotSize = 0 }: Deal): number => qty / (lotSize > 0 ? lotSize : 1);

export const lotsText = (deal: Deal): string => formatLots(lotsOf(deal));

/** "buy 1.00". */
export const dealText = (deal: Deal): string => `${deal.side} ${lotsText(deal)}`;

/** "buy limit", or "limit" alone while the side is not known. */
export const pendingTypeText = ({ side, kind }: PendingType): string => (side ? `${side} ${kind}` : kind);

export const capitalised = (words: string): string => words.replace(/\b\w/g, (first) => first.toUpperCase());

export const ORDER_STATUS_WORDS = { open: "placed", done: "filled", cancel: "canceled" } as const;

export const timeText = ({ createdAt }: Deal): string => dateText(createdAt, "YYYY.MM.DD HH:mm:ss") || "–";

/** The commission is negative: it is what the account paid. */
export function tradeTotals(trades: readonly Trade[]) {
  const net = sumOf(trades, ({ pnl }) => pnl, 2);
  const commission = sumOf(trades, (trade) => -trade.commission, 2);
  return { net, commission, gross: roundTo(net - commission) };
}

export const toPoints = (difference: number, digits: number): number =>
  roundTo(roundTo(difference, 8) * 10 ** digits, 0);

/** How far the price moved in favour of a position of this side; 0 while either price is unknown. */
export function priceMove(side: Side, open: number, close: number | undefined, digits: number) {
  const gain = open > 0 && close ? (close - open) * (side === "buy" ? 1 : -1) : 0;
  return { gain, text: `Δ = ${toPoints(gain, digits)} (${fixed(open > 0 ? (gain / open) * 100 : 0)}%)` };
}

const NEAR = 0.002;

export const isNearItsPrice = ({ price }: PendingOrder, current = 0): boolean =>
  current > 0 && Math.abs(current - price) < price * NEAR;

/** Oldest first. Deals of the same second go by ticket, whichever way the backend listed them. */
export const byTime = (a: Deal, b: Deal): number =>
  Number(a.createdAt > b.createdAt) - Number(a.createdAt < b.createdAt) || Number(a.id) - Number(b.id) || 0;

export const bySymbol = (a: Deal, b: Deal): number => a.symbol.localeCompare(b.symbol);

export type DealSort = "time" | "symbol" | "profit";
