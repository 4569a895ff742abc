/*
 * Suggests the symbols of the loaded trades for a search text that the parent owns. Typing and
 * picking both report through `onQuery`, and the new text returns as `query` and narrows the
 * suggestions again.
 */
import { Autocomplete } from "@base-ui/react/autocomplete";
import { useMemo } from "react";
import { compareText } from "@/core/format/text";
import { SuggestionField } from "@/core/overlay/SuggestionField";
import { cx } from "@/core/ui/cx";
import type { Trade } from "@/portfolio";

/**
 * Applied after matching, so a symbol beyond the first thirty can still be reached by typing part
 * of it.
 */
const MOST_SUGGESTIONS = 30;
/**
 * Serves as both the entry's text and its marker: the click and the styles recognise it by
 * comparing with this constant.
 */
const CLEAR = "Clear filter — show all symbols";

interface TradeSearchProps {
  trades: readonly Trade[];
  query: string;
  onQuery: (query: string) => void;
}

/** The symbol search, which suggests the symbols of the loaded trades. */
export function TradeSearch({ trades, query, onQuery }: TradeSearchProps) {
  const symbols = useMemo(
    () => [...new Set(trades.map(({ searchName }) => searchName))].filter(Boolean).sort(compareText),
    [trades],
  );
  const wanted = query.trim().toLowerCase();
  const items = useMemo(() => {
    const matching = symbols
      .filter((symbol) => symbol.toLowerCase().includes(wanted))
      .slice(0, MOST_SUGGESTIONS);
    // The clearing entry comes on top of the limit, so 30 matches give 31 items. Without typed
    // text there is nothing to clear, and without a match the list stays empty.
    return wanted && matching.length > 0 ? [CLEAR, ...matching] : matching;
  }, [symbols, wanted]);
  return (
    <div className="min-w-40 flex-1 sm:max-w-72">
      <SuggestionField
        closesOnPick
        label="Search trades..."
        placeholder="Search trades..."
        query={query}
        onQuery={onQuery}
        items={items}
        itemText={String}
        title={wanted ? "Matching Symbols" : "All Symbols"}
      >
        {(item) => (
          <Autocomplete.Item
            key={item}
            value={item}
            onClick={() => onQuery(item === CLEAR ? "" : item)}
            className={cx(
              "flex h-10 cursor-pointer items-center px-3 text-sm outline-none select-none data-highlighted:bg-hover lg:h-9",
              item === CLEAR && "text-muted",
              item === query && "font-semibold text-brand",
            )}
          >
            {item}
          </Autocomplete.Item>
        )}
      </SuggestionField>
    </div>
  );
}
