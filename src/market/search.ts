import type { Instrument } from "@/core/symbols/instruments";
import { searchKeyOf } from "@/core/symbols/names";

/** A symbol with its search keys, prepared once. */
interface Searchable<T extends Instrument> {
  symbol: T;
  keys: string;
}

export const searchable = <T extends Instrument>(symbols: readonly T[]): Searchable<T>[] =>
  symbols.map((symbol) => ({
    symbol,
    keys: `${searchKeyOf(symbol)}\n${symbol.type.toLowerCase()}`,
  }));

/** The symbols whose name or type contains the term, in their order. */
export function findSymbols<T extends Instrument>(symbols: readonly Searchable<T>[], term: string): T[] {
  const wanted = term.trim().toLowerCase();
  return symbols.filter(({ keys }) => keys.includes(wanted)).map(({ symbol }) => symbol);
}
