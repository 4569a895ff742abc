import type { QuoteTick } from "../channel/quotes";

/** The last price less the previous close; undefined while either is unknown. */
export const dayChange = ({ LTP, Previous_Close }: QuoteTick): number | undefined =>
  LTP && Previous_Close ? LTP - Previous_Close : undefined;

/** The same in percent. */
export const dayPercent = (tick: QuoteTick): number | undefined => {
  const change = dayChange(tick);
  return change === undefined ? undefined : (change / (tick.Previous_Close as number)) * 100;
};
