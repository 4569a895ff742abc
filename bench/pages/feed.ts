import type { QuoteTick } from "@/core/channel/quotes";
import { dayChange, dayPercent } from "@/core/live/day-change";
import { buildCatalogue, type SymbolRecord } from "../../sandbox/market/catalogue";

/** The event channel of the local broker that the bench has started. */
export const CHANNEL = new URLSearchParams(window.location.search).get("channel") ?? "";

/** 500 tradable symbols. */
export const SYMBOLS: readonly SymbolRecord[] = buildCatalogue(Date.now())
  .map(({ record }) => record)
  .filter(({ status }) => status === 1)
  .slice(0, 500);

type Figure = (tick: QuoteTick) => number | undefined;

/** What a row shows of a quote, in the application and in the hand-written table. */
export const FIGURES: readonly (readonly [title: string, figure: Figure])[] = [
  ["Bid", (tick) => tick.Bid],
  ["Ask", (tick) => tick.Ask],
  ["LTP", (tick) => tick.LTP],
  ["Change", dayChange],
  ["Percent", dayPercent],
  ["Open", (tick) => tick.Open],
  ["High", (tick) => tick.High],
  ["Low", (tick) => tick.Low],
  ["Close", (tick) => tick.Previous_Close],
];
