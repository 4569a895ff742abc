/*
 * Shows the short trades of a period with their totals, filters and exports. Data passes through a
 * fixed chain: the loaded trades are limited by time and sorted, then narrowed by level and
 * search, and the rows that remain feed the numbering, the totals and both exports. The period
 * belongs to the load, whereas the time limit and the sort order are local state and work on
 * trades already loaded. Each step is memoized on the result of the one before, so a change redoes
 * only the steps after it.
 */
import { useMemo, useState } from "react";
import { hasLevelChoice } from "@/core/accounts/filter/model";
import { LEVELS, levelsBelow } from "@/core/accounts/levels";
import { type AmountFormat, formatAmount } from "@/core/format/numbers";
import { weekFromMonday } from "@/core/format/periods";
import { usePeriodLoad } from "@/core/period/usePeriodLoad";
import { text } from "@/core/read";
import { SegmentedControl } from "@/core/ui/controls/SegmentedControl";
import type { Figure } from "@/core/ui/display/figures";
import { type Option, Select } from "@/core/ui/fields/Select";
import { Loading } from "@/core/ui/states/Loading";
import { toneOf } from "@/core/ui/tones";
import { ListExports } from "../frame/ListExports";
import { PeriodBar } from "../frame/PeriodBar";
import { StaffDesk } from "../frame/StaffDesk";
import type { DeskTexts } from "../frame/types";
import { useLevelChoice } from "../frame/useLevelChoice";
import { useStaffList, withoutFormer } from "../frame/useStaffList";
import { useViewer } from "../frame/viewer";
import { shortTradesPdf, shortTradesWorkbook } from "./documents";
import { numberColumn, SHORT_TRADE_COLUMNS, ShortTradeCard, searchShortTrade } from "./rows";
import {
  arrange,
  type MaxTime,
  type Order,
  readShortTrades,
  type ShortTradeTotals,
  shortTradeTotals,
} from "./short-trades";

const TEXTS: DeskTexts = {
  title: () => "SHORT TRADES",
  badge: "⚡ Trades: ",
  label: "Short trades",
  loading: <Loading text="Loading short trades..." />,
  empty: "No short trades found matching your filters",
};

const FAILED = "Failed to load short trades.";

const ALL_LEVELS = LEVELS.map(({ key }) => key);

const MAX_TIMES: readonly Option<MaxTime>[] = [
  { value: "all", label: "All" },
  { value: "1", label: "≤ 1 min" },
  { value: "2", label: "≤ 2 min" },
  { value: "3", label: "≤ 3 min" },
  { value: "5", label: "≤ 5 min" },
];

const ORDERS: readonly Option<Order>[] = [
  { value: "duration", label: "Sort by Duration" },
  { value: "symbol", label: "Sort by Symbol" },
  { value: "pnl", label: "Sort by P&L" },
];

const AMOUNT: AmountFormat = { decimals: 0, maxDecimals: 3 };

/**
 * Colours follow the sign for the booked amount and the profit and loss, but brokerage has the
 * sell tone whatever its value.
 */
const figuresOf = ({ booked, brokerage, count, pnl, qty, averageMinutes }: ShortTradeTotals): Figure[] => [
  { label: "Booked", value: formatAmount(booked, AMOUNT), tone: toneOf(booked) },
  { label: "Brokerage", value: formatAmount(brokerage, AMOUNT), tone: "sell" },
  { label: "Total Trades", value: count },
  { label: "Total P&L", value: formatAmount(pnl, { ...AMOUNT, sign: "plusFromZero" }), tone: toneOf(pnl) },
  { label: "Total Qty", value: text(qty) },
  { label: "Avg Duration", value: `${averageMinutes} min` },
];

/** The deals below the viewer that were held only briefly. It has no separate phone layout. */
export default function ShortTradesScreen() {
  const { accountId, role } = useViewer();
  // A refusal and a network failure show the same message here, unlike on the positions list.
  const last = usePeriodLoad("load_sort_trade", accountId, {
    read: readShortTrades,
    initial: weekFromMonday,
    dateFields: ["startDate", "endDate"],
    texts: { refused: FAILED, network: FAILED },
    reloadOnNotices: false,
  });
  // Two views of one load are kept: this one drives the list, the figures and the period bar,
  // while the data of "last" goes to the filter menus as their rows.
  const load = withoutFormer(last);
  const [maxTime, setMaxTime] = useState<MaxTime>("all");
  const [order, setOrder] = useState<Order>("duration");
  // Without the memo, "?? []" would create a new array on every render while there is no data, and
  // the steps below would run again each time.
  const trades = useMemo(() => load.data ?? [], [load.data]);
  // Neither the time limit nor the order is part of the request, so changing them rearranges the
  // loaded trades without fetching again.
  const arranged = useMemo(() => arrange(trades, maxTime, order), [trades, maxTime, order]);
  const choice = useLevelChoice(role, levelsBelow);
  const list = useStaffList(arranged, {
    columns: SHORT_TRADE_COLUMNS,
    role,
    choices: choice.choices,
    search: searchShortTrade,
  });
  const { rows } = list;
  // The number column is built from the shown rows, so it has to be rebuilt when they change. It
  // goes in front of the columns that the list hook has picked.
  const columns = useMemo(() => [numberColumn(rows), ...list.columns], [rows, list.columns]);
  // Taken from the rows after all filters, so the figures describe what the table shows, search
  // included. On the positions screen the money totals ignore the search.
  const totals = useMemo(() => shortTradeTotals(rows), [rows]);

  // The exports are passed as functions, so a document is built only when asked for. The PDF
  // prefers the period that was loaded over the one now set in the bar, since the rows belong to
  // the former. The reset works out the week anew at the click, which matters when the screen
  // stays open past a Monday. Clearing covers the level choice alone; search, time limit and order
  // stay as they are.
  return (
    <StaffDesk
      texts={TEXTS}
      load={load}
      list={list}
      columns={columns}
      filter={{ ...choice, rows: last.data ?? trades, codeOrder: ALL_LEVELS, showsOwnCase: true }}
      onClear={hasLevelChoice(choice.choices) ? choice.clear : undefined}
      figures={figuresOf(totals)}
      card={(trade) => <ShortTradeCard trade={trade} />}
      exports={
        <ListExports
          name="Short_Trades"
          disabled={rows.length === 0}
          workbook={() => shortTradesWorkbook(rows)}
          pdf={() => shortTradesPdf(rows, load.loaded ?? load.period, maxTime)}
        />
      }
    >
      <PeriodBar load={load} fetchLabel="Apply" onReset={() => load.show(weekFromMonday())}>
        <div className="flex min-w-0 gap-x-2 gap-y-1 max-sm:w-full max-sm:flex-col max-sm:[&_label]:px-1 sm:items-center">
          <span className="font-medium text-muted text-xs">Max Time:</span>
          <SegmentedControl label="Max Time" value={maxTime} onChange={setMaxTime} options={MAX_TIMES} />
        </div>
        <Select
          label="Sort order"
          labelHidden
          className="max-sm:w-full"
          value={order}
          onChange={setOrder}
          options={ORDERS}
        />
      </PeriodBar>
    </StaffDesk>
  );
}
