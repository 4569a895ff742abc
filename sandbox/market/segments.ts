import { SEGMENTS, type Segment as SharedSegment } from "../../src/core/segments.ts";

/** A market segment with the local broker's terms for it. */
export interface Segment extends SharedSegment {
  /** Default ratio of a position's value to its margin. */
  leverage: number;
  /** The brokerage rate is per lot, per crore of turnover, or a percentage of turnover. */
  commission: "lot" | "crore" | "percent";
  /** Default rate for a new account. */
  commissionRate: number;
  /** Limits in lots: minimum and maximum per order, and maximum per position. */
  minimum: number;
  perOrder: number;
  total: number;
}

type Terms = Omit<Segment, keyof SharedSegment>;
type Row = [
  type: string,
  leverage: number,
  commission: Segment["commission"],
  commissionRate: number,
  minimum: number,
  perOrder: number,
  total: number,
];

const rows: Row[] = [
  ["nse", 50, "crore", 2000, 1, 40, 100],
  ["nse_cash", 5, "percent", 0.05, 1, 5000, 20_000],
  ["fo", 1, "lot", 20, 1, 50, 200],
  ["mcx", 50, "lot", 40, 0.1, 30, 100],
  ["mcx_options", 1, "lot", 20, 1, 30, 100],
  ["comex_future", 100, "lot", 5, 0.01, 20, 100],
  ["crypto_future", 20, "lot", 5, 0.01, 20, 100],
  ["forex_future", 100, "lot", 5, 0.01, 20, 100],
  ["us_stock", 10, "lot", 1, 1, 1000, 5000],
  ["sgx", 50, "crore", 2000, 1, 30, 100],
  ["index", 100, "lot", 5, 0.1, 30, 100],
  ["dgcx", 50, "lot", 2, 1, 30, 100],
  ["ncdex", 20, "lot", 40, 1, 30, 100],
];

const termsByType = new Map<string, Terms>(
  rows.map(([type, leverage, commission, commissionRate, minimum, perOrder, total]) => [
    type,
    { leverage, commission, commissionRate, minimum, perOrder, total },
  ]),
);

export const segments: readonly Segment[] = SEGMENTS.map((shared) => {
  const terms = termsByType.get(shared.type);
  if (!terms) throw new Error(`The local broker has no terms for "${shared.type}".`);
  return { ...shared, ...terms };
});

const byType = new Map(segments.map((segment) => [segment.type, segment]));

export function segmentOf(type: string): Segment {
  const segment = byType.get(type);
  if (!segment) throw new Error(`There is no segment "${type}".`);
  return segment;
}

/** Rupees per dollar, for instruments quoted in dollars. */
export const dollarRate = 84;
