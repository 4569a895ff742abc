/*
 * Draws candles and indicators from the channel on one canvas that covers the window. A single
 * request fetches the candles, from which the indicators are computed once. Ticks, drags and wheel
 * turns then change the shared variables and call `repaint`, which joins them into one `paint` per
 * animation frame.
 */
import { io } from "socket.io-client";
import type { Candle } from "@/chart/engine/candles";
import { computeIndicator, type Indicator } from "@/chart/indicators/compute";
import { INDICATORS, SYMBOL, TIMEFRAME } from "./chart-setup";
import { CHANNEL } from "./feed";

const PANE_HEIGHT = 140;

/** The baseline for the chart: the same candles and indicator series on one canvas, with no axes, grid or text. */
export default function showBareChart(root: HTMLElement): void {
  const canvas = root.appendChild(document.createElement("canvas"));
  canvas.style.cssText = "position: fixed; inset: 0";
  canvas.width = window.innerWidth;
  canvas.height = window.innerHeight;
  const ctx = canvas.getContext("2d", { alpha: false }) as CanvasRenderingContext2D;
  const plotWidth = canvas.width - 78;
  let candles: Candle[] = [];
  let indicators: Indicator[] = [];
  // `barW` is the pixels per candle, `offset` how many candles the view has moved back, and
  // `frame` the id of the waiting frame, or 0 when none waits.
  let [barW, offset, frame] = [8, 0, 0];

  // The newest candle keeps a gap to its right: at 8 pixels a bar and no offset it stands 10.5
  // bars, or 84 pixels, left of `plotWidth`.
  const x = (i: number) => Math.round(plotWidth - (candles.length + 9.5 - i - offset) * barW);
  const scale = (values: number[], top: number, height: number) => {
    const [min, max] = [Math.min(...values), Math.max(...values)];
    return (value: number) => top + ((max - value) / (max - min)) * height;
  };

  function paint() {
    frame = 0;
    // Cuts the list to the candles in view. With 1000 candles, no offset, 8-pixel bars and a plot
    // 800 pixels wide, `from` is 909 and `to` is 1000.
    const to = Math.min(candles.length, Math.ceil(candles.length + 11 - offset));
    const from = Math.max(0, Math.floor(candles.length + 9 - offset - plotWidth / barW));
    const shown = candles.slice(from, to);
    // First the height left for prices, then the upper edge of the next pane: a canvas 900 high
    // with two panes starts at 596.
    let top = canvas.height - 24 - PANE_HEIGHT * indicators.filter(({ pane }) => pane).length;
    const priceY = scale(
      shown.flatMap(({ low, high }) => [low, high]),
      0,
      top,
    );
    const body = Math.max(1, Math.floor(0.7 * barW));
    ctx.fillStyle = "#ffffff";
    ctx.fillRect(0, 0, canvas.width, canvas.height);
    shown.forEach(({ open, high, low, close }, i) => {
      ctx.fillStyle = close >= open ? "#26a69a" : "#ef5350";
      ctx.fillRect(x(from + i), priceY(high), 1, priceY(low) - priceY(high));
      // A candle that closes where it opened would have no height, so it gets one pixel.
      ctx.fillRect(x(from + i) - (body >> 1), priceY(open), body, priceY(close) - priceY(open) || 1);
    });
    ctx.lineWidth = 1.3;
    for (const { pane, series } of indicators) {
      // A pane has its own scale, which includes 0 so that histogram bars have a base inside it.
      // The other indicators share the scale of the prices.
      const y = pane
        ? scale(
            [0, ...series.flatMap(({ values }) => values.slice(from, to).filter(Number.isFinite))],
            top,
            PANE_HEIGHT,
          )
        : priceY;
      top += pane * PANE_HEIGHT;
      for (const { kind, values, color, colors } of series) {
        ctx.beginPath();
        ctx.strokeStyle = color;
        ctx.fillStyle = color;
        values.slice(from, to).forEach((value, i) => {
          if (colors) ctx.fillStyle = colors[from + i] ?? color;
          if (kind === "hist") ctx.fillRect(x(from + i), y(0), body, y(value) - y(0));
          else ctx.lineTo(x(from + i), y(value));
        });
        ctx.stroke();
      }
    }
  }
  const repaint = () => {
    // `paint` resets `frame` before it draws, so a change after that can ask for the next frame.
    if (!frame) frame = requestAnimationFrame(paint);
  };

  canvas.addEventListener("pointermove", ({ buttons, movementX }) => {
    if (!buttons) return;
    offset += movementX / barW;
    repaint();
  });
  canvas.addEventListener("wheel", () => {
    barW = Math.max(2, barW * 0.89);
    repaint();
  });

  const socket = io(CHANNEL);
  socket.emit("giverate", SYMBOL.symbolId);
  socket.emit(
    "get_candles",
    { symbol_id: SYMBOL.symbolId, timeframe: TIMEFRAME, limit: 1000 },
    ({ data }: { data: Candle[] }) => {
      candles = data;
      indicators = INDICATORS.flatMap((id) => computeIndicator(id, candles) ?? []);
      repaint();
    },
  );
  socket.on(`trade${SYMBOL.symbolId}`, ({ LTP }: { LTP: number }) => {
    // Before the candles arrive, the price goes into an object that is thrown away.
    Object.assign(candles.at(-1) ?? {}, { close: LTP });
    repaint();
  });
}
