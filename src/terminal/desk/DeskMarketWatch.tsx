/*
 * Lists the market's symbols with live prices, filtered by a search text, and lets a row drive the
 * rest of the desk. A click or Enter selects the symbol, a double click opens a new order, and a
 * right click opens its specification. The list comes from the terminal state and the search text
 * from `panes`, while the open specification is kept here. Each row's prices are drawn by a
 * component that reads the quote of its own instrument.
 */
import { Search, X } from "lucide-react";
import { useMemo, useState } from "react";
import { priceText } from "@/chart";
import { fixed } from "@/core/format/numbers";
import { dayPercent } from "@/core/live/day-change";
import { cx } from "@/core/ui/cx";
import { contains, instrumentKey, type Listing, quoteDigits } from "../model/instruments";
import { moveClass } from "../parts";
import { useLiveQuote } from "../state/live";
import { useTerminal } from "../state/terminal";
import { ContractSpecDialog } from "./dialogs";
import { MessageRow, TABLE, TABLE_HEAD, TableRows } from "./TableRows";
import type { Panes } from "./usePanes";
import type { SidePanelState } from "./useSidePanel";
import { Clock } from "./widgets";

/**
 * The quote hook is called here, one instrument to a component, because hooks can't be called in
 * the loop that draws the rows. The four cells must match the four headings of the table.
 */
function QuoteCells({ instrument }: { instrument: Listing }) {
  const quote = useLiveQuote(instrument.id);
  const digits = quoteDigits(instrument, quote);
  // May be undefined, in which case the last cell shows a muted dash instead of a made-up 0%.
  const percent = dayPercent(quote);
  // The direction of the last bid wins; when it is 0, the change over the day decides. With
  // `bidDir` 0 and a change of -0.4 the arrow points down. If both are 0 or the change is unknown,
  // `move` is 0 and the arrow points up, because only values below zero turn it. The ask falls
  // back to this same value when it has no direction of its own.
  const move = quote.bidDir || (percent ?? 0);
  return (
    <>
      <td className="truncate text-left">
        <span className={cx("mr-1 text-4xs", moveClass(move))}>{move < 0 ? "▼" : "▲"}</span>
        {instrument.name}
      </td>
      <td className={moveClass(move)}>{priceText(quote.Bid, digits)}</td>
      <td className={moveClass(quote.askDir || move)}>{priceText(quote.Ask, digits)}</td>
      <td className={percent === undefined ? "text-muted" : moveClass(percent)}>
        {percent === undefined ? "–" : `${fixed(percent)}%`}
      </td>
    </>
  );
}

export function DeskMarketWatch({ panes, sidePanel }: { panes: Panes; sidePanel: SidePanelState }) {
  const { market, selected, emptyText } = useTerminal();
  // The search text belongs to `panes`, which the desk layout holds, so it does not depend on this
  // component staying mounted. Hiding the pane unmounts it.
  const { search, setSearch } = panes;
  // The instrument whose specification is open; undefined means that no dialog is shown.
  const [specified, specify] = useState<Listing>();
  // A symbol stays when either its name or its description contains the search text. The list is
  // filtered again only when the market or the text changes, not on other redraws.
  const shown = useMemo(
    () => market.filter(({ name, description }) => contains(name, search) || contains(description, search)),
    [market, search],
  );
  // An empty list has two causes with different messages: symbols exist but the search hides them
  // all, or the market itself has none, where `emptyText` chooses the words. A double click also
  // fires two clicks first, so `select` runs twice before `newOrder` and has to bear being
  // repeated for the same instrument.
  return (
    <section aria-label="Market Watch" className="flex w-[320px] shrink-0 flex-col border-line border-l">
      <div className="flex h-9 shrink-0 items-center gap-2 border-line border-b px-2.5 text-muted focus-within:border-brand">
        <Search className="size-3.5 shrink-0" />
        <input
          type="search"
          aria-label="Search symbol"
          placeholder="Search symbol"
          value={search}
          onChange={({ target }) => setSearch(target.value)}
          className="h-full w-full text-ink outline-none"
        />
        {search && (
          <button type="button" aria-label="Clear search" onClick={() => setSearch("")}>
            <X className="size-3.5" />
          </button>
        )}
      </div>
      <div className="min-h-0 flex-1 overflow-y-auto">
        <table
          className={cx(
            TABLE,
            "table-fixed select-none text-right text-2xs [&_:is(td,th)]:pr-1.5 [&_:is(td,th):first-child]:pl-2",
          )}
        >
          <thead className={TABLE_HEAD}>
            <tr>
              <th className="text-left">Symbol</th>
              <th className="w-16">Bid</th>
              <th className="w-16">Ask</th>
              <th className="w-14">Chg %</th>
            </tr>
          </thead>
          <TableRows items={shown} itemKey={instrumentKey}>
            {(instrument, marks) => (
              <tr
                {...marks}
                tabIndex={0}
                title="Double-click: New Order · Right-click: Specification"
                onClick={() => sidePanel.select(instrument)}
                onKeyDown={({ key }) => key === "Enter" && sidePanel.select(instrument)}
                onDoubleClick={() => sidePanel.newOrder(instrument)}
                onContextMenu={(event) => {
                  // Keeps the browser's own context menu from covering the dialog.
                  event.preventDefault();
                  specify(instrument);
                }}
                className={cx(
                  "cursor-pointer -outline-offset-2",
                  instrument.id === selected?.id ? "bg-(--selection)" : "hover:bg-hover",
                )}
              >
                <QuoteCells instrument={instrument} />
              </tr>
            )}
          </TableRows>
          {shown.length === 0 && (
            <MessageRow columns={4}>
              {market.length > 0 ? "No match" : emptyText("market", "No symbols")}
            </MessageRow>
          )}
        </table>
      </div>
      <footer className="flex h-6 shrink-0 items-center justify-between border-line border-t px-2.5 text-2xs text-muted">
        <span>
          {shown.length} / {market.length} symbols
        </span>
        <Clock pattern="HH:mm:ss" />
      </footer>
      {specified && <ContractSpecDialog instrument={specified} onClose={() => specify(undefined)} />}
    </section>
  );
}
