import type { PositionFields } from "../api/records";
import type { QuoteTick, SymbolId } from "../channel/quotes";
import { roundTo } from "../format/numbers";
import { firstOf, type List, num, optionalNum, records, text } from "../read";
import { segmentOf } from "../segments";

export type Side = "buy" | "sell";

/** 0, "0" and "buy" are a buy, everything else a sell. */
export function sideOf(value: unknown): Side {
  return value === 0 || text(value) === "0" || text(value).toLowerCase() === "buy" ? "buy" : "sell";
}

export const oppositeSide = (side: Side): Side => (side === "buy" ? "sell" : "buy");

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
  /** The price in the response that it came with: it counts until the first live one. */
  loadedPrice?: number | undefined;
}

/**
 * Reads a position from a response. Dollar-quoted amounts are converted when its `rupee_dollar` is 0; a missing value
 * does not convert. `convertsDollars` is for the one response that says so for the whole account.
 */
export function toValuedPosition(
  position: PositionFields,
  convertsDollars = optionalNum(position.rupee_dollar) === 0,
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
    loadedPrice: optionalNum(firstOf(position, "ltp", "current_rate", "market_rate")),
  };
}

/** Reads a list in which a position that is neither a buy (0) nor a sell (1) is worth nothing, and so is left out. */
export const readSidedPositions = (
  list: List<PositionFields> | undefined,
  convertsDollars?: boolean,
): ValuedPosition[] =>
  records(list)
    .filter(({ buy_sell }) => ["0", "1"].includes(text(buy_sell)))
    .map((position) => toValuedPosition(position, convertsDollars));

/** The price at which a position would close now: a buy at the bid, a sell at the ask, else the last price. */
export function exitPrice(side: Side, { Bid, Ask, LTP }: QuoteTick): number | undefined {
  const price = side === "buy" ? Bid : Ask;
  return price && price > 0 ? price : LTP;
}

/** The live profit and loss; undefined while no price is known. */
export function computeLivePnl(position: ValuedPosition, tick: QuoteTick): number | undefined {
  const price = exitPrice(position.side, tick);
  if (!price) return undefined;
  const gain = position.side === "buy" ? price - position.rate : position.rate - price;
  // Rounding drops the floating-point error of the subtraction, which could tip a half cent the wrong way.
  return roundTo(gain, 8) * position.qty * position.factor;
}
