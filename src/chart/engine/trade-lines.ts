import type { Point } from "./scales";

/** A position or a pending order, drawn as a labelled line at its price. */
export interface TradeLine {
  kind: "position" | "order";
  id: string;
  price: number;
  color: string;
  label: string;
  /** Profit or loss; empty when there is none to show. */
  extra: string;
  extraColor: string;
}

export const CLOSE_SQUARE = 18;

export interface LineHitBox {
  line: TradeLine;
  /** Where the label box, and so its close square, begins. */
  left: number;
  y: number;
}

export const isSameLine = (a: TradeLine, b: TradeLine | undefined): boolean =>
  a.kind === b?.kind && a.id === b.id;

/** The nearest line within reach, anywhere along its width. Fingers get a wider reach. */
export function findLine(
  boxes: readonly LineHitBox[],
  { x, y }: Point,
  isTouch: boolean,
): { line: TradeLine; isOnClose: boolean } | undefined {
  const distance = (box: LineHitBox) => Math.abs(box.y - y);
  const [nearest] = boxes
    .filter((box) => distance(box) < (isTouch ? 14 : 7))
    .sort((a, b) => distance(a) - distance(b));
  if (!nearest) return undefined;
  const slack = isTouch ? 6 : 0;
  return {
    line: nearest.line,
    isOnClose: x >= nearest.left - slack && x <= nearest.left + CLOSE_SQUARE + slack,
  };
}
