/*
 * Paints the price series and the trade markers through the time and price scales of one frame.
 * The line type strokes the closes; the other types go through the bars twice, first for rising
 * and then for falling ones. Markers are a separate call that works out its own bar for each
 * trade.
 */
import { type Candle, firstIndexFrom } from "../candles";
import { FALLING, RISING } from "../palette";
import type { PricedFrame } from "./frame";
import { strokeValues } from "./indicators";

export function paintPrices(frame: PricedFrame): void {
  const { view, scene, price } = frame;
  if (scene.type === "line") {
    strokeValues(frame, (i) => price.y((view.candles[i] as Candle).close), scene.palette.up, 1.6);
  } else {
    paintBars(frame, true);
    paintBars(frame, false);
  }
}

/** One colour per pass, since changing the fill style costs more than a rectangle. */
function paintBars({ pen, time, price, view, scene }: PricedFrame, rising: boolean): void {
  // A slot of 8 gives a body of 5: at ratio 1 the wick is 1 and the overhang 2 on either side. A
  // slot of 2 gives a body of 1 and no overhang, so only the wick's width is left.
  const bodyWidth = Math.max(1, Math.floor(0.7 * time.barW));
  const wick = pen.size(1);
  // The body extends by whole device pixels to either side, which keeps the wick centred.
  const overhang = Math.max(0, Math.floor(((bodyWidth - wick) * pen.ratio) / 2 + 1e-6)) / pen.ratio;
  const reach = Math.max(2, Math.floor(bodyWidth / 2));
  pen.ctx.fillStyle = rising ? RISING : FALLING;
  for (let i = time.first; i <= time.last; i++) {
    const bar = view.candles[i] as Candle;
    // The comparison of close and open is made first, so a bar that closes where it opened counts
    // as rising and is drawn in just one of the two passes.
    if (bar.close >= bar.open !== rising) continue;
    const x = pen.snap(time.x(i));
    const high = pen.snap(price.y(bar.high));
    const open = pen.snap(price.y(bar.open));
    const close = pen.snap(price.y(bar.close));
    pen.rect(x, high, wick, pen.snap(price.y(bar.low)) - high);
    if (scene.type === "bars") {
      // The open's tick points left and the close's right; both include the wick's width, so no
      // gap shows between them.
      pen.rect(x - reach, open, reach + wick, 1);
      pen.rect(x, close, reach + wick, 1);
    } else {
      pen.rect(x - overhang, Math.min(open, close), wick + 2 * overhang, Math.max(1, Math.abs(open - close)));
    }
  }
}

/** A triangle per trade, on the bar in which it took place. */
export function paintMarkers({ pen: { ctx }, time, price, view, scene, plotWidth }: PricedFrame): void {
  for (const marker of scene.markers) {
    // A trade before the first bar gives index -1, finds no bar and is skipped.
    const index = firstIndexFrom(view.candles, marker.time + 1) - 1;
    const bar = view.candles[index];
    if (!bar) continue;
    const isLast = index === view.candles.length - 1;
    // Past the last bar the marker moves on by whole slots: with 60-second bars, a trade 130
    // seconds after the last bar's start lies two slots to its right.
    const x = time.x(index + (isLast ? Math.floor((marker.time - bar.time) / scene.seconds) : 0)) + 0.5;
    if (x < 0 || x > plotWidth) continue;
    const y = price.y(marker.price);
    // Canvas y grows downwards, so a buy's triangle hangs below its price with the tip up, and a
    // sell's is mirrored above it.
    const down = marker.side === "buy" ? 1 : -1;
    ctx.fillStyle = marker.side === "buy" ? scene.palette.up : scene.palette.down;
    ctx.beginPath();
    ctx.moveTo(x, y + 3 * down);
    ctx.lineTo(x - 5, y + 11 * down);
    ctx.lineTo(x + 5, y + 11 * down);
    ctx.fill();
  }
}
