import { readDecimal } from "@/core/format/decimal";
import { deviceStore } from "@/core/platform/storage";

const KEY = "zr4LastLots";

/** The lots last ordered from the chart or a trading layout, as they were typed. */
export const lastLots = (): string => deviceStore.get(KEY) || "1.00";

/** A text that was refused does not replace the size that the user trades. */
export function storeLastLots(lots: string): void {
  if (readDecimal(lots) !== undefined) deviceStore.set(KEY, lots);
}
