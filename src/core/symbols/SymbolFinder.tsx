import { Autocomplete } from "@base-ui/react/autocomplete";
import type { ReactNode } from "react";
import { SuggestionField, type SuggestionFieldProps } from "../overlay/SuggestionField";
import { symbolName } from "./names";
import type { SymbolRecord } from "./record";
import { useSymbolSearch } from "./useSymbolSearch";

interface SymbolFinderProps extends Omit<SuggestionFieldProps<SymbolRecord>, "items" | "itemText" | "title"> {
  /** The heading above the results. */
  title: (count: number) => ReactNode;
}

/** A symbol search field whose `children` render each result as a `FoundItem`. Clearing the text closes the list. */
export function SymbolFinder({ title, busy, ...field }: SymbolFinderProps) {
  const { found, isSearching } = useSymbolSearch(field.query);
  return (
    <SuggestionField
      {...field}
      items={found}
      itemText={symbolName}
      busy={isSearching || busy}
      title={title(found.length)}
    />
  );
}

interface FoundItemProps {
  symbol: SymbolRecord;
  /** Below the name. */
  sub: ReactNode;
  /** At the end of the row. */
  mark: ReactNode;
  onPick: () => void;
}

export function FoundItem({ symbol, sub, mark, onPick }: FoundItemProps) {
  return (
    <Autocomplete.Item
      value={symbol}
      onClick={onPick}
      className="group flex min-h-11 cursor-pointer items-center gap-3 px-3 outline-none select-none data-highlighted:bg-hover"
    >
      <span className="min-w-0 flex-1">
        <span className="block truncate font-semibold text-ink text-xs uppercase group-data-highlighted:text-brand">
          {symbolName(symbol)}
        </span>
        <span className="block text-2xs text-muted">{sub}</span>
      </span>
      {mark}
    </Autocomplete.Item>
  );
}
