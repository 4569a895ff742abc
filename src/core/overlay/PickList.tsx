import { Combobox } from "@base-ui/react/combobox";
import { useVirtualizer } from "@tanstack/react-virtual";
import { Check, ChevronDown, Search, X } from "lucide-react";
import {
  type KeyboardEvent,
  type ReactNode,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import { flushSync } from "react-dom";
import { cx } from "../ui/cx";
import { bareInput, Field, type FieldTexts, inputBox, splitFieldProps } from "../ui/fields/Field";
import { Spinner } from "../ui/states/Spinner";
import { BottomSheet } from "./BottomSheet";
import { BAND, LayerContext, layerStyle } from "./layers";
import { popoverClass } from "./OverlayFrame";
import { NO_FINAL_FOCUS, PanelFocus } from "./PanelFocus";
import { useOverlay } from "./useOverlay";

export interface PickOption {
  value: string;
  label: string;
  /** A second, quieter line. */
  sub?: ReactNode;
  /** An avatar or icon before the label. */
  lead?: ReactNode;
  /** A role or mark at the end of the row. */
  badge?: ReactNode;
  /** Searched in addition to the label. */
  keywords?: string;
}

export interface PickListOptions {
  options: readonly PickOption[];
  /** An extra top row, such as "All Brokers". It moves below search results, so Enter picks the best match. */
  first?: PickOption;
  value: string;
  onChange: (value: string) => void;
  searchLabel?: string;
  /** The search outlasts closing. Only a choice in a drop-down clears it. */
  keepsSearch?: boolean;
  /** A line between the search field and the rows, given how many are listed. */
  heading?: (count: number) => ReactNode;
  /** Shown when nothing matches. */
  emptyText?: string | ((search: string) => string);
  /** The options are loading. A search can be typed all the same, and Enter is obeyed once they are there. */
  busy?: boolean;
  /** The same while the options depend on another choice that is still to be made. */
  waits?: boolean;
}

const textFor = (search: string, emptyText: PickListOptions["emptyText"] = "Nothing found"): string =>
  typeof emptyText === "string" ? emptyText : emptyText(search);

/** Room for two lines at every text size, in pixels. */
const rowHeight = (): number =>
  2.5 * (Number.parseFloat(getComputedStyle(document.documentElement).fontSize) || 16);

/** Filters the options by the typed text. */
function useSearch({ options, first }: PickListOptions, isMissing: boolean) {
  const [query, setQuery] = useState("");
  const keys = useMemo(
    () => options.map(({ label, keywords = "" }) => `${label} ${keywords}`.toLowerCase()),
    [options],
  );
  // Not deferred: Enter must pick from the results of the current text.
  const wanted = query.trim().toLowerCase();
  const found = useMemo(() => {
    const matching = options.filter((_, index) => keys[index]?.includes(wanted));
    // The options push the extra row down when they come.
    if (!first || (isMissing && wanted)) return matching;
    return wanted ? [...matching, first] : [first, ...matching];
  }, [options, keys, first, wanted, isMissing]);
  // When nothing matches, the extra row is left to a click unless its own name was typed: Enter after a typing mistake
  // must not undo the choice.
  const reachable = useMemo(() => {
    const isMeant = first?.label.toLowerCase().startsWith(wanted);
    return isMissing || (!isMeant && found.every((option) => option === first)) ? [] : found;
  }, [found, first, wanted, isMissing]);
  return { query, setQuery, found, reachable };
}

/** The search, selection and virtualisation that the drop-down and the sheet share. `close` follows Enter. */
function useList(props: PickListOptions, close?: () => void) {
  const { options, first, value, onChange, emptyText, busy = false, waits = false } = props;
  const isMissing = (busy || waits) && options.length === 0;
  const { query, setQuery, found, reachable } = useSearch(props, isMissing);
  // Enter or Tab was pressed before the options were there.
  const [isEntered, setEntered] = useState(false);
  /** Whether the search was typed since the list was opened. */
  const isTyped = useRef(false);
  const highlighted = useRef<PickOption>(undefined);
  const chooseBest = useEffectEvent(() => {
    const [best] = reachable;
    if (!best) return;
    setEntered(false);
    onChange(best.value);
  });
  useLayoutEffect(() => {
    if (isEntered && !isMissing) chooseBest();
  }, [isEntered, isMissing]);
  const chosen = useMemo(
    () => (first?.value === value ? first : options.find((option) => option.value === value)) ?? null,
    [options, first, value],
  );
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const searchField = useRef<HTMLInputElement>(null);
  const rows = useVirtualizer({
    count: found.length,
    getScrollElement: () => scroller,
    estimateSize: rowHeight,
    overscan: 8,
  });
  const root = {
    virtualized: true,
    autoHighlight: true,
    items: found,
    filteredItems: reachable,
    value: chosen,
    inputValue: query,
    isItemEqualToValue: (a: PickOption, b: PickOption) => a.value === b.value,
    onValueChange: (option: PickOption | null) => {
      if (option) onChange(option.value);
    },
    onInputValueChange: (typed: string, { reason }: { reason: string }) => {
      // Choosing must not fill the search with the choice.
      if (reason !== "input-change") return;
      isTyped.current = true;
      setQuery(typed);
      setEntered(false);
    },
    onItemHighlighted: (
      option: PickOption | undefined,
      { reason, index }: { reason: string; index: number },
    ) => {
      highlighted.current = option;
      if (reason !== "pointer" && index >= 0) queueMicrotask(() => rows.scrollToIndex(index));
    },
  };
  const hasMatch = reachable.length > 0;
  return {
    root,
    chosen,
    query,
    clear: () => setQuery(""),
    found,
    hasMatch,
    rows,
    setScroller,
    searchField,
    isLoading: busy && isMissing,
    /** The search that is still to be obeyed. One that has found nothing leaves the choice as it was. */
    entered: isEntered && isMissing ? query : undefined,
    /** Why it has found nothing. */
    problem: isEntered && !isMissing ? textFor(query, emptyText) : "",
    enter() {
      if (!isMissing || !query.trim()) return;
      setEntered(true);
      close?.();
    },
    /** Tab means what was typed, as Enter does: it does not leave a search that has found nothing. */
    moveOn(event: KeyboardEvent) {
      const [best] = reachable;
      const { current } = highlighted;
      const meant = current && reachable.includes(current) ? current : best;
      const isSearch = isTyped.current && query.trim() !== "";
      if (isSearch && !meant && !isMissing) return event.preventDefault();
      // At once: the focus goes on from the field, which gets it back.
      flushSync(() => {
        if (isSearch && meant) onChange(meant.value);
        else if (isSearch) setEntered(true);
        close?.();
      });
    },
    searchAgain() {
      isTyped.current = false;
      setEntered(false);
    },
  };
}

interface SearchedRowsProps extends Pick<PickListOptions, "first" | "searchLabel" | "heading" | "emptyText"> {
  list: ReturnType<typeof useList>;
  className: string;
}

/** The search field and the visible rows. */
function SearchedRows({
  list,
  first,
  searchLabel = "Search",
  heading,
  emptyText,
  className,
}: SearchedRowsProps) {
  const { found, hasMatch, rows } = list;
  return (
    <>
      <div className="flex h-11 shrink-0 items-center gap-2 border-b border-line px-3">
        <Search aria-hidden="true" className="size-4 shrink-0 text-muted" />
        <Combobox.Input
          ref={list.searchField}
          aria-label={searchLabel}
          placeholder={searchLabel}
          onKeyDown={(event) => {
            if (event.key === "Tab") {
              event.preventBaseUIHandler();
              return list.moveOn(event);
            }
            if (event.key !== "Enter" || hasMatch) return;
            // It would close the list, or submit the form around it.
            event.preventBaseUIHandler();
            event.preventDefault();
            list.enter();
          }}
          className={cx(bareInput, "text-base lg:text-sm")}
        />
        {list.query && (
          <button
            type="button"
            aria-label="Clear search"
            tabIndex={-1}
            // The focus stays in the field.
            onMouseDown={(event) => event.preventDefault()}
            onClick={list.clear}
            className="-mr-3 grid h-full w-10 shrink-0 place-items-center text-muted hover:text-ink"
          >
            <X className="size-4" />
          </button>
        )}
      </div>
      {heading && (
        <p className="flex shrink-0 justify-between gap-3 border-b border-line px-3 py-1.5 text-xs font-medium text-muted">
          {heading(found.length)}
        </p>
      )}
      <Combobox.List
        ref={list.setScroller}
        className={cx("overflow-y-auto overscroll-contain outline-none", className)}
      >
        <div role="presentation" className="relative" style={{ height: rows.getTotalSize() }}>
          {rows.getVirtualItems().map(({ index, start, size }) => {
            const option = found[index];
            return (
              option && (
                <Row
                  // The extra row may name one of the options.
                  key={option === first ? "first" : `option ${option.value}`}
                  option={option}
                  index={index}
                  count={found.length}
                  start={start}
                  height={size}
                />
              )
            );
          })}
        </div>
      </Combobox.List>
      {found.every((option) => option === first) && !(list.query && hasMatch) && (
        <p className="px-3 py-6 text-center text-sm wrap-anywhere text-muted">
          {list.isLoading ? "Loading..." : textFor(list.query, emptyText)}
        </p>
      )}
    </>
  );
}

interface RowProps {
  option: PickOption;
  index: number;
  count: number;
  /** Pixels from the top of the list. */
  start: number;
  height: number;
}

function Row({ option, index, count, start, height }: RowProps) {
  return (
    <Combobox.Item
      index={index}
      value={option}
      aria-setsize={count}
      aria-posinset={index + 1}
      className="absolute inset-x-0 top-0 flex cursor-pointer items-center gap-2 px-3 text-sm outline-none select-none data-highlighted:bg-hover data-selected:font-semibold data-selected:text-brand"
      style={{ height, transform: `translateY(${start}px)` }}
    >
      {option.lead}
      <span className="min-w-0 flex-1 truncate">
        {option.label}
        {option.sub && (
          <span className="block truncate text-xs leading-4 font-normal text-muted">{option.sub}</span>
        )}
      </span>
      {option.badge && <span className="shrink-0 text-xs font-normal text-muted">{option.badge}</span>}
      <Combobox.ItemIndicator className="shrink-0">
        <Check className="size-4" />
      </Combobox.ItemIndicator>
    </Combobox.Item>
  );
}

interface DropdownProps extends PickListOptions {
  disabled?: boolean;
  /** A max-height class for the list. */
  height: string;
  /** Renders the `Combobox.Trigger`, with its `onKeyDown`. */
  children: (list: ReturnType<typeof useList>, onKeyDown: (event: TriggerKey) => void) => ReactNode;
}

type TriggerKey = KeyboardEvent & { preventBaseUIHandler: () => void };

function Dropdown({ disabled, height, children, ...options }: DropdownProps) {
  const choose = (value: string): void => {
    list.clear();
    options.onChange(value);
  };
  const [open, setOpen] = useState(false);
  const list = useList({ ...options, onChange: choose }, () => setOpen(false));
  const show = () => {
    list.searchAgain();
    setOpen(true);
  };
  // What is typed on the closed field goes into the search.
  const onKeyDown = (event: TriggerKey) => {
    if (open || event.key.length > 1 || event.key === " " || event.ctrlKey || event.metaKey || event.altKey)
      return;
    event.preventBaseUIHandler();
    flushSync(show);
  };
  const { layer, root } = useOverlay({
    open,
    onOpen: show,
    onClose: () => {
      setOpen(false);
      if (!options.keepsSearch) list.clear();
    },
    priority: BAND.menu,
  });
  // The form around it is not sent without a choice that was meant.
  const formValue = useRef<HTMLInputElement>(null);
  useLayoutEffect(() => formValue.current?.setCustomValidity(list.problem), [list.problem]);
  return (
    <LayerContext value={layer}>
      <Combobox.Root
        {...list.root}
        name="choice"
        inputRef={formValue}
        disabled={disabled}
        open={open}
        onOpenChange={root.onOpenChange}
      >
        {children(list, onKeyDown)}
        <Combobox.Portal>
          <Combobox.Positioner sideOffset={4} align="start" collisionPadding={8} style={layerStyle(layer)}>
            <Combobox.Popup
              {...NO_FINAL_FOCUS}
              aria-label="Choices"
              className={cx(popoverClass, "w-(--anchor-width) min-w-64 overflow-hidden")}
            >
              <SearchedRows {...options} list={list} className={height} />
              <PanelFocus open={open} first={list.searchField} />
            </Combobox.Popup>
          </Combobox.Positioner>
        </Combobox.Portal>
      </Combobox.Root>
    </LayerContext>
  );
}

export interface PickListProps extends PickListOptions, FieldTexts {
  /** That of the closed field, for a refusal that is about it. */
  name?: string;
  placeholder?: string;
  /** Replaces the chosen label and the placeholder in the closed field. */
  display?: string;
  disabled?: boolean;
}

const pickFieldClass = cx(
  inputBox,
  "cursor-pointer text-left aria-invalid:border-sell disabled:cursor-not-allowed disabled:opacity-60",
);

function FieldValue({
  value,
  placeholder = "Select",
  busy,
}: {
  value?: string;
  placeholder?: string;
  busy?: boolean;
}) {
  return (
    <>
      <span className={cx("min-w-0 flex-1 truncate", (value ?? placeholder) === placeholder && "text-muted")}>
        {value ?? placeholder}
      </span>
      {busy ? (
        <Spinner className="text-muted" />
      ) : (
        <ChevronDown aria-hidden="true" className="size-4 shrink-0 text-muted" />
      )}
    </>
  );
}

/** A field for one of many options, such as accounts and symbols: opens a searchable drop-down. */
export function PickList(props: PickListProps) {
  const [{ className, ...texts }, { name, placeholder, display, ...options }] = splitFieldProps(props);
  return (
    <div className={cx("min-w-0", className)}>
      <Dropdown {...options} height="max-h-80">
        {({ entered, problem, chosen }, onKeyDown) => (
          <Field {...texts} error={texts.error || problem}>
            {({ required: _, ...control }) => (
              <Combobox.Trigger {...control} name={name} onKeyDown={onKeyDown} className={pickFieldClass}>
                <FieldValue
                  value={entered ?? display ?? chosen?.label}
                  placeholder={placeholder}
                  busy={options.busy}
                />
              </Combobox.Trigger>
            )}
          </Field>
        )}
      </Dropdown>
    </div>
  );
}

/** The same field for phones: opens its list in a bottom sheet. */
export function PickSheet({ title, ...props }: PickListProps & { title: string }) {
  const [texts, { placeholder, display, disabled, ...options }] = splitFieldProps(props);
  const [open, setOpen] = useState(false);
  const choose = (value: string) => {
    setOpen(false);
    options.onChange(value);
  };
  const list = useList({ ...options, onChange: choose }, () => setOpen(false));
  const show = () => {
    list.searchAgain();
    if (!options.keepsSearch) list.clear();
    setOpen(true);
  };
  return (
    <>
      <Field {...texts} error={texts.error || list.problem}>
        {({ required: _, ...control }) => (
          <button
            type="button"
            {...control}
            aria-haspopup="dialog"
            disabled={disabled}
            onClick={show}
            className={pickFieldClass}
          >
            <FieldValue
              value={list.entered ?? display ?? list.chosen?.label}
              placeholder={placeholder}
              busy={options.busy}
            />
          </button>
        )}
      </Field>
      <BottomSheet open={open} onClose={() => setOpen(false)} title={title} initialFocus={list.searchField}>
        <InlineList {...options} list={list} className="h-[50dvh]" />
      </BottomSheet>
    </>
  );
}

interface PickMenuProps extends PickListOptions {
  /** The accessible name. */
  label: string;
  /** Replaces the chosen label on the button. */
  display?: string;
  /** The button's content while `value` is empty. */
  children: ReactNode;
}

/** A toolbar filter: a compact button that is highlighted while it holds a choice. */
export function PickMenu({ label, display, children, ...options }: PickMenuProps) {
  const isSet = options.value !== "";
  return (
    <Dropdown {...options} height="max-h-[250px]">
      {({ chosen }, onKeyDown) => (
        <Combobox.Trigger
          aria-label={label}
          onKeyDown={onKeyDown}
          className={cx(
            "flex h-10 max-w-44 shrink-0 items-center gap-1.5 rounded-lg border px-2.5 text-xs font-semibold transition-colors lg:h-9",
            isSet
              ? "border-brand/50 bg-brand/10 text-brand"
              : "border-line bg-surface text-ink hover:border-muted/50",
          )}
        >
          <span className="truncate">{isSet ? (display ?? chosen?.label ?? options.value) : children}</span>
          <ChevronDown aria-hidden="true" className="size-3.5 shrink-0 opacity-70" />
        </Combobox.Trigger>
      )}
    </Dropdown>
  );
}

/** The same list in the flow of a sheet or dialog; `className` gives its height. */
export function SearchList({ className = "max-h-80", ...options }: PickListOptions & { className?: string }) {
  return <InlineList {...options} list={useList(options)} className={className} />;
}

function InlineList(props: SearchedRowsProps) {
  return (
    <Combobox.Root {...props.list.root} inline open>
      <div className="flex min-h-0 flex-col overflow-hidden rounded-xl border border-line">
        <SearchedRows {...props} />
      </div>
    </Combobox.Root>
  );
}
