import { Plus } from "lucide-react";
import { useAction } from "@/core/api/useAction";
import { termText } from "@/core/symbols/names";
import type { SymbolRecord } from "@/core/symbols/record";
import { FoundItem, SymbolFinder } from "@/core/symbols/SymbolFinder";

interface SideWatchSearchProps {
  query: string;
  onQuery: (query: string) => void;
  /** True when the symbol is in the watchlist now. */
  onAdd: (symbol: SymbolRecord) => Promise<boolean>;
}

/** Filters the list below, and finds symbols to add to it. */
export function SideWatchSearch({ query, onQuery, onAdd }: SideWatchSearchProps) {
  const [add, isAdding] = useAction(async (symbol: SymbolRecord) => {
    if (await onAdd(symbol)) onQuery("");
  });
  return (
    <SymbolFinder
      query={query}
      onQuery={onQuery}
      busy={isAdding}
      label="Search symbols"
      placeholder="Search e.g. NIFTY, CRUDEOIL"
      className="[&_input]:placeholder:text-dense"
      title={(count) => `Instruments Found (${count})`}
    >
      {(symbol) => (
        <FoundItem
          key={symbol.symbol_id}
          symbol={symbol}
          sub={termText(symbol, "DD MMM", "Spot Price")}
          mark={<Plus aria-hidden="true" className="size-4 shrink-0 text-brand" />}
          onPick={() => add(symbol)}
        />
      )}
    </SymbolFinder>
  );
}
