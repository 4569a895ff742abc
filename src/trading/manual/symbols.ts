import { useMemo } from "react";
import { useStore } from "zustand";
import type { SymbolId } from "@/core/channel/quotes";
import { digitsOf } from "@/core/format/numbers";
import { text } from "@/core/read";
import type { SymbolList } from "@/core/segments";
import type { SymbolRecord } from "@/core/symbols/record";
import { symbolAll } from "@/core/symbols/symbols";
import { lotSizeIn } from "../order/quantity";

/** A symbol that a manual trade can name. */
export interface TradeSymbol {
  id: string;
  symbolId: SymbolId;
  code: string;
  display: string;
  type: string;
  lotSize: number;
  /** Of its price. */
  decimals: number;
  /** Code and display name in lower case. */
  searchKey: string;
}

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

function readSymbol(record: SymbolRecord): TradeSymbol {
  const code = text(record.symbol);
  const display = text(record.symbol_display);
  return {
    id: text(record.id),
    symbolId: record.symbol_id,
    code,
    display,
    type: text(record.type),
    lotSize: lotSizeIn(record) ?? 1,
    decimals: digitsOf(record.digit),
    searchKey: `${code}\n${display}`.toLowerCase(),
  };
}

export function mergeTradeSymbols(lists: Readonly<Record<string, readonly SymbolRecord[]>>): TradeSymbol[] {
  const byId = new Map<string, TradeSymbol>();
  for (const symbol of LISTS.flatMap((list) => lists[list] ?? []).map(readSymbol))
    if (symbol.id && !byId.has(symbol.id)) byId.set(symbol.id, symbol);
  return [...byId.values()];
}

export function useTradeSymbols(): readonly TradeSymbol[] {
  const lists = useStore(symbolAll);
  return useMemo(() => mergeTradeSymbols(lists), [lists]);
}

export function searchTradeSymbols(symbols: readonly TradeSymbol[], search: string): TradeSymbol[] {
  const wanted = search.trim().toLowerCase();
  return wanted
    ? symbols.filter(({ searchKey }) => searchKey.includes(wanted))
    : symbols.slice(0, LISTED_WITHOUT_SEARCH);
}

/** What the search field shows for a chosen symbol. */
export const codeOf = ({ code, id }: TradeSymbol): string => code || id;
