/*
 * Shows the toolbox below the chart, with one of three tabs: open positions and pending orders,
 * past trades, or a journal of deals. The rows come from the terminal state, and the tab and its
 * visibility from `panes`. Both tables are built from column descriptions: these are filtered for
 * the user first, and the resulting list then sets the headings, the cells and the spans of the
 * summary rows. Double clicks in the trade table act on the side panel, to select a symbol or
 * modify an order.
 */
import { ArrowLeftRight, History, PanelBottomClose, ScrollText } from "lucide-react";
import type { ReactNode } from "react";
import { ToolButton } from "@/chart";
import { formatMoney } from "@/core/format/numbers";
import { lastDays } from "@/core/format/periods";
import { cx } from "@/core/ui/cx";
import { idOf } from "@/portfolio";
import { dealText, timeText, tradeTotals } from "../model/deals";
import { instrumentOf } from "../model/instruments";
import { moneyText, Profit, TextScroller } from "../parts";
import { useAccount } from "../state/live";
import { useTerminal } from "../state/terminal";
import { type Heading, HISTORY_COLUMNS, POSITION_AND_ORDER_COLUMNS, PROFIT_CELL } from "./columns";
import { MessageRow, TABLE, TABLE_HEAD, TableRows } from "./TableRows";
import type { Panes, ToolboxTab } from "./usePanes";
import type { SidePanelState } from "./useSidePanel";

/**
 * `key` marks the button of the current range, and `days` is what `lastDays` turns into its dates.
 */
const RANGES = [
  { key: "today", label: "Today", days: 0 },
  { key: "week", label: "Last week", days: 7 },
  { key: "month", label: "Last month", days: 30 },
  { key: "3m", label: "Last 3 months", days: 90 },
];
/**
 * Limits how many rows the journal draws, however long the history is.
 */
const JOURNAL_LINES = 100;
const ROW = "bg-surface hover:bg-(--head)";
/**
 * Keeps a summary in view at the bottom while the rows scroll. The colour is set on the row
 * directly inside, from which cells with `bg-inherit` take theirs; without a solid background the
 * rows beneath would show through.
 */
const BAND = "sticky bottom-0 z-1 font-semibold *:bg-(--band)";

/**
 * Columns marked `staffOnly` are left out for everyone else. Headings, cells and spans must use
 * this one result, or the rows would differ in width.
 */
function useColumns<Column extends Heading>(columns: readonly Column[]): Column[] {
  const { isStaff } = useTerminal();
  return columns.filter(({ staffOnly }) => isStaff || !staffOnly);
}

/**
 * The caller says which part of a column to draw, because the same columns serve positions through
 * `position` and orders through `order`.
 */
const cells = <Column extends Heading>(columns: Column[], content: (column: Column) => ReactNode) =>
  columns.map((column) => (
    <td key={column.key} className={column.className}>
      {content(column)}
    </td>
  ));

/**
 * A column without a title still gets a heading for screen readers, "Action".
 */
const Table = ({ label, columns, children }: { label: string; columns: Heading[]; children: ReactNode }) => (
  <table aria-label={label} className={cx(TABLE, "[&_:is(td,th)]:px-1")}>
    <thead className={TABLE_HEAD}>
      <tr className="bg-inherit">
        {columns.map(({ key, title, className }) => (
          <th key={key} className={className}>
            {title || <span className="sr-only">Action</span>}
          </th>
        ))}
      </tr>
    </thead>
    {children}
  </table>
);

/** The figures of a summary row. They wrap to the visible width, so a narrow toolbox hides none of them. */
const Figures = ({ columns, children }: { columns: number; children: ReactNode }) => (
  <td colSpan={columns}>
    <div className="sticky left-1 flex w-fit max-w-[calc(100cqw-8.5rem)] flex-wrap gap-x-3 py-0.5">
      {children}
    </div>
  </td>
);

/**
 * The figures span all but the last three columns, which are filled by the profit, the currency
 * and an empty cell. With 12 columns that is 9 + 1 + 1 + 1. Adding or removing a cell here means
 * changing the 3 as well. The level is shown only when the margin is above zero; a dash stands in
 * its place otherwise, and also while the account is unknown.
 */
function BalanceRow({ columns }: { columns: number }) {
  const account = useAccount();
  // Gives every figure the same dash when its amount is missing, as all are until there is an
  // account.
  const money = (amount?: number) => moneyText(amount, "–");
  return (
    <tbody className={BAND}>
      <tr>
        <Figures columns={columns - 3}>
          <span>Balance: {money(account?.balance)} INR</span>
          <span>Equity: {money(account?.equity)}</span>
          <span>Margin: {money(account?.margin)}</span>
          <span>Free: {money(account?.free)}</span>
          <span>Level: {account && account.margin > 0 ? `${formatMoney(account.level)}%` : "–"}</span>
        </Figures>
        <td className={`${PROFIT_CELL} right-7`}>
          <Profit amount={account?.floating} missing="–" />
        </td>
        <td>INR</td>
        <td className="sticky right-0 bg-inherit" />
      </tr>
    </tbody>
  );
}

/**
 * Positions, the account summary and pending orders share one table, so that their columns line
 * up. Each kind has its own load. The orders' `place` starts after the positions: with 3 positions
 * it is 3.
 */
function TradeTable({ sidePanel }: { sidePanel: SidePanelState }) {
  const { positions, openOrders, market, loads, loaded, emptyText } = useTerminal();
  const columns = useColumns(POSITION_AND_ORDER_COLUMNS);
  // The message row depends on the load and not on the count, so once positions are loaded an
  // empty list shows just the summary.
  return (
    <Table label="Trade" columns={columns}>
      <TableRows items={positions} itemKey={idOf} load={loads.positions}>
        {(position, marks) => (
          <tr
            {...marks}
            className={ROW}
            onDoubleClick={() => sidePanel.select(instrumentOf(position, market))}
          >
            {cells(columns, (column) => column.position(position))}
          </tr>
        )}
      </TableRows>
      {!loaded.positions && <MessageRow columns={columns.length}>{emptyText("positions", "")}</MessageRow>}
      <BalanceRow columns={columns.length} />
      <TableRows items={openOrders} itemKey={idOf} load={loads.orders} place={positions.length}>
        {(order, marks) => (
          <tr
            {...marks}
            className={ROW}
            title="Double-click to modify"
            onDoubleClick={() => sidePanel.modify(order)}
          >
            {cells(columns, (column) => column.order(order))}
          </tr>
        )}
      </TableRows>
    </Table>
  );
}

/**
 * Picking a range stores its key together with the dates. They are worked out after the press and
 * not while drawing, so a page left open does not reuse old dates.
 */
function HistoryTable() {
  const { history, loads, loaded, range, setRange, emptyText } = useTerminal();
  const columns = useColumns(HISTORY_COLUMNS);
  // Undefined until the history is loaded, which makes the totals and the number of deals show
  // dashes. A loaded but empty history counts as 0 deals.
  const totals = loaded.history ? tradeTotals(history) : undefined;
  // The figures span all columns but the last, which holds the net profit, so the profit column
  // has to come last in this table.
  return (
    <Table label="History" columns={columns}>
      <TableRows items={history} itemKey={idOf} load={loads.history}>
        {(trade, marks) => (
          <tr {...marks} className={ROW}>
            {cells(columns, (column) => column.cell(trade))}
          </tr>
        )}
      </TableRows>
      {history.length === 0 && (
        <MessageRow columns={columns.length}>{emptyText("history", "No trades in this period")}</MessageRow>
      )}
      <tfoot className={BAND}>
        <tr>
          <Figures columns={columns.length - 1}>
            <span>Profit: {moneyText(totals?.gross, "–")}</span>
            <span>Commission: {moneyText(totals?.commission, "–")}</span>
            <span className="pr-3">Deals: {totals ? history.length : "–"}</span>
            <span className="flex gap-3">
              {RANGES.map(({ key, label, days }) => (
                <button
                  key={key}
                  type="button"
                  aria-pressed={key === range.key}
                  onClick={() => setRange(() => ({ key, ...lastDays(days) }))}
                  className="font-normal text-muted hover:underline aria-pressed:font-bold aria-pressed:text-brand"
                >
                  {label}
                </button>
              ))}
            </span>
          </Figures>
          <td className={`${PROFIT_CELL} right-0`}>
            <Profit amount={totals?.net} missing="–" />
          </td>
        </tr>
      </tfoot>
    </Table>
  );
}

/**
 * Reads the same history as the History tab, so the range chosen there also decides which deals
 * are listed here.
 */
function Journal() {
  const { history, emptyText } = useTerminal();
  if (history.length === 0)
    return <p className="p-6 text-center text-muted">{emptyText("history", "No records")}</p>;
  // Takes the first 100 trades in the order of `history`: of 250 trades the last 150 are not
  // drawn.
  return (
    <ul aria-label="Journal" className="select-text whitespace-nowrap px-2 py-1 tabular-nums leading-5">
      {history.slice(0, JOURNAL_LINES).map((trade) => (
        <li key={trade.id} className="flex gap-4">
          <span className="text-muted">{timeText(trade)}</span>
          <span>Trades</span>
          deal #{trade.id} {dealText(trade)} {trade.symbol} at {trade.rate} done
        </li>
      ))}
    </ul>
  );
}

/**
 * The positions are read here only for the tab's title, which becomes "Trade (3)" with three of
 * them and plain "Trade" with none.
 */
export function DeskToolbox({ panes, sidePanel }: { panes: Panes; sidePanel: SidePanelState }) {
  const { positions } = useTerminal();
  const { tab, setTab } = panes;
  // `own` is the tab a button stands for. Comparing it with the current tab sets both the look and
  // `aria-selected`, so the two can't disagree.
  const tabButton = (own: ToolboxTab, title: string, icon: ReactNode) => (
    <ToolButton
      role="tab"
      title={title}
      isOn={tab === own}
      aria-selected={tab === own}
      onClick={() => setTab(own)}
    >
      {icon}
    </ToolButton>
  );
  // The key replaces the scroller when the tab changes, so a new tab does not inherit the scroll
  // position of the last. Only the chosen tab's content is mounted. Selecting text is turned off
  // in the trade tab, where rows react to double clicks that would otherwise mark words.
  return (
    <section aria-label="Toolbox" className="flex h-[220px] shrink-0 border-line border-t">
      <div className="flex flex-col justify-between border-line border-r bg-(--head) p-0.5">
        <div role="tablist" aria-orientation="vertical" className="grid gap-0.5">
          {tabButton(
            "trade",
            positions.length > 0 ? `Trade (${positions.length})` : "Trade",
            <ArrowLeftRight />,
          )}
          {tabButton("history", "History", <History />)}
          {tabButton("journal", "Journal", <ScrollText />)}
        </div>
        <ToolButton title="Hide Toolbox" onClick={panes.toggleToolbox}>
          <PanelBottomClose />
        </ToolButton>
      </div>
      <TextScroller
        key={tab}
        role="tabpanel"
        className={cx("@container min-w-0 flex-1 overflow-auto text-2xs", tab === "trade" && "select-none")}
      >
        {tab === "trade" && <TradeTable sidePanel={sidePanel} />}
        {tab === "history" && <HistoryTable />}
        {tab === "journal" && <Journal />}
      </TextScroller>
    </section>
  );
}
