/*
 * Passes the typed text to the symbol search and hangs the results in a popup below the field,
 * where pressing one runs its add action. The popup is controlled from here: it shows while it is
 * wanted and something was found. Typing, focus and the overlay change that wish, and the
 * overlay's layer stacks the popup. A press on an item changes neither the text nor the popup, so
 * the same results stay for the next symbol.
 */
import { Autocomplete } from "@base-ui/react/autocomplete";
import { Search } from "lucide-react";
import { useState } from "react";
import { expiryText, symbolName } from "@/core/format/symbols";
import { BAND, LayerContext, layerStyle } from "@/core/overlay/layers";
import { popoverLook } from "@/core/overlay/OverlayFrame";
import { useOverlay } from "@/core/overlay/useOverlay";
import { text } from "@/core/read";
import { segmentOf } from "@/core/segments";
import type { SymbolRecord } from "@/core/store/symbols";
import { useSymbolSearch } from "@/core/store/useSymbolSearch";
import { cx } from "@/core/ui/cx";
import { bareInput, inputBox } from "@/core/ui/Field";
import { Spinner } from "@/core/ui/Spinner";
import { AddMark, type AddSymbols, useAdd } from "./AddMark";

/** The add field of wide windows: what the backend finds hangs below it and is added without leaving the field. */
export function SymbolFinder({ className, ...adding }: AddSymbols & { className?: string }) {
  const [query, setQuery] = useState("");
  // The results are listed as the search returns them: mode "none" turns off the autocomplete's
  // own filtering, so a match whose name lacks the typed text still appears.
  const { found, isSearching } = useSymbolSearch(query);
  const [isWanted, setWanted] = useState(false);
  // The wish to see the list is kept apart from whether there is one. A focused field with no
  // results shows nothing, and the popup appears without another key press as soon as the search
  // finds something.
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
        itemToStringValue={symbolName}
        value={query}
        onValueChange={(typed, { reason }) => {
          // A press on an item reports that item's name as the new value. Letting it through would
          // replace a query such as "HDFC" and start another search, losing the list being added
          // from.
          if (reason === "item-press") return;
          setQuery(typed);
          // Typing brings back a list that was closed while the field kept its focus, since no new
          // focus event would do so.
          setWanted(true);
        }}
        open={open}
        onOpenChange={(next, details) => {
          // After one symbol the next can be added.
          if (details.reason !== "item-press") root.onOpenChange(next, details);
        }}
      >
        <Autocomplete.InputGroup className={cx(inputBox, className)}>
          <Search aria-hidden="true" className="size-4 shrink-0 text-muted" />
          <Autocomplete.Input
            aria-label="Find a symbol to add"
            placeholder="Type symbol to add... (e.g. HDFC)"
            spellCheck={false}
            autoFocus
            onFocus={() => setWanted(true)}
            className={bareInput}
          />
          {isSearching && <Spinner label="Searching" className="text-muted" />}
        </Autocomplete.InputGroup>
        <Autocomplete.Portal>
          <Autocomplete.Positioner sideOffset={4} align="end" collisionPadding={8} style={layerStyle(layer)}>
            <Autocomplete.Popup className={cx(popoverLook, "w-96 overflow-hidden")}>
              <p className="flex shrink-0 justify-between border-line border-b px-3 py-2 font-semibold text-[0.6875rem] text-muted uppercase tracking-wide">
                <span>Global Search ({found.length})</span>
                <span className="font-normal normal-case">↑↓ keys</span>
              </p>
              <Autocomplete.List className="max-h-[300px] overflow-y-auto overscroll-contain py-1 outline-none">
                {(symbol: SymbolRecord) => (
                  <FoundSymbol key={symbol.symbol_id} symbol={symbol} adding={adding} />
                )}
              </Autocomplete.List>
            </Autocomplete.Popup>
          </Autocomplete.Positioner>
        </Autocomplete.Portal>
      </Autocomplete.Root>
    </LayerContext>
  );
}

function FoundSymbol({ symbol, adding }: { symbol: SymbolRecord; adding: AddSymbols }) {
  // The whole row is the press target, so run goes to the item and AddMark gets the rest of the
  // state to display.
  const { run, ...state } = useAdd(symbol, adding);
  const type = text(symbol.type);
  const end = expiryText(symbol, "DD MMM YYYY");
  return (
    <Autocomplete.Item
      value={symbol}
      onClick={run}
      className="group flex min-h-11 cursor-pointer items-center gap-3 px-3 outline-none select-none data-highlighted:bg-hover"
    >
      <span className="min-w-0 flex-1">
        <span className="block truncate font-semibold text-[0.8125rem] text-ink uppercase group-data-highlighted:text-brand">
          {symbolName(symbol)}
        </span>
        <span className="block text-[0.6875rem] text-muted">
          {segmentOf(type)?.longLabel ?? type} {end && `• ${end}`}
        </span>
      </span>
      <AddMark {...state} />
    </Autocomplete.Item>
  );
}
