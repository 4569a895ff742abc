import { startTransition, useDeferredValue, useMemo, useOptimistic, useState } from "react";
import type { Value } from "./columns";

/** The texts of a row that the search looks in. Keep the function outside the component. */
export type SearchFields<Row> = (row: Row) => readonly Value[];

export interface Search<Row> {
  /** The matching rows, in their given order. */
  rows: readonly Row[];
  query: string;
  setQuery: (query: string) => void;
}

interface TypedSearch<Row> extends Search<Row> {
  /** The first match of what is typed now, for Enter: `rows` can be those of the text before. */
  findFirst: () => Row | undefined;
}

/**
 * Case-insensitive substring search. The lower-cased keys are built once per list, on first use, and filtering is
 * deferred so that typing never waits for it.
 */
export function useSearch<Row>(
  rows: readonly Row[],
  fields: SearchFields<Row> | undefined,
): TypedSearch<Row> {
  const [query, setQuery] = useState("");
  const typed = query.trim().toLowerCase();
  const needle = useDeferredValue(typed);
  const filter = useMemo(() => {
    let keys: string[] | undefined;
    return (wanted: string) => {
      if (!wanted || !fields) return rows;
      // A line break cannot be typed into the box, so no match spans two fields.
      keys ??= rows.map((row) => fields(row).join("\n").toLowerCase());
      return rows.filter((_, index) => keys?.[index]?.includes(wanted));
    };
  }, [rows, fields]);
  const found = useMemo(() => filter(needle), [filter, needle]);
  return { rows: found, query, setQuery, findFirst: () => filter(typed)[0] };
}

/** Props for a search box whose query lives in the screen: a key renders the box alone, the screen follows in a transition. */
export function useTypedQuery(query: string, setQuery: (query: string) => void) {
  const [value, setValue] = useOptimistic(query);
  const onChange = (typed: string) =>
    startTransition(() => {
      setValue(typed);
      setQuery(typed);
    });
  return { value, onChange };
}
