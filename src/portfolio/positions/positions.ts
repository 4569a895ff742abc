import type { ApiAnswer } from "@/core/api/client";
import type { SymbolId } from "@/core/channel/quotes";
import { roundTo } from "@/core/format/numbers";
import { num } from "@/core/read";
import { type Side, sideOf } from "@/core/valuation/positions";
import { type Entry, readEntries } from "../records";

/** An open position as the backend lists it; it goes on to the order panel as it came. */
export interface Position extends Entry {
  symbol_id: SymbolId;
}

/** What the account's money stands on; the live result comes on top. */
export interface Funds {
  /** This period's realised profit and loss. */
  booked: number;
  credit: number;
  deposit: number;
  margin: number;
}

export interface PositionBook extends Funds {
  positions: readonly Position[];
}

export const readPositionBook = (answer: ApiAnswer): PositionBook => ({
  positions: readEntries<Position>(answer.standing),
  booked: num(answer.booked),
  credit: num(answer.deposit_total),
  deposit: num(answer.deposit_current),
  margin: num(answer.margin),
});

export const equityOf = ({ deposit }: Funds, live: number): number => roundTo(deposit + live);

export const freeMarginOf = (funds: Funds, live: number): number =>
  roundTo(equityOf(funds, live) - funds.margin);

/** In percent of the credit. An account without credit shows a fixed level. */
export const marginLevelOf = (funds: Funds, live: number): number =>
  funds.credit > 0 ? (equityOf(funds, live) / funds.credit) * 100 : 100.63;

/** The order that closes a position goes the other way. */
export const closingSide = ({ buy_sell }: Position): Side => (sideOf(buy_sell) === "buy" ? "sell" : "buy");
