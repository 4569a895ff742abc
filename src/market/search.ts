import { text } from "@/core/read";
import type { SymbolField, SymbolFields } from "@/core/symbols/record";

/** A symbol with its search keys, prepared once. */
interface Searchable<T extends SymbolFields> {
  symbol: T;
  keys: string;
}

export const searchable = <T extends SymbolFields>(symbols: readonly T[]): Searchable<T>[] =>
  symbols.map((symbol) => ({
    symbol,
    keys: [symbol.symbol_display, symbol.symbol, symbol.type]
      .map((key) => text(key))
      .join("\n")
      .toLowerCase(),
  }));

/** The symbols whose name or type contains the term, in their order. */
export function findSymbols<T extends SymbolFields>(symbols: readonly Searchable<T>[], term: string): T[] {
  const wanted = term.trim().toLowerCase();
  return symbols.filter(({ keys }) => keys.includes(wanted)).map(({ symbol }) => symbol);
}

/** The symbols with a name that contains the term, in their order; a blank term leaves them all. */
export function filterByName<T extends SymbolFields>(
  symbols: readonly T[],
  term: string,
  names: readonly SymbolField[] = ["symbol", "symbol_display"],
): readonly T[] {
  const wanted = term.trim().toLowerCase();
  if (!wanted) return symbols;
  return symbols.filter((symbol) => names.some((name) => text(symbol[name]).toLowerCase().includes(wanted)));
}
