import { SearchBox } from "../ui/fields/SearchBox";
import { type Search, useTypedQuery } from "./useSearch";

interface ListSearchProps {
  list: Pick<Search<unknown>, "query" | "setQuery">;
  placeholder?: string;
  /** Shows a spinner while the list reloads. */
  busy?: boolean;
}

/** The search box of a list, sized for a `Toolbar`. */
export function ListSearch({ list, placeholder, busy }: ListSearchProps) {
  const typed = useTypedQuery(list.query, list.setQuery);
  return (
    <div className="min-w-28 flex-1 sm:max-w-72">
      <SearchBox label={placeholder} busy={busy} {...typed} />
    </div>
  );
}
