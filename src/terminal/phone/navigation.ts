import { ArrowLeftRight, ChartCandlestick } from "lucide-react";
import type { PendingOrder } from "@/portfolio";
import type { Listing } from "../model/instruments";
import { GREY_ACTION, type SwipeAction } from "./ui/SwipeRow";

export type SymbolPageMode = "props" | "stats";

/** Where a tab can lead. `trade` and `modify` refuse a read-only login. */
export interface Navigation {
  trade: (instrument: Listing | undefined) => void;
  modify: (order: PendingOrder) => void;
  chart: (instrument: Listing) => void;
  depth: (instrument: Listing) => void;
  symbolPage: (instrument: Listing, mode: SymbolPageMode) => void;
  account: () => void;
  report: () => void;
}

/** The swipe actions of a quote and of a history row. */
export const symbolActions = (open: Navigation, instrument: Listing): SwipeAction[] => [
  { label: "Trade", icon: ArrowLeftRight, className: GREY_ACTION, run: () => open.trade(instrument) },
  { label: "Chart", icon: ChartCandlestick, className: "bg-brand", run: () => open.chart(instrument) },
];
