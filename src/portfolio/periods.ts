import { lastDays, type Preset, week } from "@/core/format/periods";

/** Toasts for a failed load of trades or orders. */
export const PERIOD_TEXTS = {
  refused: "Failed to load trade data stream.",
  network: "Network connection timed out.",
};

/** The quick choices on phones. */
export const usualPeriods = (): Preset[] => [
  { label: "Today", period: lastDays(0) },
  { label: "This week", period: week() },
];
