/*
 * Defines the table columns of open positions and two small live cells for exit rate and last
 * tick. A live column has two paths: `value` takes a snapshot from the last quote or the tally for
 * sorting and export, while `cell` renders a component that follows the changes itself. The tally
 * is a parameter, so the same columns can serve different sets of results, and both paths of a
 * column must read the same one.
 */
import { lastQuote, type SymbolId } from "@/core/channel/quotes";
import { useQuote } from "@/core/channel/useSymbolQuote";
import { LivePnl } from "@/core/live/LivePnl";
import { LivePrice } from "@/core/live/LivePrice";
import { text } from "@/core/read";
import type { Column } from "@/core/table/columns";
import { exitPrice } from "@/core/valuation/positions";
import type { Tally } from "@/core/valuation/tally";
import { LiveCell, quantityColumn, StackedTime, symbolColumn } from "../columns";
import type { Position } from "./positions";

/** The price at which a position would close now; the entry rate while none is known. */
export const LiveExitRate = ({ position }: { position: Position }) => (
  <LivePrice
    symbolId={position.symbolId}
    side={position.side}
    before={text(position.loadedPrice || position.rate)}
    flash="trend"
  />
);

/** The time of a symbol's last tick, as the backend writes it. */
export function LastTickTime({ symbolId, stacked }: { symbolId: SymbolId; stacked?: boolean }) {
  // "0" stands in until the symbol has a quote.
  const time = useQuote(symbolId, ({ Timestamp }) => Timestamp) ?? "0";
  return <span data-figures="">{stacked ? <StackedTime time={time} /> : time}</span>;
}

/** The columns of open positions, by key. Live columns sort and export the value they have at that moment. */
export const positionColumns = (tally: Tally) =>
  ({
    symbol: symbolColumn("DD-MMM"),
    qty: { ...quantityColumn("Qty"), joins: 7 },
    rate: {
      key: "rate",
      title: "Rate",
      width: 98,
      joins: 8,
      align: "right",
      // A rate of 0 counts as missing and shows the dash.
      value: ({ rate }) => rate || "—",
    },
    liveRate: {
      key: "liveRate",
      title: "Live Rate",
      width: 92,
      joins: 3,
      align: "right",
      // Without a quote the empty object yields no exit price, and the price loaded with the
      // position takes over.
      value: ({ symbolId, side, loadedPrice }) => exitPrice(side, lastQuote(symbolId) ?? {}) ?? loadedPrice,
      // A loaded price of 0 shows as "--" until a live one arrives.
      cell: ({ symbolId, side, loadedPrice }) => (
        <LiveCell minWidth="8ch">
          <LivePrice symbolId={symbolId} side={side} before={text(loadedPrice || "--")} flash="text" />
        </LiveCell>
      ),
    },
    profitLoss: {
      key: "profitLoss",
      title: "P/L",
      width: 112,
      align: "right",
      // Undefined while the tally has no entry for the position, which keeps "not valued yet"
      // distinct from a result of 0.
      value: ({ id }) => tally.entry(id)?.pf,
      cell: ({ id }) => (
        <LiveCell minWidth="11ch">
          <LivePnl tally={tally} id={id} className="font-semibold" />
        </LiveCell>
      ),
    },
    selfProfitLoss: {
      key: "selfProfitLoss",
      title: "Self P/L",
      width: 120,
      joins: 2,
      align: "right",
      // The sign is turned: a `sharing_pf` of 250 gives -250. A missing entry counts as zero here,
      // unlike in the P/L column.
      value: ({ id }) => -(tally.entry(id)?.sharing_pf ?? 0),
      cell: ({ id }) => (
        <LiveCell minWidth="11ch">
          <LivePnl share tally={tally} id={id} className="font-semibold" />
        </LiveCell>
      ),
    },
    ltt: {
      key: "ltt",
      title: "LTT/LUT",
      width: 108,
      joins: 4,
      align: "right",
      // The backend's time text unchanged, or undefined without a quote, where the cell shows "0".
      value: ({ symbolId }) => lastQuote(symbolId)?.Timestamp,
      cell: ({ symbolId }) => (
        <LiveCell lines={2} minWidth="max(10ch, 5rem)">
          <LastTickTime stacked symbolId={symbolId} />
        </LiveCell>
      ),
    },
  }) satisfies Record<string, Column<Position>>;
