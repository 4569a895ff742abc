import { useMemo } from "react";
import { useStore } from "zustand";
import { digitsOf } from "@/core/format/numbers";
import { text } from "@/core/read";
import type { SymbolList } from "@/core/segments";
import type { Instrument } from "@/core/symbols/instruments";
import { filterByName } from "@/core/symbols/names";
import { symbolAll } from "@/core/symbols/symbols";

/** Of two records with the same id, the one in the earlier list wins. */
const LISTS: readonly SymbolList[] = [
  "live_symbol_nse",
  "live_symbol_fo",
  "live_symbol_mcx",
  "live_symbol_index",
  "live_symbol_usstock",
  "live_symbol_crypto_future",
  "live_symbol_forex_future",
  "live_symbol_sgx_future",
  "live_symbol_comex_future",
  "live_symbol_dgcx",
  "live_symbol_ncdex",
  "live_symbol_mcx_options",
  "indexArray",
  "nse_cash",
];

const LISTED_WITHOUT_SEARCH = 50;

/** Manual trades tell symbols apart by the record's own id. */
export const idOf = ({ record }: Instrument): string => text(record.id);

export function mergeTradeSymbols(lists: Readonly<Record<string, readonly Instrument[]>>): Instrument[] {
  const byId = new Map<string, Instrument>();
  for (const symbol of LISTS.flatMap((list) => lists[list] ?? [])) {
    const id = idOf(symbol);
    if (id && !byId.has(id)) byId.set(id, symbol);
  }
  return [...byId.values()];
}

export function useTradeSymbols(): readonly Instrument[] {
  const lists = useStore(symbolAll);
  return useMemo(() => mergeTradeSymbols(lists), [lists]);
}

export const searchTradeSymbols = (symbols: readonly Instrument[], search: string): readonly Instrument[] =>
  search.trim() ? filterByName(symbols, search) : symbols.slice(0, LISTED_WITHOUT_SEARCH);

/** What the search field shows for a chosen symbol. */
export const codeOf = (symbol: Instrument): string => symbol.code || idOf(symbol);

/** The decimals that a price may have: none when the symbol names none, any without a symbol. */
export const decimalsOf = (symbol: Instrument | undefined): number | undefined =>
  symbol && digitsOf(symbol.digits);
