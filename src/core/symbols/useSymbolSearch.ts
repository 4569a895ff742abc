import { useMemo } from "react";
import type { AnswerOf } from "../api/contract";
import { request } from "../api/request";
import { useLoad } from "../api/useLoad";
import { records, text } from "../read";
import { useDebouncedSearch } from "../ui/fields/useDebouncedSearch";
import { type Instrument, readInstrument } from "./instruments";
import { searchKeyOf } from "./names";

/** What is shorter is not searched. */
export const SHORTEST = 2;

const readSymbols = ({ symbol }: AnswerOf<"search_watchlist">) => records(symbol).map(readInstrument);
const NONE: Instrument[] = [];

interface SymbolSearch {
  /** Always matches the current text: until its response arrives, the previous results are filtered. */
  found: readonly Instrument[];
  /** True during the debounce and the request. */
  isSearching: boolean;
  failure: Error | null;
  retry: () => void;
}

/** Whether one of a symbol's names contains the text, in any case. */
export const isNamed = (symbol: Instrument, query: string): boolean =>
  `${searchKeyOf(symbol)}\n${text(symbol.record.name).toLowerCase()}`.includes(query.toLowerCase());

/** The first result, for who does not wait until the results are shown. */
export const searchSymbol = async (search: string): Promise<Instrument | undefined> =>
  readSymbols(await request("search_watchlist", { search: search.trim() }))[0];

/** A debounced symbol search on the backend. */
export function useSymbolSearch(typed: string): SymbolSearch {
  const query = typed.trim();
  const search = useDebouncedSearch(query);
  const isLongEnough = query.length >= SHORTEST;
  const {
    data = NONE,
    asked,
    isLoading,
    failure,
    reload,
  } = useLoad(
    "search_watchlist",
    { search },
    { read: readSymbols, when: search.length >= SHORTEST, keep: ["search"] },
  );
  return {
    found: useMemo(() => {
      if (!isLongEnough) return NONE;
      return asked?.search === query ? data : data.filter((symbol) => isNamed(symbol, query));
    }, [data, asked, query, isLongEnough]),
    isSearching: isLongEnough && (search !== query || isLoading),
    failure: isLongEnough ? failure : null,
    retry: reload,
  };
}
