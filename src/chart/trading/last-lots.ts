import { deviceStore } from "@/core/platform/storage";
import { typedQuantity } from "@/trading";

const KEY = "zr4LastLots";

/** The lots last ordered from the chart or a trading layout, as they were typed. */
export const lastLots = (): string => typedQuantity("lot", deviceStore.get(KEY) ?? "").text || "1.00";

export const storeLastLots = (lots: string): void => void deviceStore.set(KEY, lots);
