/*
 * Shows the account's symbol lists in a dialog with a search box and one tab per list that has
 * symbols. The tab and the text together determine `found`, and that one array supplies the rows,
 * the count in the footer and the symbol that Enter picks. Clicks and Enter both end in `select`,
 * which reports the symbol and then closes. With nothing found, the state of the lists and of
 * their loading decides which message appears.
 */
import { Dialog as Base } from "@base-ui/react/dialog";
import { useMemo, useRef, useState } from "react";
import { useStore } from "zustand";
import { grouped } from "../format/numbers";
import { counted } from "../format/text";
import { Dialog } from "../overlay/Dialog";
import { CloseButton } from "../overlay/OverlayFrame";
import { firstOf, num, text } from "../read";
import { Tabs } from "../ui/controls/Tabs";
import { cx } from "../ui/cx";
import { SearchBox } from "../ui/fields/SearchBox";
import { LoadFailed } from "../ui/states/LoadFailed";
import type { Instrument } from "./instruments";
import { expiryText } from "./names";
import { symbolAll, useSymbolLoad } from "./symbols";

/**
 * Not the name of a store list, so the tab state can hold either this or a list's key.
 */
const ALL = "all";
/**
 * Limits the rows that are rendered, and with them the footer's count: 250 matches are shown as
 * "100 symbols".
 */
const MAX_RESULTS = 100;

/** By store list. */
const PICKER_TABS = [
  { value: "live_symbol_nse", label: "NSE FUT" },
  { value: "live_symbol_fo", label: "NSE OPT" },
  { value: "nse_cash", label: "NSE CASH" },
  { value: "live_symbol_mcx", label: "MCX FUT" },
  { value: "live_symbol_mcx_options", label: "MCX OPT" },
  { value: "live_symbol_index", label: "INDEX" },
  { value: "live_symbol_comex_future", label: "COMMODITY" },
  { value: "live_symbol_forex_future", label: "FOREX" },
  { value: "live_symbol_crypto_future", label: "CRYPTO" },
];

/**
 * Keeps the order of the given symbols and does not rank matches. A blank query matches
 * everything, because each text includes "", so it returns the first 100.
 */
function search(symbols: readonly Instrument[], query: string): Instrument[] {
  const wanted = query.trim().toLowerCase();
  const found: Instrument[] = [];
  for (const symbol of symbols) {
    // Each text is searched by itself, so a query cannot match across two of them. With the type
    // among them, "mcx" finds a whole segment.
    const texts = [symbol.name, text(symbol.record.description), symbol.type];
    if (texts.some((one) => one.toLowerCase().includes(wanted))) found.push(symbol);
    // Stops at the hundredth match. Under "All" the earlier lists can therefore use up the limit,
    // and a symbol of a later one appears only after a narrower search or in its own tab.
    if (found.length === MAX_RESULTS) break;
  }
  return found;
}

/**
 * `hasSymbols` refers to all lists together, so one empty tab is not reported as still loading.
 */
function emptyText(hasSymbols: boolean, query: string): string {
  if (!hasSymbols) return "Loading symbols… please try again in a moment.";
  // A blank query filters nothing out, so reaching the last text means that the chosen list itself
  // is empty.
  return query.trim() ? `No symbol matches "${query}"` : "No symbols in this exchange.";
}

interface SymbolPickerProps {
  isOpen: boolean;
  onClose: () => void;
  /** The picker closes after it. */
  onSelectSymbol: (symbol: Instrument) => void;
  /**
   * Compared with a symbol's id as text, so "5" also marks a symbol whose id is the number 5.
   */
  currentSymbolId?: string;
  /** Marks the current symbol. */
  currentText?: string;
}

/** A search over the account's symbol lists. The tab and the search text stay for the next opening. */
export function SymbolPicker({
  isOpen,
  onClose,
  onSelectSymbol,
  currentSymbolId,
  currentText = "On chart",
}: SymbolPickerProps) {
  const lists = useStore(symbolAll);
  const load = useSymbolLoad();
  // Receives the focus when the dialog opens, so that typing can start at once.
  const field = useRef<HTMLInputElement>(null);
  // Kept here rather than in the dialog's content, so it lasts as long as the parent keeps the
  // picker mounted and only switches `isOpen`.
  const [query, setQuery] = useState("");
  const [tab, setTab] = useState(ALL);
  // Joined in the order of the tabs, and again only when the lists change, not at each key press.
  // A list that is not in the store counts as empty.
  const all = useMemo(() => PICKER_TABS.flatMap(({ value }) => lists[value] ?? []), [lists]);
  const found = useMemo(
    () => search(tab === ALL ? all : (lists[tab] ?? []), query),
    [all, lists, tab, query],
  );
  // Lists without symbols get no tab; "All" stays even when there are none.
  const tabs = [{ value: ALL, label: "All" }, ...PICKER_TABS.filter(({ value }) => lists[value]?.length)];

  const select = (symbol: Instrument) => {
    onSelectSymbol(symbol);
    onClose();
  };
  return (
    <Dialog
      bare
      open={isOpen}
      onClose={onClose}
      initialFocus={field}
      className="h-[min(82dvh,44rem)] max-w-[520px]"
    >
      <header className="shrink-0 px-4 pt-4 pb-1">
        <Base.Title className="mb-3 font-semibold text-base">Change symbol</Base.Title>
        <SearchBox
          ref={field}
          value={query}
          onChange={setQuery}
          placeholder="Search NIFTY, GOLD, CRUDE…"
          onKeyDown={(event) => {
            const [first] = found;
            // Without the check for a blank query, Enter in an untouched box would pick whichever
            // symbol happens to be listed first.
            if (event.key !== "Enter" || !query.trim() || !first) return;
            // The rest of the key press would reach the button that has opened the picker.
            event.preventDefault();
            select(first);
          }}
        />
      </header>
      {/* A mouse cannot swipe the tabs, so they wrap where there is room. */}
      <Tabs
        label="Exchange"
        value={tab}
        onChange={setTab}
        items={tabs}
        className="flex-1 *:first:px-2 sm:*:first:flex-wrap **:[[role=tab]]:h-9 **:[[role=tab]]:px-2 **:[[role=tab]]:text-xs"
      >
        <ul className="h-full overflow-y-auto overscroll-contain py-1">
          {found.map((symbol) => (
            <li key={symbol.symbolId}>
              <SymbolRow
                symbol={symbol}
                mark={text(symbol.symbolId) === currentSymbolId && currentText}
                onSelect={() => select(symbol)}
              />
            </li>
          ))}
          {found.length === 0 && (
            <li className="wrap-break-word px-4 py-12 text-center text-muted text-sm">
              {all.length === 0 && load.failure ? (
                <LoadFailed message={load.problem} busy={load.isLoading} onRetry={load.reload} />
              ) : (
                emptyText(all.length > 0, query)
              )}
            </li>
          )}
        </ul>
      </Tabs>
      <footer className="flex shrink-0 justify-between border-line border-t px-4 py-2 text-muted text-xs">
        <span role="status">{counted(found.length, "symbol")}</span>
        <span className="max-md:hidden">Esc to close</span>
      </footer>
      <CloseButton />
    </Dialog>
  );
}

/**
 * An expiry that cannot be read as a date is shown by its first ten characters: "2026-02-05"
 * becomes "Expiry 05 Feb 2026", but "soon" stays "Expiry soon". Symbols without an expiry show
 * their description instead.
 */
const detailOf = (symbol: Instrument): string =>
  symbol.expiry
    ? `Expiry ${expiryText(symbol, "DD MMM YYYY") || symbol.expiry.slice(0, 10)}`
    : text(symbol.record.description);

function SymbolRow({
  symbol,
  mark,
  onSelect,
}: {
  /**
   * Read from the symbol's own record for the badge, price and detail line, so the row needs
   * nothing else from the store.
   */
  symbol: Instrument;
  /** False for any other symbol. */
  mark: string | false;
  onSelect: () => void;
}) {
  // Records name the price differently, so several fields are tried. The mark takes the price's
  // place, and a price that is not above zero leaves the space empty.
  const price = num(firstOf(symbol.record, "LTP", "ltp", "Close", "close"));
  const detail = detailOf(symbol);
  return (
    <button
      type="button"
      onClick={onSelect}
      className="flex min-h-12 w-full items-center gap-3 px-4 py-1.5 text-left -outline-offset-2 hover:bg-hover"
    >
      <span className="min-w-0 flex-1">
        <span className="flex flex-wrap items-center gap-x-2">
          <span className={cx("font-semibold text-sm", mark && "text-brand")}>
            {symbol.name || "UNKNOWN"}
          </span>{" "}
          <span className="rounded bg-well px-1.5 py-0.5 font-medium text-3xs text-muted">
            {symbol.type.toUpperCase() || "NSE"}
          </span>
        </span>{" "}
        {detail && <span className="block truncate text-muted text-xs">{detail}</span>}
      </span>{" "}
      <span className={cx("shrink-0 text-xs tabular-nums", mark ? "font-semibold text-brand" : "text-muted")}>
        {mark || (price > 0 && grouped(price, 0, 2))}
      </span>
    </button>
  );
}
