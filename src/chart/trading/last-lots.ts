import { useEffect, useState } from "react";
import { readDecimal } from "@/core/format/decimal";
import { deviceStore, windowStore } from "@/core/platform/storage";
import { getSession } from "@/core/session/session";

const KEY = "zr4LastLots";

/** The lots last ordered from the chart or a trading layout, as they were typed. */
export const lastLots = (): string => deviceStore.get(KEY) || "1.00";

/** A text that was refused does not replace the size that the user trades. */
export function storeLastLots(lots: string): void {
  if (readDecimal(lots) !== undefined) deviceStore.set(KEY, lots);
}

/**
 * The lots in the chart's own field. For the named `visit` they outlast a reload, since phones drop the page while another
 * app is open, and a frame that is rebuilt for other segments.
 */
export function useChartLots(visit?: string): [lots: string, setLots: (lots: string) => void] {
  const [login] = useState(() => getSession().token.slice(-12));
  const key = visit && `chart_lots ${login} ${visit}`;
  const [lots, setLots] = useState(() => (key && windowStore.get(key)) ?? lastLots());
  useEffect(() => {
    if (!key) return;
    windowStore.set(key, lots);
    // A rebuilt chart has read them by then.
    return () => windowStore.remove(key);
  }, [key, lots]);
  return [lots, setLots];
}
