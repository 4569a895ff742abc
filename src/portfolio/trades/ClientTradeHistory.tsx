/*
 * Loads the signed-in client's trades for a chosen period and shows them as a sortable table, or
 * as cards when the screen is narrow. The load, the parsed book and the sorting live in the parent
 * component, which hands all three to whichever view is in use, so a change of layout keeps the
 * period and the sort order. The summary figures come from the book's own totals and, in the table
 * view, from its trades as well. Picking dates goes back through the load, whose new data then
 * gives a new book to both the figures and the rows.
 */
import { History } from "lucide-react";
import { formatMoney, roundTo } from "@/core/format/numbers";
import { formatDay, presetOf } from "@/core/format/periods";
import { counted } from "@/core/format/text";
import { PeriodPhonePage } from "@/core/period/PeriodPhonePage";
import { PeriodToolbar } from "@/core/period/PeriodToolbar";
import { type PeriodLoad, usePeriodLoad } from "@/core/period/usePeriodLoad";
import { useSession } from "@/core/session/session";
import { CardList } from "@/core/table/CardList";
import { useColumnChoice } from "@/core/table/ColumnChooser";
import { keyedColumns } from "@/core/table/columns";
import { DeskList } from "@/core/table/DeskList";
import { type Sorting, useSorting } from "@/core/table/useSorting";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { ChipTabs } from "@/core/ui/controls/ChipTabs";
import { type Figure, notKnown, pnlFigure } from "@/core/ui/display/figures";
import { SummaryCard } from "@/core/ui/display/SummaryCard";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { Loading } from "@/core/ui/states/Loading";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import { toneOf } from "@/core/ui/tones";
import { PERIOD_TEXTS, usualPeriods } from "../periods";
import { idOf } from "../records";
import { TRADE_COLUMNS } from "./columns";
import { TradeCard } from "./TradeCard";
import { computeNetM2m, NO_TRADES, readTradeBook, type Trade, type TradeBook, volumeOf } from "./trades";

/**
 * The sorting and the column choice both work from this one list, and as a module constant it
 * keeps its identity from render to render.
 */
const COLUMNS = keyedColumns(TRADE_COLUMNS);

/** The client's executed trades of a period. */
export default function ClientTradeHistory() {
  const ownId = useSession(({ id }) => id);
  const load = usePeriodLoad("load_trade", ownId, { read: readTradeBook, texts: PERIOD_TEXTS });
  // Until there is data the book is one shared empty object, so the views need no check for
  // undefined and the sorting is not given a new array on each render.
  const { data: book = NO_TRADES } = load;
  // Newest first. The date column sorts by the full timestamp, so trades of the same day are
  // ordered by time too.
  const sorting = useSorting(book.trades, COLUMNS, { key: "date", direction: "desc" });
  // The two views are separate components, so crossing the breakpoint mounts the other one afresh.
  // Whatever must survive that belongs above this line.
  const View = useIsNarrow() ? ClientTradeHistoryMobile : Desk;
  return <View load={load} book={book} sorting={sorting} />;
}

interface ViewProps {
  load: PeriodLoad<TradeBook>;
  book: TradeBook;
  sorting: Sorting<Trade>;
}

function figuresOf({ trades, booked, brokerage, interest }: TradeBook): Figure[] {
  // With 300 booked, 20 brokerage and 5 interest, gross is 295 and net is 280: interest comes off
  // the gross figure only.
  const gross = roundTo(booked - interest);
  const net = computeNetM2m(booked, brokerage);
  // Interest gets a figure only when it is above zero; the others are present even for an empty
  // book.
  return [
    { label: "Gross P&L", value: formatMoney(gross), tone: toneOf(gross) },
    { label: "Commission", value: formatMoney(brokerage), tone: "sell" },
    { label: "M2M P&L", value: formatMoney(net), tone: toneOf(net) },
    ...(interest > 0 ? [{ label: "Interest", value: formatMoney(interest), tone: "sell" as const }] : []),
    { label: "Total Trades", value: trades.length, tone: "brand" },
    { label: "Total Trade Amount", value: formatMoney(volumeOf(trades)) },
  ];
}

/**
 * The list takes the trades in the book's order together with the sorting, whereas the phone cards
 * are given rows that are already sorted.
 */
function Desk({ load, book, sorting }: ViewProps) {
  const choice = useColumnChoice("trade_visibleColumns", COLUMNS);
  const count = book.trades.length;
  return (
    <DeskList
      label="Trades"
      figures={figuresOf(book)}
      toolbar={
        <PeriodToolbar
          load={load}
          count={counted(count, "Record")}
          fetchLabel="Fetch Trades"
          columns={choice}
          columnsLabel="Columns"
        />
      }
      columns={choice.columns}
      rows={book.trades}
      sorting={sorting}
      rowKey={idOf}
      load={load}
      loading={<MarketDataLoader subtitle="Loading Trades..." />}
      empty={<EmptyState title="No active trade logs match your structural parameters." />}
    />
  );
}

const cellsOf = ({ booked, brokerage, interest }: TradeBook): Figure[] => [
  pnlFigure("Booked P&L", booked),
  { label: "Brokerage", value: formatMoney(brokerage) },
  ...(interest > 0 ? [{ label: "Interest", value: formatMoney(interest) }] : []),
];

function ClientTradeHistoryMobile({ load, book, sorting }: ViewProps) {
  // While `other` is set or no data has come, the summary passes through `notKnown`, since the
  // empty book's zeros would otherwise read as real results.
  const { period, other, show } = load;
  const presets = usualPeriods();
  // The tabs compare presets by identity, so the chosen one must come from the very array that is
  // mapped below. `usualPeriods()` runs on each render, and a second call could give different
  // objects.
  const chosen = presetOf(period, presets);
  // Labels the custom tab when no preset matches, as in "01 Feb – 05 Feb"; otherwise that tab
  // reads "Custom date".
  const range = `${formatDay(period.start, "DD MMM")} – ${formatDay(period.end, "DD MMM")}`;
  return (
    <PeriodPhonePage title="History" load={load} sheetTitle="Trade dates" applyLabel="Show trades">
      {(chooseDates) => (
        <>
          <ChipTabs
            items={[
              ...presets.map((preset) => ({
                label: preset.label,
                active: preset === chosen,
                onClick: () => show(preset.period),
              })),
              { key: "custom", label: chosen ? "Custom date" : range, active: !chosen, onClick: chooseDates },
            ]}
          />
          <div className="px-4 pt-2 pb-3">
            <SummaryCard cells={load.data && !other ? cellsOf(book) : notKnown(cellsOf(book))} />
          </div>
          <CardList
            rows={sorting.rows}
            rowKey={idOf}
            load={load}
            isOther={other !== undefined}
            height={124}
            loading={<Loading text="Loading trades…" />}
            empty={
              <EmptyState
                icon={<History />}
                title="No trades found"
                sub="No executed orders in this date range"
              />
            }
          >
            {(trade) => <TradeCard trade={trade} />}
          </CardList>
        </>
      )}
    </PeriodPhonePage>
  );
}
