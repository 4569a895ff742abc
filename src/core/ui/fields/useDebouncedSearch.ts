import { useEffect, useState } from "react";

const TYPING_PAUSE = 300;

/** A search text, updated once the typing pauses. It starts empty. */
export function useDebouncedSearch(typed: string): string {
  const [search, setSearch] = useState("");
  useEffect(() => {
    const timer = setTimeout(setSearch, TYPING_PAUSE, typed);
    return () => clearTimeout(timer);
  }, [typed]);
  return search;
}
