import { roundTo } from "@/core/format/numbers";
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

/** Upper, own and lower percentage. A broker sees the first two as one. */
export function sharingRatio({ upper, self, lower }: PlEntry, isBroker = false): string {
  const above = isBroker ? [roundTo(upper.percent + self.percent, 6)] : [upper.percent, self.percent];
  return [...above, lower.percent].map((percent) => `${percent}%`).join(" | ");
}
