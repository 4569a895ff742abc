import { pipSize } from "@/chart";
import type { QuoteTick } from "@/core/channel/quotes";
import { fixed, roundTo } from "@/core/format/numbers";
import type { Side } from "@/core/valuation/positions";
import { priceStep, type SidedType } from "./orders";

type BookSide = "Ask" | "Bid";

export interface LadderRow {
  /** Its place in the ladder, which stays while the prices move. */
  key: string;
  side: BookSide;
  isBestBid: boolean;
  price: number;
  volume: number;
  /** The volume as a part of the ladder's largest. */
  share: number;
}

const ROWS_A_SIDE = 10;
const LEVELS = ["", 1, 2, 3, 4] as const;

/** One side's rows from its best price outwards. An empty side has none, and no row has a price of 0 or less. */
function sideRows(side: BookSide, quote: QuoteTick, digits: number): Omit<LadderRow, "share">[] {
  const direction = side === "Ask" ? 1 : -1;
  const levels = LEVELS.map((level) => ({
    price: quote[`${side}${level}`] ?? 0,
    volume: quote[`${side}Qty${level}`] ?? 0,
  }))
    .filter(({ price }) => price > 0)
    .sort((a, b) => direction * (a.price - b.price));
  const [best, second] = levels;
  // Ticks are merged, so the deeper levels of a side that has emptied may be left over from earlier ones.
  if (!best || !quote[side]) return [];
  const step = second ? Math.max(pipSize(digits), Math.abs(second.price - best.price)) : priceStep(digits);
  const volumes = new Map(levels.map(({ price, volume }) => [roundTo(price, digits), volume]));
  return Array.from({ length: ROWS_A_SIDE }, (_, index) => {
    const price = roundTo(best.price + direction * step * index, digits);
    const isBestBid = side === "Bid" && index === 0;
    return { key: side + index, side, isBestBid, price, volume: volumes.get(price) ?? 0 };
  }).filter(({ price }) => price > 0);
}

/** From the highest ask down to the lowest bid. */
export function ladderRows(quote: QuoteTick, digits: number): LadderRow[] {
  const rows = [...sideRows("Ask", quote, digits).reverse(), ...sideRows("Bid", quote, digits)];
  const largest = Math.max(1, ...rows.map(({ volume }) => volume));
  return rows.map((row) => ({ ...row, share: row.volume / largest }));
}

export interface StagedOrder extends SidedType {
  price: number;
}

/**
 * The order that a row's button stages. With one side of the book empty there is no middle, and the row's own side
 * says where it lies: otherwise a buy high up the asks would be a limit order that fills at once.
 */
export function stageOrder(
  side: Side,
  row: Pick<LadderRow, "side" | "price">,
  quote: QuoteTick,
): StagedOrder {
  const { Bid, Ask } = quote;
  const isAbove = Bid && Ask ? row.price > roundTo((Bid + Ask) / 2, 8) : row.side === "Ask";
  return { side, kind: isAbove === (side === "buy") ? "stop" : "limit", price: row.price };
}

/** "1.5K", "2.50M"; undefined below a thousand. */
export function shortVolume(volume: number, thousandsDecimals: number): string | undefined {
  if (volume >= 1_000_000) return `${fixed(volume / 1_000_000)}M`;
  return volume >= 1000 ? `${fixed(volume / 1000, thousandsDecimals)}K` : undefined;
}
