/*
 * Draws the watchlist panel: a search box, the column headings and sortable rows with a live bid
 * and ask. The rows, their load state and the actions on them come from the caller; only the query
 * is kept here, and it both filters the rows and feeds the symbol finder. A tap on a row goes
 * through `open`, which picks the order panel or the chart by the session's role and view-only
 * flag.
 */
import { X } from "lucide-react";
import { useState } from "react";
import { useMatch } from "react-router";
import { openOrderPanel } from "@/core/entry-points";
import { text } from "@/core/read";
import { UserRole } from "@/core/roles";
import { getSession, useSession } from "@/core/session/session";
import { termText } from "@/core/symbols/names";
import { nameParts } from "@/core/symbols/SymbolName";
import { setChartSymbol } from "@/core/symbols/symbols";
import { DragHandle } from "@/core/table/reorder";
import { SortableList } from "@/core/table/SortableList";
import { cx } from "@/core/ui/cx";
import { SkeletonRows } from "@/core/ui/states/Skeleton";
import { type WatchlistItem, type WatchlistRows, watchlistKey } from "@/market";
import type { OpenTab } from "../tabs";
import { SidePrice } from "./SidePrice";
import { SideWatchSearch } from "./SideWatchSearch";

/** The panel's width is fixed: with large text or a long price the name gives way, never the price. */
const COLUMNS = "grid grid-cols-[minmax(0,1fr)_minmax(4.25rem,auto)_minmax(4.25rem,auto)] items-center gap-1";

/** The watchlist with live prices; a tap opens the order panel, or the chart for viewers who don't trade. */
export function SideWatchlist({ rows, load, remove, move, openTab }: WatchlistRows & { openTab: OpenTab }) {
  const [query, setQuery] = useState("");
  const viewOnly = useSession((session) => session.viewOnly);
  const isChartOpen = useMatch("/Chart") !== null;
  const wanted = query.trim().toLowerCase();
  // An empty query matches even an empty name, so the second condition is what drops rows without
  // one.
  const shown = rows.filter((row) => nameOf(row).toLowerCase().includes(wanted) && nameOf(row));
  // A filtered list shows only part of the order, so nothing can be moved while text is typed. A
  // single row without an id also hides the handles of all rows.
  const isMovable = !query.trim() && rows.every(({ id }) => id !== undefined);

  const open = (row: WatchlistItem) => {
    // Read at the tap, so that a session changed since the last render counts. This `viewOnly`
    // hides the outer one, which serves the remove buttons.
    const { role, viewOnly } = getSession();
    const isTrader = role === UserRole.client && !viewOnly;
    // An open chart follows the tap, also behind the order panel.
    if (isChartOpen || !isTrader) setChartSymbol(row);
    // For those who don't trade, the chart symbol is already set above, so the chart opens on the
    // tapped row.
    if (isTrader) openOrderPanel(row, "buy");
    else openTab("Chart");
  };

  // The skeleton shows for the first load only. The load's problem is shown only when there are no
  // rows at all; rows that are merely filtered out give the plain message.
  return (
    <>
      <div className="shrink-0 p-2">
        <SideWatchSearch query={query} onQuery={setQuery} />
      </div>
      <div
        className={cx(
          COLUMNS,
          "h-7 shrink-0 border-line border-y pr-2 pl-[32px] font-medium text-2xs text-muted",
        )}
      >
        <span>Symbol</span>
        <span className="text-right">Bid</span>
        <span className="text-right">Ask</span>
      </div>
      <div className="min-h-0 flex-1 overflow-y-auto overscroll-contain">
        {load.isFirst ? (
          <SkeletonRows rows={15} />
        ) : shown.length ? (
          <SortableList
            items={shown}
            itemKey={watchlistKey}
            height={44}
            load={load}
            onMove={move}
            dragsAtOnce
          >
            {(row) => (
              <Row
                row={row}
                isMovable={isMovable}
                onOpen={() => open(row)}
                onRemove={viewOnly || row.id === undefined ? undefined : () => remove(row)}
              />
            )}
          </SortableList>
        ) : (
          <p className="px-4 py-8 text-center text-muted text-sm">
            {(rows.length === 0 && load.problem) || "No Matching Symbols Found"}
          </p>
        )}
      </div>
    </>
  );
}

/** A row without a display name is not listed. */
const nameOf = ({ record }: WatchlistItem): string => text(record.symbol_display);

interface RowProps {
  row: WatchlistItem;
  isMovable: boolean;
  onOpen: () => void;
  /**
   * Left out for a view-only login or a row without an id; the remove button is then not drawn.
   */
  onRemove?: () => void;
}

/**
 * `SortableList` is told a height of 44, which is this row's `h-11` at the usual root size, so
 * change both together. A handle that can't be used is made invisible, not removed, which keeps
 * the names in place.
 */
function Row({ row, isMovable, onOpen, onRemove }: RowProps) {
  const name = nameOf(row);
  const [start, strike] = nameParts(name);
  // The handle's cell is 32px wide. Its negative margin pulls the button 4px back and the button's
  // padding adds 4px again, so names start at 32px, below the heading's own 32px padding. The
  // remove button stands beside the main button, so a click on it does not open the row. Its
  // offset of 9.25rem is 0.5 of padding, two price columns of 4.25 and a gap of 0.25: it covers
  // the end of the name, not the prices.
  return (
    <div className="group relative flex h-11 items-center border-line border-b bg-surface hover:bg-hover">
      <span
        className={cx("-mr-1 flex w-[32px] shrink-0 justify-center *:shrink-0", !isMovable && "invisible")}
      >
        <DragHandle label={`Move ${name}`} />
      </span>
      <button
        type="button"
        onClick={onOpen}
        className={cx(COLUMNS, "h-full min-w-0 flex-1 pr-2 pl-1 text-left -outline-offset-2")}
      >
        <span className="min-w-0">
          <span title={name} className="block truncate font-semibold text-ink text-xs">
            {start}
          </span>
          {/* An option's strike goes on the second line: it identifies the contract and does not fit beside the name. */}
          <span className="block truncate text-2xs text-muted leading-3.5">
            {strike && <b className="font-semibold text-ink">{strike} </b>}
            {termText(row, "DD MMM", "Spot Price")}
          </span>
        </span>
        <SidePrice symbolId={row.symbolId} price="Bid" digits={row.digits} />
        <SidePrice symbolId={row.symbolId} price="Ask" digits={row.digits} />
      </button>
      {onRemove && (
        <button
          type="button"
          aria-label={`Remove ${name}`}
          title="Remove"
          onClick={onRemove}
          className="absolute right-[9.25rem] hidden size-7 place-items-center rounded-md border border-line bg-card text-sell shadow-sm focus-visible:grid group-focus-within:grid group-hover:grid"
        >
          <X className="size-3.5" />
        </button>
      )}
    </div>
  );
}
