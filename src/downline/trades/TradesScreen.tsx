/*
 * Shows the executed trades of a period, either in a phone layout or as a desk table with exports.
 * One load feeds both: its trades pass through `withoutFormer`, then through the staff list with
 * its level choice, search and sort, and the rows that remain supply the count, the totals and the
 * exported documents. The hooks all run before the layout is chosen, so both layouts share the
 * same query, choices and loaded data.
 */
import { useMemo } from "react";
import { hasLevelChoice } from "@/core/accounts/filter/model";
import { LEVELS } from "@/core/accounts/levels";
import type { RequestOf } from "@/core/api/contract";
import { formatMoney } from "@/core/format/numbers";
import { type Period, untilToday } from "@/core/format/periods";
import { usePeriodLoad } from "@/core/period/usePeriodLoad";
import { UserRole } from "@/core/roles";
import { ColumnChooser } from "@/core/table/ColumnChooser";
import { useIsPhoneLayout } from "@/core/ui/breakpoints";
import { type Figure, pnlFigure } from "@/core/ui/display/figures";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { Loading } from "@/core/ui/states/Loading";
import { computeNetM2m, NO_TRADES, readTradeBook } from "@/portfolio";
import { ListExports } from "../frame/ListExports";
import { PeriodBar } from "../frame/PeriodBar";
import { PeriodPhone, type PeriodPhoneTexts } from "../frame/PeriodPhone";
import { StaffDesk } from "../frame/StaffDesk";
import { SummaryLine } from "../frame/StaffPhone";
import type { DeskTexts } from "../frame/types";
import { BOOK_FILTER, useLevelChoice } from "../frame/useLevelChoice";
import { useStaffList, withoutFormer } from "../frame/useStaffList";
import { useStoredColumns } from "../frame/useStoredColumns";
import { useViewer } from "../frame/viewer";
import { CompactTradeCard, TradeBookCard } from "./cards";
import { levelColumnKey, STAFF_TRADE_COLUMNS, searchTrade } from "./columns";
import { tradeLogsPdf, tradeLogsWorkbook } from "./documents";
import { type TradeTotals, totalsOf } from "./totals";

const DESK: DeskTexts = {
  title: (count) => `TRADE LOGS${count}`,
  badge: "⚡ Trades: ",
  label: "Trades",
  loading: <Loading text="Fetching trade logs..." />,
  empty: "No trade logs match your current parameters",
};

const PHONE: PeriodPhoneTexts = {
  title: "Trade History",
  heading: "Executed Trades",
  filterLabel: "Filter Trades",
  sheetTitle: "Filter Trades",
  loading: <Loading text="Loading trades..." />,
  empty: "No trade history matching filters",
};

const FAILED = "Failed to load trade logs.";

/** The backend expects `master` from an admin, and no flag from a master. */
const levelFlags = (role: UserRole | undefined): RequestOf<"load_trade"> => ({
  master: role === UserRole.admin ? "1" : "0",
  user: role === UserRole.client ? "1" : "0",
  broker: role === UserRole.broker ? "1" : "0",
});

/**
 * Commission is negated for display, so a brokerage of 120 is formatted as -120, while
 * `computeNetM2m` receives it with its original sign. The count comes separately because
 * `TradeTotals` holds only amounts.
 */
const deskFigures = ({ booked, brokerage }: TradeTotals, count: number): Figure[] => [
  pnlFigure("Gross P&L", booked),
  { label: "Commission", value: formatMoney(-brokerage), tone: "sell" },
  pnlFigure("Net M2M P&L", computeNetM2m(booked, brokerage)),
  { label: "Total Trades", value: count, tone: "brand" },
];

interface PhoneSummaryProps extends TradeTotals {
  count: number;
  period: Period;
  /** Whether the period's figures have loaded. */
  isKnown: boolean;
}

/**
 * Until the load has data, the totals come from `NO_TRADES`. `isKnown` then makes the commission
 * read "--", so that it does not pass for a real amount. A period of one day is written as a
 * single date.
 */
const PhoneSummary = ({ booked, brokerage, count, period, isKnown }: PhoneSummaryProps) => (
  <>
    <SummaryCards
      figures={[pnlFigure("Booked P&L", booked), { label: "Trades", value: count }]}
      isKnown={isKnown}
    />
    <SummaryLine>
      <span>
        Commission: <b className="text-sell">{isKnown ? formatMoney(brokerage) : "--"}</b>
      </span>
      <span>Date: {period.start === period.end ? period.start : `${period.start} to ${period.end}`}</span>
    </SummaryLine>
  </>
);

/** The executed trades below the viewer. */
export default function TradesScreen() {
  const { accountId, role } = useViewer();
  const isPhone = useIsPhoneLayout();
  const last = usePeriodLoad("load_trade", accountId, {
    read: readTradeBook,
    fields: levelFlags(role),
    success: { missing: ["trade"] },
    texts: { refused: FAILED, network: FAILED },
    loadOnEdit: true,
    reloadOnNotices: false,
  });
  // `last` stays available under its own name because the filter below needs the answer as it was
  // before this step.
  const load = withoutFormer(last);
  // The fallback is a shared constant, so it is the same object on each render. An object written
  // here would be new each time and make the totals memo run again.
  const book = load.data ?? NO_TRADES;
  const choice = useLevelChoice(role);
  const list = useStaffList(book.trades, {
    columns: STAFF_TRADE_COLUMNS,
    role,
    choices: choice.choices,
    search: searchTrade,
    sort: { key: "date", direction: "desc" },
  });
  const stored = useStoredColumns("trade_visibleColumns", STAFF_TRADE_COLUMNS, list.columns);
  // The book goes in beside the rows because an answer without trades brings its own figures. With
  // 200 trades loaded and 12 matching, the 12 are summed; with none matching, the sums are of no
  // rows and the answer's figures stay unused.
  const totals = useMemo(() => totalsOf(book, list.rows), [book, list.rows]);
  // Later spreads win, so `BOOK_FILTER` overrides `choice`, and `rows` overrides both. The filter
  // receives the trades from `last`, not the narrowed ones, so its source does not shrink with the
  // choice made in it.
  const state = { load, list, filter: { ...choice, ...BOOK_FILTER, rows: (last.data ?? NO_TRADES).trades } };

  // This branch has to stay below the hooks: a return above one of them would change the hook
  // order when the layout switches, which React does not allow.
  if (isPhone) {
    return (
      <PeriodPhone
        {...state}
        texts={PHONE}
        role={role}
        summary={
          <PhoneSummary
            {...totals}
            count={list.rows.length}
            period={load.loaded ?? untilToday(load.period)}
            isKnown={load.data !== undefined}
          />
        }
        card={(trade) => <TradeBookCard trade={trade} />}
      />
    );
  }

  // Resets the same two things that decide whether `onClear` is passed, the query and the level
  // choice. A further filter has to be added in both places, or the clear action could be offered
  // without emptying it.
  const clear = () => {
    choice.clear();
    list.setQuery("");
  };
  // Keeps the levels whose table column is visible, so hiding a level column also removes that
  // level from the compact cards. The match goes through `levelColumnKey`, the function that gave
  // the columns their keys.
  const shownLevels = LEVELS.filter((level) =>
    stored.columns.some(({ key }) => key === levelColumnKey(level)),
  );
  // The exports are functions, so a document is built when asked for and from the rows shown then.
  // Its columns are fixed in its own module and do not follow the column chooser. The PDF names
  // the loaded period first, because `load.period` may hold dates that are still being edited.
  return (
    <StaffDesk
      {...state}
      texts={DESK}
      figures={deskFigures(totals, list.rows.length)}
      columns={stored.columns}
      exports={
        <ListExports
          name="Trade_Logs"
          disabled={list.rows.length === 0}
          workbook={() => tradeLogsWorkbook(list.rows)}
          pdf={() => tradeLogsPdf(list.rows, load.loaded ?? load.period)}
        />
      }
      onClear={list.query || hasLevelChoice(choice.choices) ? clear : undefined}
      card={(trade) => <CompactTradeCard trade={trade} levels={shownLevels} />}
    >
      <PeriodBar load={load}>
        <span className="max-sm:hidden">
          <ColumnChooser choice={stored} />
        </span>
      </PeriodBar>
    </StaffDesk>
  );
}
