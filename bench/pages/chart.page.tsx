/*
 * Renders the application's chart, read-only and without deals, on the bench's channel. The
 * channel is opened before the chart is rendered.
 */
import { createRoot } from "react-dom/client";
import { CandleChart } from "@/chart";
import { getSocket, openChannel } from "@/core/channel/channel";
import { INDICATORS, PALETTE, SYMBOL, TIMEFRAME } from "./chart-setup";
import { CHANNEL } from "./feed";
import "@/core/theme/theme.css";

const NO_DEALS = {
  positions: [],
  openOrders: [],
  history: [],
  loaded: { orders: true },
  exposureIn: () => ({}),
};

export default function showChart(root: HTMLElement): void {
  openChannel(CHANNEL);
  root.style.height = "100vh";
  // Lets a script from outside the page end the ticks. `void` keeps the socket out of the result.
  Object.assign(window, { stopMarket: () => void getSocket()?.disconnect() });
  createRoot(root).render(
    <CandleChart
      c={PALETTE}
      d={NO_DEALS}
      symbol={SYMBOL}
      tf={TIMEFRAME}
      type="candles"
      inds={INDICATORS}
      crosshair
      readOnly
      oneClickDefault={false}
      notify={() => {}}
    />,
  );
}
