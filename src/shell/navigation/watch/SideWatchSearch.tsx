import { Autocomplete } from "@base-ui/react/autocomplete";
import { Plus, Search, X } from "lucide-react";
import { useEffect, useState } from "react";
import type { ApiAnswer } from "@/core/api/client";
import { useAction } from "@/core/api/useAction";
import { useLoad } from "@/core/api/useLoad";
import { expiryText } from "@/core/format/symbols";
import { BAND, LayerContext, layerStyle } from "@/core/overlay/layers";
import { popoverLook } from "@/core/overlay/OverlayFrame";
import { useOverlay } from "@/core/overlay/useOverlay";
import { type Fields, records, text } from "@/core/read";
import { cx } from "@/core/ui/cx";
import { bareInput, inputBox } from "@/core/ui/Field";
import { Spinner } from "@/core/ui/Spinner";

/** When a symbol's contract ends; a share has no end. */
export const contractText = (symbol: Fields): string =>
  symbol.type === "nse_cash" ? "Spot Price" : expiryText(symbol);

const SHORTEST = 2;
const PAUSE_MS = 300;

const readSymbols = ({ symbol }: ApiAnswer) => records(symbol);

/** What the backend finds for the text, once typing has paused. Nothing found for another text is ever shown. */
function useFound(query: string): { found: Fields[]; isSearching: boolean } {
  const [search, setSearch] = useState("");
  useEffect(() => {
    const timer = setTimeout(setSearch, PAUSE_MS, query);
    return () => clearTimeout(timer);
  }, [query]);
  const isAsked = search === query && query.length >= SHORTEST;
  const { data = [], isLoading } = useLoad(
    "search_watchlist",
    { search },
    { read: readSymbols, when: isAsked },
  );
  return { found: isAsked ? data : [], isSearching: isAsked && isLoading };
}

interface SideWatchSearchProps {
  query: string;
  onQuery: (query: string) => void;
  /** True when the symbol is in the watchlist now. */
  onAdd: (symbol: Fields) => Promise<boolean>;
}

/** Filters the list below, and finds symbols to add to it. */
export function SideWatchSearch({ query, onQuery, onAdd }: SideWatchSearchProps) {
  const { found, isSearching } = useFound(query);
  const [isWanted, setWanted] = useState(false);
  const [add, isAdding] = useAction(async (symbol: Fields) => {
    if (!(await onAdd(symbol))) return;
    onQuery("");
    setWanted(false);
  });
  const open = isWanted && found.length > 0;
  const { layer, root } = useOverlay({
    open,
    onOpen: () => setWanted(true),
    onClose: () => setWanted(false),
    priority: BAND.menu,
  });
  return (
    <LayerContext value={layer}>
      <Autocomplete.Root
        items={found}
        mode="none"
        autoHighlight="always"
        itemToStringValue={(symbol: Fields) => text(symbol.symbol_display)}
        value={query}
        onValueChange={(typed, { reason }) => {
          if (reason === "item-press") return;
          onQuery(typed);
          setWanted(true);
        }}
        open={open}
        onOpenChange={root.onOpenChange}
      >
        <Autocomplete.InputGroup className={inputBox}>
          <Search aria-hidden="true" className="size-4 shrink-0 text-muted" />
          <Autocomplete.Input
            aria-label="Search symbols"
            placeholder="Search e.g. NIFTY, CRUDEOIL"
            spellCheck={false}
            onFocus={() => query && setWanted(true)}
            className={cx(bareInput, "placeholder:text-sm")}
          />
          {isSearching || isAdding ? (
            <Spinner label="Searching" className="text-muted" />
          ) : (
            query && (
              <Autocomplete.Clear
                aria-label="Clear search"
                className="-mr-3 grid h-full w-9 shrink-0 place-items-center text-muted hover:text-ink"
              >
                <X className="size-4" />
              </Autocomplete.Clear>
            )
          )}
        </Autocomplete.InputGroup>
        <Autocomplete.Portal>
          <Autocomplete.Positioner
            sideOffset={4}
            align="start"
            collisionPadding={8}
            style={layerStyle(layer)}
          >
            <Autocomplete.Popup className={cx(popoverLook, "w-(--anchor-width) min-w-64 overflow-hidden")}>
              <p className="shrink-0 border-line border-b px-3 py-2 font-medium text-muted text-xs">
                Instruments Found ({found.length})
              </p>
              <Autocomplete.List className="max-h-80 overflow-y-auto overscroll-contain py-1 outline-none">
                {(symbol: Fields) => (
                  <Autocomplete.Item
                    key={text(symbol.id)}
                    value={symbol}
                    onClick={() => add(symbol)}
                    className="flex min-h-11 cursor-pointer items-center gap-2 px-3 outline-none select-none data-highlighted:bg-hover"
                  >
                    <span className="min-w-0 flex-1">
                      <span className="block truncate font-semibold text-ink text-xs uppercase">
                        {text(symbol.symbol_display)}
                      </span>
                      <span className="block text-[0.6875rem] text-muted">{contractText(symbol)}</span>
                    </span>
                    <Plus aria-hidden="true" className="size-4 shrink-0 text-brand" />
                  </Autocomplete.Item>
                )}
              </Autocomplete.List>
            </Autocomplete.Popup>
          </Autocomplete.Positioner>
        </Autocomplete.Portal>
      </Autocomplete.Root>
    </LayerContext>
  );
}
