/*
 * Shows 5,000 made-up positions in the application's table under their total, valued live from the
 * channel. `Positions` connects them to the shared tally `masterPl`, from which the total line and
 * the P/L cells read. `window.totalError` later compares that tally with a fresh sum, and ends the
 * feed to do so.
 */
import { createRoot } from "react-dom/client";
import { getSocket, openChannel } from "@/core/channel/channel";
import { lastQuote } from "@/core/channel/quotes";
import { formatMoney, roundTo } from "@/core/format/numbers";
import { LivePnl } from "@/core/live/LivePnl";
import { LivePrice } from "@/core/live/LivePrice";
import type { Column } from "@/core/table/columns";
import { asMoney } from "@/core/table/columns";
import { DataTable } from "@/core/table/DataTable";
import { computeLivePnl, type ValuedPosition } from "@/core/valuation/positions";
import { masterPl, usePlSums } from "@/core/valuation/tally";
import { useLiveValuation } from "@/core/valuation/useLiveValuation";
import { CHANNEL, SYMBOLS } from "./feed";
import "@/core/theme/theme.css";

/**
 * The values follow from the index alone, so they repeat from run to run. With 500 symbols each
 * one is held by ten positions, and index 0 gives a sell of 1 at 100 with a factor of 83.25.
 */
const POSITIONS: readonly ValuedPosition[] = Array.from({ length: 5000 }, (_, index) => ({
  id: index + 1,
  symbolId: SYMBOLS[index % SYMBOLS.length]?.symbol_id ?? 0,
  side: index % 3 ? "buy" : "sell",
  rate: 100 + (index % 700) * 1.35,
  qty: 1 + (index % 90),
  factor: index % 7 ? 1 : 83.25,
  sharing: index % 100,
}));

const COLUMNS: readonly Column<ValuedPosition>[] = [
  { key: "id", title: "Position", value: ({ id }) => id },
  { key: "qty", title: "Qty", align: "right", value: ({ qty }) => qty },
  { key: "rate", title: "Rate", align: "right", value: ({ rate }) => rate, format: asMoney },
  {
    key: "live",
    title: "Live rate",
    align: "right",
    cell: ({ symbolId, side }) => <LivePrice symbolId={symbolId} side={side} flash="text" />,
  },
  { key: "pf", title: "P/L", align: "right", cell: ({ id }) => <LivePnl tally={masterPl} id={id} /> },
];

const keyOf = ({ id }: ValuedPosition) => id;

/**
 * Reads the sums in a component of its own, so that this subscription does not render the table
 * again.
 */
function Total() {
  return <p className="p-3 font-semibold">Total P/L {formatMoney(usePlSums(masterPl).total)}</p>;
}

function Positions() {
  useLiveValuation(masterPl, POSITIONS);
  return (
    <div className="flex h-dvh flex-col">
      <Total />
      <DataTable label="Positions" className="flex-1" columns={COLUMNS} rows={POSITIONS} rowKey={keyOf} />
    </div>
  );
}

/** Stops the feed and compares the running total with a fresh sum over every position's last quote. */
async function error(): Promise<number> {
  getSocket()?.disconnect();
  // Gives ticks that came in before the disconnect time to reach the tally.
  await new Promise((settled) => setTimeout(settled, 1000));
  const total = POSITIONS.reduce((sum, position) => {
    // Rounds each position before adding it. One without a quote or a computable P/L adds 0.
    return sum + roundTo(computeLivePnl(position, lastQuote(position.symbolId) ?? {}) ?? 0);
  }, 0);
  return roundTo(masterPl.getSums().total - total);
}

export default function showPositions(root: HTMLElement): void {
  openChannel(CHANNEL);
  createRoot(root).render(<Positions />);
  // The valuation case calls this function by its name on `window`.
  Object.assign(window, { totalError: error });
}
