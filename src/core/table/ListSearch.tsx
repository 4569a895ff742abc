import { SearchBox } from "../ui/fields/SearchBox";
import type { Search } from "./useSearch";

interface ListSearchProps {
  list: Pick<Search<unknown>, "query" | "setQuery">;
  placeholder?: string;
}

/** The search box of a list, sized for a `Toolbar`. */
export const ListSearch = ({ list, placeholder }: ListSearchProps) => (
  <div className="min-w-40 flex-1 sm:max-w-72">
    <SearchBox label={placeholder} value={list.query} onChange={list.setQuery} />
  </div>
);
