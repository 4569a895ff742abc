import { grouped, roundTo } from "@/core/format/numbers";
import type { PlEntry, Share } from "./entries";

/** The figures of one account or of a whole screen, in whole numbers. */
export interface PlFigures {
  /** These three are from the position holders' side. */
  booked: number;
  live: number;
  net: number;
  /** The viewer's share of the net, and of the live result alone. */
  self: number;
  selfLive: number;
}

/** A share moves against the position holders: their live gain lowers it. */
export const shareOf = ({ booked, percent }: Share, live: number): number =>
  roundTo(booked - (live * percent) / 100, 0);

export const figuresOf = ({ booked, self }: PlEntry, live: number): PlFigures => ({
  booked: roundTo(booked, 0),
  live,
  net: roundTo(booked + live, 0),
  self: shareOf(self, live),
  selfLive: roundTo((-live * self.percent) / 100, 0),
});

/** Totals add the rounded figures, so that they are the sum of the rows as shown. */
export function sumFigures(rows: readonly PlFigures[]): PlFigures {
  const sum = { booked: 0, live: 0, net: 0, self: 0, selfLive: 0 };
  for (const row of rows) {
    sum.booked += row.booked;
    sum.live += row.live;
    sum.net += row.net;
    sum.self += row.self;
    sum.selfLive += row.selfLive;
  }
  return sum;
}

/** How an amount is marked and coloured. */
export interface AmountRule {
  /** `minus` marks a negative value. `gain` marks a gain with "+", and `gainOrLoss` also a loss with "-". */
  sign: "none" | "minus" | "gain" | "gainOrLoss";
  /** The values that count as a gain and get the buy colour; by default those from 0 upwards. */
  gain?: ">=0" | "<=0" | ">0";
}

export function isGain(value: number, { gain = ">=0" }: AmountRule): boolean {
  if (gain === "<=0") return value <= 0;
  return gain === ">0" ? value > 0 : value >= 0;
}

export function amountText(value: number, rule: AmountRule): string {
  if (rule.sign === "minus") return grouped(value);
  const magnitude = grouped(Math.abs(value));
  if (rule.sign === "none") return magnitude;
  if (isGain(value, rule)) return `+${magnitude}`;
  return rule.sign === "gainOrLoss" ? `-${magnitude}` : magnitude;
}

/** Upper, own and lower percentage. A broker sees the first two as one. */
export function sharingRatio({ upper, self, lower }: PlEntry, isBroker = false): string {
  const above = isBroker ? [roundTo(upper.percent + self.percent, 6)] : [upper.percent, self.percent];
  return [...above, lower.percent].map((percent) => `${percent}%`).join(" | ");
}
