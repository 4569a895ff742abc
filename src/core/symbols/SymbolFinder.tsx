import { Autocomplete } from "@base-ui/react/autocomplete";
import { Search, X } from "lucide-react";
import { type ReactNode, useState } from "react";
import { BAND, LayerContext, layerStyle } from "../overlay/layers";
import { popoverLook } from "../overlay/OverlayFrame";
import { useOverlay } from "../overlay/useOverlay";
import { cx } from "../ui/cx";
import { bareInput, inputBox } from "../ui/fields/Field";
import { Spinner } from "../ui/states/Spinner";
import { symbolName } from "./names";
import type { SymbolRecord } from "./symbols";
import { useSymbolSearch } from "./useSymbolSearch";

interface SymbolFinderProps {
  query: string;
  onQuery: (query: string) => void;
  label: string;
  placeholder: string;
  /** Shows the spinner for other work than the search. */
  busy?: boolean;
  autoFocus?: boolean;
  className?: string;
  /** For the result list, which is otherwise as wide as the field. */
  listClassName?: string;
  /** The heading above the results. */
  title: (count: number) => ReactNode;
  /** Renders a result as a `FoundItem`. */
  children: (symbol: SymbolRecord) => ReactNode;
}

/** A symbol search field. Choosing a result leaves the list open for the next; clearing the text closes it. */
export function SymbolFinder({
  query,
  onQuery,
  label,
  placeholder,
  busy,
  autoFocus,
  className,
  listClassName = "w-(--anchor-width) min-w-64",
  title,
  children,
}: SymbolFinderProps) {
  const { found, isSearching } = useSymbolSearch(query);
  const [isWanted, setWanted] = useState(false);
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
          if (reason === "item-press") return;
          onQuery(typed);
          setWanted(true);
        }}
        open={open}
        onOpenChange={(next, details) => {
          if (details.reason !== "item-press") root.onOpenChange(next, details);
        }}
      >
        <Autocomplete.InputGroup className={cx(inputBox, className)}>
          <Search aria-hidden="true" className="size-4 shrink-0 text-muted" />
          <Autocomplete.Input
            aria-label={label}
            placeholder={placeholder}
            spellCheck={false}
            autoFocus={autoFocus}
            onFocus={() => setWanted(true)}
            className={bareInput}
          />
          {isSearching || busy ? (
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
            <Autocomplete.Popup className={cx(popoverLook, "overflow-hidden", listClassName)}>
              <p className="flex shrink-0 justify-between border-line border-b px-3 py-2 font-medium text-muted text-xs">
                {title(found.length)}
              </p>
              <Autocomplete.List className="max-h-[300px] overflow-y-auto overscroll-contain py-1 outline-none">
                {children}
              </Autocomplete.List>
            </Autocomplete.Popup>
          </Autocomplete.Positioner>
        </Autocomplete.Portal>
      </Autocomplete.Root>
    </LayerContext>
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
