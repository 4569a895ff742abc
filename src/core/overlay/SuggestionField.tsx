import { Autocomplete } from "@base-ui/react/autocomplete";
import { useVirtualizer } from "@tanstack/react-virtual";
import { Search, X } from "lucide-react";
import { type ReactNode, type Ref, useEffect, useRef, useState } from "react";
import { cx } from "../ui/cx";
import { bareInput, inputBox } from "../ui/fields/Field";
import { Spinner } from "../ui/states/Spinner";
import { BAND, LayerContext, layerStyle } from "./layers";
import { popoverClass } from "./OverlayFrame";
import { useOverlay } from "./useOverlay";

export interface SuggestionFieldProps<Item> {
  name?: string;
  query: string;
  onQuery: (query: string) => void;
  label: string;
  placeholder: string;
  items: readonly Item[];
  itemText: (item: Item) => string;
  /** By default the list stays open for the next pick, and Enter takes its first item. */
  closesOnPick?: boolean;
  /** Enter while there are no suggestions. */
  onEnter?: () => void;
  busy?: boolean;
  autoFocus?: boolean;
  inputRef?: Ref<HTMLInputElement>;
  disabled?: boolean;
  /** Virtualises the list. Each item must be this many pixels high, and be given its `index`. */
  itemHeight?: number;
  className?: string;
  /** For the list, which is otherwise as wide as the field. */
  listClassName?: string;
  /** The heading above the list. */
  title?: ReactNode;
  /** Renders an item as an `Autocomplete.Item`. */
  children: (item: Item, index: number) => ReactNode;
}

/** A search field with a list of suggestions under it. The caller filters the items and handles a pick. */
export function SuggestionField<Item>({
  name,
  query,
  onQuery,
  label,
  placeholder,
  items,
  itemText,
  closesOnPick,
  onEnter,
  busy,
  autoFocus,
  inputRef,
  disabled,
  itemHeight,
  className,
  listClassName = "w-(--anchor-width) min-w-64",
  title,
  children,
}: SuggestionFieldProps<Item>) {
  const [isWanted, setWanted] = useState(false);
  const open = isWanted && items.length > 0;
  const { layer, root } = useOverlay({
    open,
    onOpen: () => setWanted(true),
    onClose: () => setWanted(false),
    priority: BAND.menu,
  });
  // The list is no `Autocomplete.Popup`, which would hide the page from screen readers while its controls still take
  // the focus. So it closes on blur and unmounts here.
  const actions = useRef<Autocomplete.Root.Actions>(null);
  useEffect(() => {
    if (!open) actions.current?.unmount();
  }, [open]);
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const isVirtual = itemHeight !== undefined;
  const rows = useVirtualizer({
    enabled: isVirtual,
    count: items.length,
    getScrollElement: () => scroller,
    estimateSize: () => itemHeight ?? 0,
    overscan: 8,
  });
  return (
    <LayerContext value={layer}>
      <Autocomplete.Root
        actionsRef={actions}
        items={items}
        mode="none"
        disabled={disabled}
        virtualized={isVirtual}
        onItemHighlighted={(_, { reason, index }) => {
          if (isVirtual && reason !== "pointer" && index >= 0)
            queueMicrotask(() => rows.scrollToIndex(index));
        }}
        autoHighlight={closesOnPick ? false : "always"}
        itemToStringValue={itemText}
        value={query}
        onValueChange={(typed, { reason }) => {
          // Escape would empty a field whose list is closed.
          if (reason === "item-press" || reason === "escape-key") return;
          onQuery(typed);
          setWanted(true);
        }}
        open={open}
        onOpenChange={(next, details) => {
          if (closesOnPick || details.reason !== "item-press") root.onOpenChange(next, details);
        }}
      >
        <Autocomplete.InputGroup className={cx(inputBox, className)}>
          <Search aria-hidden="true" className="size-4 shrink-0 text-muted" />
          <Autocomplete.Input
            aria-label={label}
            placeholder={placeholder}
            spellCheck={false}
            ref={inputRef}
            name={name}
            autoFocus={autoFocus}
            onFocus={() => setWanted(true)}
            onClick={() => setWanted(true)}
            onBlur={() => setWanted(false)}
            onKeyDown={({ key, repeat }) => key === "Enter" && !repeat && items.length === 0 && onEnter?.()}
            className={bareInput}
          />
          {busy ? (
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
            <div
              // The focus stays in the field.
              onMouseDownCapture={(event) => event.preventDefault()}
              className={cx(popoverClass, "overflow-hidden", listClassName)}
            >
              {title && (
                <p className="flex shrink-0 justify-between border-line border-b px-3 py-2 font-medium text-muted text-xs">
                  {title}
                </p>
              )}
              <Autocomplete.List
                ref={setScroller}
                aria-label={label}
                className="max-h-[300px] overflow-y-auto overscroll-contain py-1 outline-none"
              >
                {isVirtual ? (
                  <div role="presentation" className="relative" style={{ height: rows.getTotalSize() }}>
                    {rows.getVirtualItems().map(({ index, start, size }) => (
                      <div
                        key={index}
                        role="presentation"
                        className="absolute inset-x-0"
                        style={{ top: start, height: size }}
                      >
                        {children(items[index] as Item, index)}
                      </div>
                    ))}
                  </div>
                ) : (
                  children
                )}
              </Autocomplete.List>
            </div>
          </Autocomplete.Positioner>
        </Autocomplete.Portal>
      </Autocomplete.Root>
    </LayerContext>
  );
}
