/*
 * Shows the watchlist as a table whose bid and ask cells are buttons. The quote columns are shared
 * by the whole module, and each table adds a time column that also holds the delete button. A
 * price click goes to trade or to the chart, depending on the session, while DataTable gets
 * onSelect for its rows.
 */
import { Trash2 } from "lucide-react";
import { useMemo } from "react";
import type { Load } from "@/core/api/useLoad";
import { useSession } from "@/core/session/session";
import type { Instrument } from "@/core/symbols/instruments";
import type { Column, RowKey } from "@/core/table/columns";
import { DataTable } from "@/core/table/DataTable";
import { cx } from "@/core/ui/cx";
import {
  FIRST_COLUMN_CLEAR,
  PriceBox,
  QUOTE_TABLE,
  QuoteMoment,
  quoteColumns,
} from "../quotes/quote-columns";
import { trade, tradesByTap, useOpenChart } from "../trade";
import { keyOf, type WatchlistItem } from "./records";

/** The bid opens a buy and the ask a sell; viewers who don't trade by tap get the chart. */
function PriceButton({ symbol, price }: { symbol: Instrument; price: "Bid" | "Ask" }) {
  // The title, the screen reader text and the click all follow this one flag, so the label matches
  // the action. It is false for a view-only client too, who then gets the chart.
  const trades = useSession(tradesByTap);
  const openChart = useOpenChart();
  const side = price === "Bid" ? "buy" : "sell";
  const action = price === "Bid" ? "Buy" : "Sell";
  return (
    <button
      type="button"
      title={trades ? action : "Chart"}
      onClick={() => (trades ? trade(symbol, side) : openChart(symbol))}
      className="relative rounded hover:brightness-95 active:scale-95"
    >
      <span className="sr-only">
        {trades ? action : "Chart of"} {symbol.name}{" "}
      </span>
      <PriceBox symbol={symbol} price={price} />
    </button>
  );
}

/**
 * Built once when the module loads, so the column objects stay the same when a table copies them
 * into its own array.
 */
const QUOTES = quoteColumns("Spot", PriceButton);

/** The delete button replaces the time while the row is hovered or focused. */
const timeColumn = (onRemove?: (row: WatchlistItem) => void): Column<WatchlistItem> => ({
  key: "Time",
  title: "Time",
  width: 80,
  align: "right",
  actions: onRemove !== undefined,
  // The time turns invisible instead of being removed, so it keeps its space under the button. The
  // button is hidden by opacity alone, which leaves it reachable by keyboard; focus inside the row
  // then reveals it. Without onRemove neither happens and the time stays visible.
  cell: (row) => (
    <span className="relative block">
      <span className={onRemove && "in-[tr:focus-within]:invisible in-[tr:hover]:invisible"}>
        <QuoteMoment symbol={row} />
      </span>
      {onRemove && (
        <button
          type="button"
          title="Remove from Watchlist"
          aria-label={`Remove ${row.name} from Watchlist`}
          onClick={() => onRemove(row)}
          className="absolute -inset-y-2 right-0 grid w-8 place-items-center rounded-md text-sell opacity-0 hover:bg-sell/10 in-[tr:focus-within]:opacity-100 in-[tr:hover]:opacity-100"
        >
          <Trash2 className="size-4" />
        </button>
      )}
    </span>
  ),
});

interface WatchTableProps {
  rows: readonly WatchlistItem[];
  load: Load<unknown>;
  selected: WatchlistItem | undefined;
  onSelect: (row: WatchlistItem) => void;
  onRemove?: (row: WatchlistItem) => void;
  onMove?: (moved: RowKey, target: RowKey) => void;
}

/** The watchlist on wide windows. */
export function WatchTable({ rows, load, selected, onSelect, onRemove, onMove }: WatchTableProps) {
  // The columns are rebuilt when onRemove changes, so a caller that passes a new function on each
  // render defeats the memo.
  const columns = useMemo(() => [...QUOTES, timeColumn(onRemove)], [onRemove]);
  return (
    <DataTable
      label="Watchlist"
      columns={columns}
      rows={rows}
      load={load}
      rowKey={keyOf}
      rowHeight={42}
      fixedWidths
      active={selected && keyOf(selected)}
      onRow={onSelect}
      onMove={onMove}
      className={cx(QUOTE_TABLE, !onMove && FIRST_COLUMN_CLEAR)}
    />
  );
}
