/** The candle chart and what a host needs around it. The chart's own code loads with its first use. */
import { lazyView } from "@/core/lazy";

export type { ChartHandle } from "./CandleChart";
export { useOrderLists } from "./data/useOrderLists";
export type { ChartObject, DrawingTool } from "./engine/objects";
export type { ChartPalette } from "./engine/palette";
export { CHART_TIMEFRAMES } from "./engine/timeframes";
export type { ChartType } from "./engine/viewport";
export { INDICATOR_CATALOGUE, INDICATOR_GROUPS, indicatorsOf, indicatorTitle } from "./indicators/catalogue";
export { formatLots, pipSize, priceDigits, priceText } from "./prices";
export { useOutcome } from "./screen/outcome";
export { readChartType, readIndicators } from "./screen/settings";
export { ToolButton } from "./screen/ToolButton";
export { rememberChartSymbol } from "./screen/useScreenSymbol";
export {
  closePosition,
  closePositions,
  deletePendingOrder,
  deletePendingOrders,
  type OrderActionResult,
  placeOrder,
  READ_ONLY_RESULT,
  useIsTrading,
} from "./trading/actions";
export { lastLots, storeLastLots } from "./trading/last-lots";

/**
 * A static import or a plain re-export of the component would pull its module into whatever
 * imports this index, and the dynamic import avoids that. ChartHandle can still be exported from
 * the same module above, because a type-only export is erased and loads nothing. The component
 * must stay that module's default export, which is how Chart.tsx also imports it.
 */
export const CandleChart = lazyView(() => import("./CandleChart"));
