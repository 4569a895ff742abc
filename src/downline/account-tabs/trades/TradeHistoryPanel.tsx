/*
 * Shows an account's trade history for a chosen period, with summary cards, a symbol search and
 * file exports. The period loader turns the answer into a book. The list narrows the book's trades
 * by symbol, and the cards, table and exports all read from those two. Profit, commission and
 * interest describe the whole book, while the trade count and traded amount follow the rows the
 * search leaves.
 */
import { useMemo } from "react";
import { formatMoney } from "@/core/format/numbers";
import { week } from "@/core/format/periods";
import { PeriodInputs } from "@/core/period/PeriodInputs";
import { usePeriodLoad } from "@/core/period/usePeriodLoad";
import { ListSearch } from "@/core/table/ListSearch";
import { useList } from "@/core/table/useList";
import { Button } from "@/core/ui/controls/Button";
import { type Figure, pnlFigure } from "@/core/ui/display/figures";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { type Trade, type TradeBook, volumeOf } from "@/portfolio";
import type { TabAccount } from "../account";
import { LoadButton, TabExports, TabFrame, TabList, TabToolbar } from "../parts";
import { NO_HISTORY, readTradeHistory, resultsOf } from "./history";
import { TradeHistoryCard, tradeTabColumns } from "./rows";
import { exportTradeStatementExcel, exportTradeStatementPdf } from "./statement";

/**
 * Keyed by the kind that TabExports hands to onExport, so a key must equal that kind exactly for
 * the lookup to find its function.
 */
const EXPORTS = { Excel: exportTradeStatementExcel, PDF: exportTradeStatementPdf };

const symbolText = ({ symbol }: Trade) => [symbol];

/**
 * Mixes two scopes on purpose: with 10 trades loaded and 3 matching the search, Total Trades is 3,
 * yet the P&L figures still cover all 10.
 */
function figuresOf(book: TradeBook, shown: readonly Trade[]): Figure[] {
  const { gross, commission, net } = resultsOf(book);
  // The interest is negated for display, so 50 is formatted as -50, and its card appears only when
  // the interest is above zero.
  const interest: Figure = { label: "Interest", value: formatMoney(-book.interest), tone: "sell" };
  return [
    pnlFigure("Gross P&L", gross),
    { label: "Commission", value: formatMoney(commission), tone: "sell" },
    pnlFigure("M2M P&L", net),
    ...(book.interest > 0 ? [interest] : []),
    { label: "Total Trades", value: shown.length },
    { label: "Total Trade Amount", value: formatMoney(volumeOf(shown)) },
  ];
}

/** The trades of an account, or of all clients below it, for a period. */
export default function TradeHistoryPanel(account: TabAccount) {
  const load = usePeriodLoad("load_trade", account.user_id, {
    read: readTradeHistory,
    success: { carries: ["trade"] },
    reloadOnNotices: false,
  });
  // NO_HISTORY is one shared constant, so until data arrives `book` stays the same object between
  // renders. A literal here would be new each time and defeat the memo of the figures.
  const book = load.data ?? NO_HISTORY;
  const columns = useMemo(() => tradeTabColumns(account.type), [account.type]);
  const list = useList(book.trades, columns, { search: symbolText });
  const figures = useMemo(() => figuresOf(book, list.rows), [book, list.rows]);

  // Takes the dates now in the inputs, which may differ from those of the rows on screen. The
  // retry after a failure uses it too.
  const fetchTrades = () => load.show(load.period);
  // Clears the search and loads the current week at once, with no further press of Fetch; week()
  // is evaluated at the press.
  const reset = () => {
    list.setQuery("");
    load.show(week());
  };

  // Exports carry load.loaded, the period of the rows, not the possibly edited load.period; before
  // anything has loaded, nothing is exported. Passing isFirst as true during any load makes a
  // refetch look like a first load to the list.
  return (
    <TabFrame>
      <div className="sm:max-lg:*:*:basis-1/4!">
        <SummaryCards figures={figures} isKnown={load.data !== undefined} />
      </div>
      <TabToolbar>
        <ListSearch list={list} placeholder="Search Symbol..." />
        <div className="flex gap-2 max-sm:w-full max-sm:*:min-w-0 max-sm:*:flex-1 max-sm:*:flex-col max-sm:*:items-stretch max-sm:*:gap-1">
          <PeriodInputs value={load.period} onChange={load.setPeriod} labels={["From", "To"]} />
        </div>
        <LoadButton title="Fetch Trades" isLoading={load.isLoading} onClick={fetchTrades}>
          Fetch
        </LoadButton>
        <Button className="px-3!" title="Reset filters" onClick={reset}>
          Reset
        </Button>
        <TabExports
          subject="Trades"
          isEmpty={list.rows.length === 0}
          onExport={async (kind) =>
            load.loaded && EXPORTS[kind]({ account, book, trades: list.rows, period: load.loaded })
          }
        />
      </TabToolbar>
      <TabList
        label="Trades"
        load={{ ...load, isFirst: load.isFirst || load.isLoading }}
        list={list}
        card={(trade) => <TradeHistoryCard trade={trade} accountRole={account.type} />}
        empty="Empty trade logs register"
        refused="Failed to load trade parameters"
        network="Engine Error: Disconnected from trade clearing registers."
        onRetry={fetchTrades}
      />
    </TabFrame>
  );
}
