/*
 * Holds the symbol, timeframe and indicators that both chart pages import, so that their figures
 * can be compared. The palette serves the application's chart alone.
 */
import type { ChartPalette } from "@/chart";
import { readInstrument } from "@/core/symbols/instruments";
import { SYMBOLS } from "./feed";

/** What the chart and its bare baseline both show. */
export const SYMBOL = readInstrument(SYMBOLS[0] ?? {});
export const TIMEFRAME = "1m";
export const INDICATORS = ["ma", "bb", "macd", "rsi", "vol"];

export const PALETTE: ChartPalette = {
  panel: "#ffffff",
  grid: "#f1f2f4",
  line: "#e2e8f0",
  text: "#0f172a",
  sub: "#64748b",
  up: "#0c855d",
  down: "#d23c3c",
  brand: "#2563eb",
  hover: "#f1f2f4",
};
