import type { QuoteTick, SymbolId } from "../channel/quotes";
import { roundTo } from "../format/numbers";
import { type Fields, num, text } from "../read";
import { segmentOf } from "../segments";

export type Side = "buy" | "sell";

/** 0, "0" and "buy" are a buy, everything else a sell. */
export function sideOf(value: unknown): Side {
  return value === 0 || text(value) === "0" || text(value).toLowerCase() === "buy" ? "buy" : "sell";
}

/** What the valuation needs of an open position. */
export interface ValuedPosition {
  id: string | number;
  symbolId: SymbolId;
  side: Side;
  /** Entry rate. */
  rate: number;
  qty: number;
  /** Turns the amounts of a dollar-quoted instrument into the account's money; 1 otherwise. */
  factor: number;
  /** The viewer's share in percent. */
  sharing: number;
}

/**
 * Reads a position as the backend lists it. `convertsDollars` tells whether dollar-quoted amounts are converted: by
 * default the position's own `rupee_dollar` decides.
 */
export function toValuedPosition(
  position: Fields,
  convertsDollars = num(position.rupee_dollar, Number.NaN) === 0,
): ValuedPosition {
  const isDollar = convertsDollars && segmentOf(text(position.type))?.dollarQuoted;
  return {
    id: position.id as string | number,
    symbolId: position.symbol_id as SymbolId,
    side: sideOf(position.buy_sell),
    rate: num(position.rate),
    qty: num(position.qty),
    factor: isDollar ? num(position.dollar_rate) || 1 : 1,
    sharing: num(position.admin_sharing),
  };
}

/** The price at which a position would close now: a buy at the bid, a sell at the ask, else the last price. */
export function exitPrice(side: Side, { Bid, Ask, LTP }: QuoteTick): number | undefined {
  const price = side === "buy" ? Bid : Ask;
  return price && price > 0 ? price : LTP;
}

/** The live profit and loss; nothing while no price is known. */
export function computeLivePnl(position: ValuedPosition, tick: QuoteTick): number | undefined {
  const price = exitPrice(position.side, tick);
  if (!price) return undefined;
  const gain = position.side === "buy" ? price - position.rate : position.rate - price;
  // Without the hair that binary leaves in a difference: it would tip a half cent the wrong way.
  return roundTo(gain, 8) * position.qty * position.factor;
}
