import type { AnswerOf } from "@/core/api/contract";
import type { PositionFields } from "@/core/api/records";
import { firstOf, flag, isRecord, num, optionalNum, records, text } from "@/core/read";
import type { Funds } from "@/core/valuation/funds";
import { toValuedPosition, type ValuedPosition } from "@/core/valuation/positions";
import { type Deal, readDeal } from "../records";

/** An open position. It can be passed to the valuation as it is. */
export interface Position extends Deal, ValuedPosition {
  /** The exchange's name for the instrument; searches match it. */
  token: string;
  /** Further names of the instrument that searches match. */
  aliases: string;
  name: string;
  description: string;
  lots: number | undefined;
  blockedMargin: number;
  isIntraday: boolean;
  comment: string;
  /** The backend's own figures at the time of the response: documents use them until a live price has arrived. */
  reported: { pnl: number; share: number; time: string };
}

/** Never the row index: a live result or an open prompt must stay with its position when the list changes. */
const identityOf = (row: PositionFields): unknown =>
  firstOf(row, "id", "standing_id", "position_id", "order_id") ??
  `#${[row.user_id, row.username, row.symbol_id, row.symbol, row.buy_sell].map(text).join("-")}`;

export function readPosition(row: PositionFields): Position {
  const { factor, sharing, loadedPrice } = toValuedPosition(row);
  return Object.assign(readDeal(row, identityOf(row)), {
    qty: num(firstOf(row, "qty", "quantity", "qty_order", "lot")),
    rate: num(firstOf(row, "rate", "price", "entry_rate", "avg_rate")),
    factor,
    sharing,
    loadedPrice,
    token: text(row.token),
    aliases: `${text(row.tradingsymbol)}\n${text(row.instrument)}`,
    name: text(row.name),
    description: text(row.symbol_name),
    lots: optionalNum(row.lot),
    blockedMargin: num(row.limit_block),
    isIntraday: flag(row.intraday_sq),
    comment: text(row.comment),
    reported: {
      pnl: num(firstOf(row, "profit_loss", "pl", "mtm")),
      share: num(firstOf(row, "self_pl", "self_profit_loss", "self_mtm")),
      time: text(firstOf(row, "ltt", "lut", "date_created", "created_at", "order_time")),
    },
  });
}

/** Some responses send the positions as an object keyed by id. */
export const readPositions = (list: unknown): Position[] =>
  records(isRecord(list) ? Object.values(list) : list).map(readPosition);

/** The response of `load_position`. */
export interface PositionBook extends Funds {
  positions: readonly Position[];
}

export const readPositionBook = (answer: AnswerOf<"load_position">): PositionBook => ({
  positions: readPositions(firstOf(answer, "standing", "data", "positions")),
  booked: num(answer.booked),
  credit: num(answer.deposit_total),
  deposit: num(answer.deposit_current),
  margin: num(answer.margin),
});

export const NO_POSITIONS = readPositionBook({});
