import { lastQuote, type SymbolId } from "@/core/channel/quotes";
import { useQuote } from "@/core/channel/useSymbolQuote";
import { LivePnl } from "@/core/live/LivePnl";
import { LivePrice, LivePriceCell } from "@/core/live/LivePrice";
import { text } from "@/core/read";
import type { Column } from "@/core/table/columns";
import { exitPrice, sideOf } from "@/core/valuation/positions";
import type { Tally } from "@/core/valuation/tally";
import { MOMENT, quantityColumn, symbolColumn } from "../columns";
import type { Position } from "./positions";

/** The price at which a position would close now. Until there is one it shows the entry rate, and it greets the first. */
export const LiveExitRate = ({ symbol_id, buy_sell, rate }: Position) => (
  <LivePrice symbolId={symbol_id} side={sideOf(buy_sell)} before={text(rate) || "0"} flash="greeting" />
);

/** When a symbol's last quote was made, as the backend writes it. */
export const LastTickTime = ({ symbol_id }: { symbol_id: SymbolId }) => (
  <span data-figures="">{useQuote(symbol_id, ({ Timestamp }) => Timestamp) ?? "0"}</span>
);

/**
 * The columns of open positions, by key. The live ones read the tally that the screen values its positions into;
 * ordered and exported is what they say at that moment.
 */
export const positionColumns = (tally: Tally) =>
  ({
    symbol: symbolColumn("DD-MMM"),
    qty: quantityColumn("Qty"),
    rate: {
      key: "rate",
      title: "Rate",
      width: 98,
      align: "right",
      value: ({ rate }) => text(rate) || "—",
    },
    liveRate: {
      key: "liveRate",
      title: "Live Rate",
      width: 92,
      align: "right",
      value: ({ symbol_id, buy_sell }) => exitPrice(sideOf(buy_sell), lastQuote(symbol_id) ?? {}),
      cell: (position) => <LivePriceCell {...position} />,
    },
    profitLoss: {
      key: "profitLoss",
      title: "P/L",
      width: 112,
      align: "right",
      value: ({ id }) => tally.entry(id)?.pf,
      cell: ({ id }) => <LivePnl tally={tally} id={id} className="font-semibold" />,
    },
    selfProfitLoss: {
      key: "selfProfitLoss",
      title: "Self P/L",
      width: 120,
      align: "right",
      value: ({ id }) => -(tally.entry(id)?.sharing_pf ?? 0),
      cell: ({ id }) => <LivePnl share tally={tally} id={id} className="font-semibold" />,
    },
    ltt: {
      key: "ltt",
      title: "LTT/LUT",
      width: 108,
      align: "right",
      value: ({ symbol_id }) => lastQuote(symbol_id)?.Timestamp,
      cell: ({ symbol_id }) => (
        <span className={MOMENT}>
          <LastTickTime symbol_id={symbol_id} />
        </span>
      ),
    },
  }) satisfies Record<string, Column<Position>>;
