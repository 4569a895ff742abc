/*
 * Shows the trades of one chosen client for a period, with a symbol search, summary figures and
 * exports. `useClientRecords` loads the directory and the trades, `useList` narrows them, and
 * `ClientRecordsPage` lays out the result. The money figures come from the loaded book, while the
 * trade count and the exports follow the rows that are left after the search.
 */
import { formatTrimmed } from "@/core/format/numbers";
import { week } from "@/core/format/periods";
import { useSession } from "@/core/session/session";
import { useList } from "@/core/table/useList";
import type { Figure } from "@/core/ui/display/figures";
import { computeNetM2m, NO_TRADES, readTradeBook, type Trade, type TradeBook } from "@/portfolio";
import { Exports } from "../../frame/controls";
import { ClientRecordsPage } from "../ClientRecordsPage";
import { type ClientRecordsSource, useClientRecords } from "../useClientRecords";
import { ClientTradeCard } from "./ClientTradeCard";
import { COLUMNS, COLUMNS_WITH_DELETE, mayDelete } from "./columns";
import { exportUserTradesExcel, exportUserTradesPdf } from "./report";
import { TradeSearch } from "./TradeSearch";

/**
 * With "apply", each applied period also goes to the client directory, even if its end date is the
 * same as before.
 */
const SOURCE: ClientRecordsSource<"load_trade", TradeBook> = {
  operation: "load_trade",
  read: readTradeBook,
  defaultPeriod: week,
  directoryFollows: "apply",
};

const TEXTS = {
  title: "TRADES",
  list: "Trades",
  sheetTitle: "Filter Trades",
  empty: "No trades found for this period",
};

/** The suggestions are exchange names, while the rows show the display name. */
const symbolTexts = ({ searchName, symbol }: Trade) => [searchName, symbol];

/**
 * Zero takes the sell tone: 0.5 is "buy", 0 and -5 are "sell".
 */
const result = (label: string, amount: number): Figure => ({
  label,
  value: formatTrimmed(amount),
  tone: amount > 0 ? "buy" : "sell",
});

/**
 * Searching 40 trades down to 3 turns Total Trades into 3 and leaves the other three figures as
 * they were, since those come from the book.
 */
const figuresOf = ({ booked, brokerage }: TradeBook, shown: number): Figure[] => [
  result("Gross P&L", booked),
  { label: "Commission", value: formatTrimmed(brokerage), tone: "sell" },
  result("M2M P&L", computeNetM2m(booked, brokerage)),
  { label: "Total Trades", value: shown, tone: "brand" },
];

/** The trades of one client for a period. */
export default function UserWiseTrade() {
  const canDelete = useSession(mayDelete);
  const records = useClientRecords(SOURCE);
  const book = records.load.data ?? NO_TRADES;
  const list = useList(book.trades, canDelete ? COLUMNS_WITH_DELETE : COLUMNS, { search: symbolTexts });
  return (
    <ClientRecordsPage
      texts={TEXTS}
      records={records}
      list={list}
      search={<TradeSearch trades={book.trades} query={list.query} onQuery={list.setQuery} />}
      figures={figuresOf(book, list.rows.length)}
      card={(trade) => <ClientTradeCard trade={trade} canDelete={canDelete} />}
      actions={(client) => {
        // Takes the searched rows together with the period of the records, not the one being
        // edited in the date inputs.
        const report = { client, period: records.period, trades: list.rows };
        return (
          <Exports
            disabled={list.rows.length === 0}
            onExcel={() => exportUserTradesExcel(report)}
            onPdf={() => exportUserTradesPdf(report)}
          />
        );
      }}
    />
  );
}
