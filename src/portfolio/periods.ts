import { lastDays, type Preset, week } from "@/core/format/periods";

/** What is told when a period's trades or orders do not come. */
export const PERIOD_TEXTS = {
  refused: "Failed to load trade data stream.",
  network: "Network connection timed out.",
};

/** The periods that a phone offers by one tap. */
export const usualPeriods = (): Preset[] => [
  { label: "Today", period: lastDays(0) },
  { label: "This week", period: week() },
];
