import { useEffect, useState } from "react";
import type { ApiAnswer } from "../api/client";
import { useLoad } from "../api/useLoad";
import { records } from "../read";
import type { SymbolRecord } from "./symbols";

const SHORTEST = 2;
const PAUSE_MS = 300;

const readSymbols = ({ symbol }: ApiAnswer) => records(symbol) as SymbolRecord[];
const NONE: SymbolRecord[] = [];

export interface SymbolSearch {
  found: readonly SymbolRecord[];
  /** Typing has not paused yet, or the answer is on its way; `found` may still be for the text before. */
  isSearching: boolean;
  failure: Error | null;
  retry: () => void;
}

/** Asks the backend for the symbols that a text names, once typing has paused. */
export function useSymbolSearch(query: string): SymbolSearch {
  const [search, setSearch] = useState("");
  useEffect(() => {
    const timer = setTimeout(setSearch, PAUSE_MS, query);
    return () => clearTimeout(timer);
  }, [query]);
  const isLongEnough = query.length >= SHORTEST;
  const { data, isLoading, failure, reload } = useLoad(
    "search_watchlist",
    { search },
    { read: readSymbols, when: search.length >= SHORTEST, keep: true },
  );
  return {
    found: (isLongEnough && data) || NONE,
    isSearching: isLongEnough && (search !== query || isLoading),
    failure: isLongEnough ? failure : null,
    retry: reload,
  };
}
