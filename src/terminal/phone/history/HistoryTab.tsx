/*
 * Shows the past trades and orders of the chosen period in three views: closed positions, orders
 * and deals. useHistoryLists filters and sorts the rows of the terminal state, the list helper
 * draws them with swipe actions, and Totals sums up the same filtered rows below. A tap expands an
 * order or a deal in place, but opens a sheet for a closed position. The symbol filter belongs to
 * the caller; view, sort and expanded row are local and start afresh when the tab is mounted
 * again.
 */
import { ArrowUpDown, CalendarClock } from "lucide-react";
import { type ReactNode, useMemo, useState } from "react";
import type { RowKey } from "@/core/table/columns";
import { VirtualList } from "@/core/table/VirtualList";
import { SegmentedControl } from "@/core/ui/controls/SegmentedControl";
import { type Deal, idOf, isOpening, type PendingOrder, type Trade } from "@/portfolio";
import { bySymbol, byTime, type DealSort, tradeTotals } from "../../model/deals";
import { instrumentOf } from "../../model/instruments";
import { moneyText, Profit } from "../../parts";
import { useTerminal } from "../../state/terminal";
import { DEAL_ROW_HEIGHT } from "../deal-parts";
import { type Navigation, symbolActions } from "../navigation";
import { HeaderIconButton, SCROLLER, TerminalHeader } from "../ui/bars";
import { TerminalActionSheet, ticked } from "../ui/overlays";
import { EmptyText, InfoRow } from "../ui/rows";
import { SwipeRow } from "../ui/SwipeRow";
import { HistoryPeriodPage, type SymbolFilter } from "./HistoryPeriodPage";
import { ClosedPositionCard, ClosedPositionLine, PastOrderLine, TradeLine } from "./lines";
import { rangeLabel } from "./periods";

const VIEWS = [
  { value: "positions", label: "Positions" },
  { value: "orders", label: "Orders" },
  { value: "deals", label: "Deals" },
] as const;
type View = (typeof VIEWS)[number]["value"];

/**
 * pnl is optional so that the same comparators accept trades and orders.
 */
type Row = Deal & { pnl?: number };

/**
 * The keys also give the items of the sort sheet, in this order. Profit puts the largest first and
 * takes a missing pnl as 0, so 5, none and -3 stay in that order.
 */
const SORTS: Record<DealSort, { label: string; compare: (a: Row, b: Row) => number }> = {
  time: { label: "Open time", compare: byTime },
  symbol: { label: "Symbol", compare: bySymbol },
  profit: { label: "Profit", compare: (a, b) => (b.pnl ?? 0) - (a.pnl ?? 0) },
};

function useHistoryLists(symbol: string, sort: DealSort) {
  const { history, orders } = useTerminal();
  return useMemo(() => {
    // An empty symbol lets every row through. filter returns a new array, so the sort, which works
    // in place, leaves the terminal state's rows as they were.
    const arrange = <T extends Row>(rows: readonly T[]) =>
      rows.filter((row) => !symbol || row.symbol === symbol).sort(SORTS[sort].compare);
    const deals = arrange(history);
    // Positions are the deals without the opening ones. They are taken from the sorted list and
    // keep its order, so they need no sort of their own.
    return { deals, positions: deals.filter((trade) => !isOpening(trade)), orders: arrange(orders) };
  }, [history, orders, symbol, sort]);
}

const FILLED = 1;
const CANCELLED = 2;

function Totals({ view, lists }: { view: View; lists: ReturnType<typeof useHistoryLists> }) {
  const { isStaff, funds } = useTerminal();
  const { deals, positions, orders } = lists;
  // Orders with another status count in Total alone: statuses 1, 1, 2 and one other give Total 4,
  // Filled 2 and Canceled 1.
  const countOf = (wanted: number) => orders.filter(({ status }) => status === wanted).length;
  // The sums follow the view: deals include the opening rows, positions leave them out. The orders
  // view shows neither sum.
  const { net, commission } = tradeTotals(view === "deals" ? deals : positions);
  const profit = <Profit amount={net} />;
  // The rows of all three views are built, and the current view picks its own. Spreading false
  // adds nothing, so staff get no Balance row.
  const totals: Record<View, Record<string, ReactNode>> = {
    orders: { Total: orders.length, Filled: countOf(FILLED), Canceled: countOf(CANCELLED) },
    positions: { Profit: profit, "Closed positions": positions.length },
    deals: {
      Profit: profit,
      Swap: "0.00",
      Commission: moneyText(commission),
      ...(!isStaff && { Balance: moneyText(funds?.deposit) }),
    },
  };
  return (
    <footer className="shrink-0 border-line border-t bg-(--head) px-3.5 py-1.5">
      {Object.entries(totals[view]).map(([label, value]) => (
        <InfoRow key={label} label={label} small>
          {value}
        </InfoRow>
      ))}
    </footer>
  );
}

export function HistoryTab({ open, ...filter }: SymbolFilter & { open: Navigation }) {
  const { market, range, loads, loaded, emptyText } = useTerminal();
  const [view, setView] = useState<View>("deals");
  const [sort, setSort] = useState<DealSort>("time");
  const [expanded, setExpanded] = useState<RowKey>();
  // One state for three overlays, so that two can not be open together. The strings name the sort
  // sheet and the period page; an object is the trade whose card is shown.
  const [overlay, setOverlay] = useState<"sort" | "period" | Trade>();
  const lists = useHistoryLists(filter.symbol, sort);
  // Positions and deals both come from the history, so they share its load state and its empty
  // text.
  const source = view === "orders" ? "orders" : "history";
  const closeOverlay = () => setOverlay(undefined);
  // A tap on the expanded row closes it. As one id is held, expanding another row closes the
  // former.
  const toggle = ({ id }: Trade | PendingOrder) => setExpanded(id === expanded ? undefined : id);
  // The orders view compares its ids with the same state as the deals view, so an id left over
  // from one could expand an unrelated row in the other.
  const showView = (next: View) => {
    setView(next);
    setExpanded(undefined);
  };

  // Uses the load state of the current view's source, so call it for that view alone. The
  // positions view passes setOverlay itself as onTap, which puts the tapped trade into the overlay
  // state.
  const list = <T extends Deal>(rows: readonly T[], onTap: (row: T) => void, line: (row: T) => ReactNode) => (
    <VirtualList items={rows} itemKey={idOf} height={DEAL_ROW_HEIGHT} load={loads[source]}>
      {(row) => (
        <SwipeRow actions={symbolActions(open, instrumentOf(row, market))} onTap={() => onTap(row)}>
          {line(row)}
        </SwipeRow>
      )}
    </VirtualList>
  );

  // The scroller is keyed by the view, so a change of view mounts a new one that starts at the
  // top. Totals wait until their source has loaded, which keeps zeros from showing as results
  // before then.
  return (
    <>
      <TerminalHeader
        left={<HeaderIconButton label="Sort" icon={ArrowUpDown} onClick={() => setOverlay("sort")} />}
        title={
          <div className="flex [&_label]:h-8 [&_label]:px-2.5 [&_label]:text-dense">
            <SegmentedControl label="History view" options={VIEWS} value={view} onChange={showView} />
          </div>
        }
        right={<HeaderIconButton label="Period" icon={CalendarClock} onClick={() => setOverlay("period")} />}
      />
      <p className="flex justify-between gap-3 border-line border-b bg-page px-3.5 py-1.5 text-muted text-xs">
        <span className="shrink-0">{rangeLabel(range)}</span>
        <span className="truncate">{filter.symbol || "All symbols"}</span>
      </p>
      <div key={view} className={SCROLLER}>
        {view === "positions" &&
          list(lists.positions, setOverlay, (trade) => <ClosedPositionLine trade={trade} />)}
        {view === "orders" &&
          list(lists.orders, toggle, (order) => (
            <PastOrderLine order={order} isExpanded={order.id === expanded} />
          ))}
        {view === "deals" &&
          list(lists.deals, toggle, (trade) => (
            <TradeLine trade={trade} isExpanded={trade.id === expanded} />
          ))}
        {lists[view].length === 0 && <EmptyText>{emptyText(source, "No history for this period")}</EmptyText>}
      </div>
      {loaded[source] && <Totals view={view} lists={lists} />}
      {overlay === "sort" && (
        <TerminalActionSheet
          title="Sort"
          onClose={closeOverlay}
          items={(Object.keys(SORTS) as DealSort[]).map((key) => ({
            label: ticked(key === sort, SORTS[key].label),
            run: () => setSort(key),
          }))}
        />
      )}
      {overlay === "period" && (
        <HistoryPeriodPage {...filter} onReport={open.report} onClose={closeOverlay} />
      )}
      {typeof overlay === "object" && (
        <TerminalActionSheet
          card={<ClosedPositionCard trade={overlay} />}
          onClose={closeOverlay}
          items={[
            { label: "Chart", run: () => open.chart(instrumentOf(overlay, market)) },
            { label: "Trade", run: () => open.trade(instrumentOf(overlay, market)) },
          ]}
        />
      )}
    </>
  );
}
