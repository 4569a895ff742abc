import { text } from "@/core/read";
import type { SymbolField, SymbolFields } from "@/core/symbols/record";

/** Symbols with their search keys, prepared once. */
interface Searchable<T extends SymbolFields> {
  symbol: T;
  name: string;
  keys: string;
}

export const searchable = <T extends SymbolFields>(symbols: readonly T[]): Searchable<T>[] =>
  symbols.map((symbol) => {
    const name = (text(symbol.symbol_display) || text(symbol.symbol)).toLowerCase();
    return { symbol, name, keys: `${name}\n${text(symbol.symbol)}\n${text(symbol.type)}`.toLowerCase() };
  });

/** An exact match ranks before a prefix match, and that before a substring match. */
const rankOf = (name: string, term: string): number =>
  name === term ? 0 : name.startsWith(term) ? 1 : name.includes(term) ? 2 : 3;

/** The symbols whose name or type contains the term, best first and otherwise in their order. */
export function findSymbols<T extends SymbolFields>(symbols: readonly Searchable<T>[], term: string): T[] {
  const wanted = term.trim().toLowerCase();
  const ranks: T[][] = [[], [], [], []];
  for (const { symbol, name, keys } of symbols)
    if (keys.includes(wanted)) ranks[rankOf(name, wanted)]?.push(symbol);
  return ranks.flat();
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
