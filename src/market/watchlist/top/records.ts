import type { AnswerOf } from "@/core/api/contract";
import type { TopSymbolFields } from "@/core/api/records";
import type { SymbolId } from "@/core/channel/quotes";
import { num, records, text } from "@/core/read";

export const SLOTS = [1, 2, 3, 4] as const;

/** A card in one of the four slots, as the backend stores it. */
export interface TopSymbol {
  slot: number;
  symbol_id: SymbolId | undefined;
  symbol: string;
  type: string;
  expiry_date: string;
}

/** What the four cards show; an empty one is undefined. */
export type Slots = readonly (TopSymbol | undefined)[];

export const bySlot = (symbols: readonly TopSymbol[]): Slots =>
  SLOTS.map((slot) => symbols.findLast((one) => one.slot === slot));

interface TopSymbols {
  symbols: readonly TopSymbol[];
  mayEdit: boolean;
}

const readTopSymbol = ({ slot, symbol_id, symbol, type, expiry_date }: TopSymbolFields): TopSymbol => ({
  slot: num(slot),
  symbol_id: symbol_id as SymbolId,
  symbol: text(symbol),
  type: text(type),
  expiry_date: text(expiry_date),
});

export const readTopSymbols = ({ data, can_edit }: AnswerOf<"top_symbols_get">): TopSymbols => ({
  symbols: records(data)
    .map(readTopSymbol)
    .sort((one, other) => one.slot - other.slot),
  mayEdit: Boolean(can_edit),
});
