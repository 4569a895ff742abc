/*
 * Paints each trade line with its label box and price tag, and collects the boxes by which a
 * pointer can find it again. A drag changes the picture in two ways: a dragged order moves with
 * the pointer, while a position stays put and a preview of the drop is added. Both kinds of line
 * share one painter, which reports the height it used.
 */
import { textOn } from "../palette";
import { CLOSE_SQUARE, isSameLine, type LineHitBox, type TradeLine } from "../trade-lines";
import { paintPriceTag } from "./axes";
import type { PricedFrame } from "./frame";

const BOX_HEIGHT = 18;
const PADDING = 6;
const GAP = 10;

/** Draws the account's lines and the preview of a drag. Returns where they can be grabbed. */
export function paintTradeLines(frame: PricedFrame): LineHitBox[] {
  const { scene, view, plotWidth } = frame;
  const drag = view.drag?.kind === "line" ? view.drag : undefined;
  // The labels start at 35% of the plot, but move left to keep 260 pixels free, down to a margin
  // of 8: a plot 922 wide gives 322.7, one 300 wide gives 40.
  const left = Math.max(8, Math.min(0.35 * plotWidth, plotWidth - 260));
  const boxes = scene.tradeLines(view.quote).flatMap((line) => {
    // Only the painted copy takes the dragged price. The hit box below keeps the original line,
    // with its price from before the drag.
    const price = drag && line.kind === "order" && isSameLine(line, drag.line) ? drag.price : line.price;
    const y = paintLine(
      frame,
      { ...line, price },
      { left, square: CLOSE_SQUARE, isActive: isSameLine(line, view.hover) },
    );
    return y === undefined ? [] : { line, left, y };
  });
  // The preview gets no hit box, so it can't be grabbed itself.
  const preview = drag?.moved && drag.line.kind === "position" && scene.dropPreview(drag.price, view.quote);
  if (preview)
    paintLine(frame, preview, { left: Math.max(8, plotWidth / 2 - 60), square: 0, isActive: true });
  return boxes;
}

interface LineStyle {
  left: number;
  /** Width of the close square. */
  square: number;
  isActive: boolean;
}

/** Returns the line's y, or nothing when it is out of view. */
function paintLine(
  frame: PricedFrame,
  line: TradeLine,
  { left, square, isActive }: LineStyle,
): number | undefined {
  const { pen, plotWidth, mainHeight, scene } = frame;
  const { color, label, extra } = line;
  const y = Math.round(frame.price.y(line.price));
  // The label reaches 9 pixels above and below the line, so at the top it slides out of view
  // before the line is dropped.
  if (y < -10 || y > mainHeight) return undefined;
  pen.horizontal(y, 0, plotWidth, color, {
    width: isActive ? 2 : 1,
    dash: line.kind === "order" ? [6, 4] : undefined,
  });

  const labelWidth = pen.measure(label, true);
  // With a close square of 18, a label 40 wide and an extra 30 wide, this is 18 + 40 + 12 + 40 =
  // 110.
  const width = Math.ceil(square + labelWidth + 2 * PADDING + (extra ? pen.measure(extra, true) + GAP : 0));
  const top = y - BOX_HEIGHT / 2;
  const labelX = left + square + PADDING;
  pen.box(left, top, width, BOX_HEIGHT, color);
  // The panel colour covers all but a border of one pixel and the close square, which therefore
  // keeps the line's colour. Without a square, the left border is one pixel too.
  pen.box(left + (square || 1), top + 1, width - (square || 1) - 1, BOX_HEIGHT - 2, scene.palette.panel);
  if (square) pen.text("×", left + square / 2, y, textOn(color), { align: "center", bold: true });
  pen.text(label, labelX, y + 0.5, color, { bold: true });
  pen.text(extra, labelX + labelWidth + GAP, y + 0.5, line.extraColor, { bold: true });
  paintPriceTag(frame, line.price, color);
  return y + 0.5;
}
