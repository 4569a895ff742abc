/*
 * Shows the table and list components at work on 3,000 made-up holdings. The rows are built once
 * when the module loads, and the live valuation writes into one shared tally that the P/L column
 * reads back by row id. The large table uses the columns picked in the chooser, while the
 * reorderable table and list share one state, so a move in either shows in both. Two more tables
 * receive fixed load states in place of rows.
 */
import { useEffect, useState } from "react";
import { getBrandConfig } from "@/core/brand/brand";
import { openChannel } from "@/core/channel/channel";
import { formatMoney } from "@/core/format/numbers";
import { LivePnl } from "@/core/live/LivePnl";
import { LiveChange, LivePrice } from "@/core/live/LivePrice";
import { ColumnChooser, useColumnChoice } from "@/core/table/ColumnChooser";
import { asMoney, type Column, moveItem, type RowKey } from "@/core/table/columns";
import { DataTable } from "@/core/table/DataTable";
import { DragHandle } from "@/core/table/reorder";
import { SortableList } from "@/core/table/SortableList";
import { Badge } from "@/core/ui/display/Badge";
import { Card } from "@/core/ui/display/Card";
import type { Side } from "@/core/valuation/positions";
import { scopedPl } from "@/core/valuation/tally";
import { useLiveValuation } from "@/core/valuation/useLiveValuation";

interface Holding {
  id: number;
  symbolId: number;
  symbol: string;
  digit: number;
  side: Side;
  qty: number;
  rate: number;
}

// Symbols of the local broker: their prices move while it runs.
const SYMBOLS = [
  { symbolId: 22312800, symbol: "ARUVEXSTEEL", digit: 2, price: 62 },
  { symbolId: 22345200, symbol: "DHARIVOSTEEL", digit: 2, price: 2780 },
  { symbolId: 75859200, symbol: "BTCUSD", digit: 2, price: 96500 },
  { symbolId: 75902400, symbol: "DOGEUSD", digit: 4, price: 0.38 },
  { symbolId: 86745600, symbol: "EURUSD", digit: 5, price: 1.05 },
  { symbolId: 86788800, symbol: "EURGBP", digit: 5, price: 0.83 },
];

/**
 * The symbols repeat every six rows, and the sample price becomes the holding's rate. Index 7
 * gives id 8, the second symbol, a buy (7 % 3 is 1) and a quantity of 8. Since six is a multiple
 * of three, a symbol keeps the same side in all its rows: the first and fourth are sells, the rest
 * buys.
 */
const HOLDINGS: readonly Holding[] = Array.from({ length: 3000 }, (_, index) => {
  const { price, ...symbol } = SYMBOLS[index % SYMBOLS.length] as (typeof SYMBOLS)[number];
  return { ...symbol, id: index + 1, side: index % 3 ? "buy" : "sell", qty: 1 + (index % 40), rate: price };
});

/**
 * It lives outside the component because the columns below are also module constants and must read
 * the same tally that the page fills.
 */
const tally = scopedPl("kit");
/**
 * Built once, so every render hands the valuation the same array.
 */
const valued = HOLDINGS.map((holding) => ({ ...holding, factor: 1, sharing: 0 }));

/**
 * The order here is the order of the columns. A column's value is its plain content, while its
 * cell, where given, draws the content as an element.
 */
const COLUMNS: readonly Column<Holding>[] = [
  { key: "symbol", title: "Symbol", width: 150, pinned: true, value: ({ symbol }) => symbol },
  {
    key: "qty",
    title: "Qty",
    width: 100,
    align: "right",
    value: ({ qty }) => qty,
    // Adds up the quantities of the rows it is handed. Over all 3,000 holdings, 1 to 40 sums to
    // 820 and occurs 75 times, which makes 61,500.
    total: (rows) =>
      formatMoney(
        rows.reduce((sum, { qty }) => sum + qty, 0),
        0,
      ),
  },
  {
    key: "side",
    title: "Side",
    width: 80,
    value: ({ side }) => side.toUpperCase(),
    cell: ({ side }) => <Badge tone={side === "buy" ? "buy" : "sell"}>{side.toUpperCase()}</Badge>,
  },
  {
    key: "rate",
    title: "Rate",
    align: "right",
    value: ({ rate }) => rate,
    format: asMoney,
  },
  {
    key: "bid",
    title: "Bid",
    width: 130,
    align: "right",
    cell: ({ symbolId, digit }) => <LivePrice symbolId={symbolId} price="Bid" digit={digit} flash="box" />,
  },
  {
    key: "live",
    title: "Live rate",
    align: "right",
    cell: ({ symbolId, side }) => <LivePrice symbolId={symbolId} side={side} flash="text" />,
  },
  {
    key: "change",
    title: "Change",
    align: "right",
    cell: ({ symbolId }) => <LiveChange symbolId={symbolId} percent />,
  },
  {
    key: "pnl",
    title: "P/L",
    width: 140,
    align: "right",
    // The figure on screen lives in the tally and not in the row, so sorting has to look it up by
    // id. A row without an entry yields undefined.
    sortBy: ({ id }) => tally.entry(id)?.pf,
    cell: ({ id }) => <LivePnl tally={tally} id={id} />,
  },
];

/**
 * The key is the holding's own id. The symbol id would not do, as it repeats every six rows.
 */
const keyOf = ({ id }: Holding) => id;

export default function Tables() {
  // Opens the channel once on mount. What openChannel returns serves as the effect's cleanup on
  // unmount.
  useEffect(() => openChannel(getBrandConfig().WEB_SOCKET), []);
  useLiveValuation(tally, valued);
  const choice = useColumnChoice("kit_visibleColumns", COLUMNS);
  const [active, setActive] = useState<RowKey>();
  // The slice is a copy of the first 200 holdings, so reordering leaves the large table's rows as
  // they are.
  const [watched, setWatched] = useState(HOLDINGS.slice(0, 200));
  // Works from the list as it stands when the update runs, so that two quick moves build on each
  // other and neither is lost.
  const move = (moved: RowKey, target: RowKey) => setWatched((list) => moveItem(list, keyOf, moved, target));
  return (
    <>
      <Card title={`${HOLDINGS.length} rows`} actions={<ColumnChooser choice={choice} />} flush>
        <DataTable
          label="Positions"
          className="max-h-96"
          columns={choice.columns}
          rows={HOLDINGS}
          rowKey={keyOf}
          onRow={({ id }) => setActive(id)}
          active={active}
        />
      </Card>
      <div className="grid gap-4 lg:grid-cols-2">
        <Card title="Reorderable table" flush>
          <DataTable
            label="Watchlist"
            className="max-h-80"
            columns={WATCH_COLUMNS}
            rows={watched}
            rowKey={keyOf}
            onMove={move}
          />
        </Card>
        <Card title="Reorderable list" flush>
          <div className="max-h-80 overflow-y-auto">
            <SortableList items={watched} itemKey={keyOf} height={49} onMove={move}>
              {({ id, symbol }) => (
                <div className="flex h-12 items-center gap-2 border-b border-line bg-card px-2">
                  <DragHandle />
                  {symbol} {id}
                </div>
              )}
            </SortableList>
          </div>
        </Card>
        <Card title="Loading" flush>
          <DataTable label="Loading" columns={WATCH_COLUMNS} rows={[]} rowKey={keyOf} load={LOADING} />
        </Card>
        <Card title="Failed" flush>
          <DataTable label="Failed" columns={WATCH_COLUMNS} rows={[]} rowKey={keyOf} load={FAILED} />
        </Card>
      </div>
    </>
  );
}

/**
 * Keeps the symbol, bid and change columns and turns their sorting off, because the order of these
 * rows is the user's own. The constant may stand below the component, which reads it only on
 * rendering, after the whole module has run.
 */
const WATCH_COLUMNS = COLUMNS.filter(({ key }) => ["symbol", "bid", "change"].includes(key)).map(
  (column) => ({
    ...column,
    sortBy: false as const,
  }),
);

const LOADING = { isFirst: true, isLoading: true, failure: null, problem: "", reload: async () => {} };
/**
 * Takes over the idle reload from the loading state and overrides the rest: the first load is over
 * and has left an error with a message to show.
 */
const FAILED = {
  ...LOADING,
  isFirst: false,
  isLoading: false,
  failure: new Error(),
  problem: "Network connection error.",
};
