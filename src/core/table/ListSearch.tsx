import { startTransition, useOptimistic } from "react";
import { SearchBox } from "../ui/fields/SearchBox";
import type { Search } from "./useSearch";

interface ListSearchProps {
  list: Pick<Search<unknown>, "query" | "setQuery">;
  placeholder?: string;
  /** Shows a spinner while the list reloads. */
  busy?: boolean;
}

/** The search box of a list, sized for a `Toolbar`. A key renders the box alone; the screen follows in a transition. */
export function ListSearch({ list, placeholder, busy }: ListSearchProps) {
  const [typed, setTyped] = useOptimistic(list.query);
  const search = (query: string) =>
    startTransition(() => {
      setTyped(query);
      list.setQuery(query);
    });
  return (
    <div className="min-w-28 flex-1 sm:max-w-72">
      <SearchBox label={placeholder} busy={busy} value={typed} onChange={search} />
    </div>
  );
}
