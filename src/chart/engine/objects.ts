import { deviceStore } from "@/core/platform/storage";
import { num, record, records, text } from "@/core/read";

const ONE_POINT_TOOLS = ["hline", "hray", "vline", "cross"] as const;
export type DrawingTool = (typeof ONE_POINT_TOOLS)[number] | "trend" | "ray" | "extended" | "arrow" | "fib";

export const isOnePoint = (type: string): boolean => ONE_POINT_TOOLS.some((tool) => tool === type);

/** A time in epoch seconds and a price. */
export interface Anchor {
  t: number;
  p: number;
}

export interface Shape {
  /** A drawing tool; any other type with two anchors is drawn as a trend line. */
  type: string;
  a: Anchor;
  b?: Anchor;
}

/** A drawing. It belongs to the symbol and shows on every timeframe. */
export interface ChartObject extends Shape {
  id: number;
}

function readAnchor(value: unknown): Anchor | undefined {
  const { t, p } = record(value);
  const anchor = { t: num(t, Number.NaN), p: num(p, Number.NaN) };
  return Number.isNaN(anchor.t + anchor.p) ? undefined : anchor;
}

const storageKey = (symbolId: string) => `metaObjs_${symbolId}`;

/** A damaged entry is skipped; the others are kept. */
export const loadObjects = (symbolId: string): ChartObject[] =>
  records(deviceStore.json(storageKey(symbolId))).flatMap((stored) => {
    const [type, a, b] = [text(stored.type), readAnchor(stored.a), readAnchor(stored.b)];
    return a && (b || isOnePoint(type)) ? { id: num(stored.id), type, a, b } : [];
  });

export const storeObjects = (symbolId: string, objects: readonly ChartObject[]): boolean =>
  deviceStore.set(storageKey(symbolId), JSON.stringify(objects));
