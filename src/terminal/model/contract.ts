/*
 * Turns an instrument and a quote into pairs of label and value, ready to be listed. There are
 * three lists: the contract's terms, a specification that begins with those same terms and adds to
 * them, and the day's statistics. Each list takes its number of digits from `quoteDigits`, so its
 * prices share one precision. The functions keep no state, so a new quote needs a new call.
 */
import { priceText } from "@/chart";
import type { QuoteTick } from "@/core/channel/quotes";
import { fixed, formatMoney, roundTo } from "@/core/format/numbers";
import { dayChange, dayPercent } from "@/core/live/day-change";
import { text } from "@/core/read";
import { toPoints } from "./deals";
import { type Listing, quoteDigits } from "./instruments";

type Line = [label: string, value: string];

/**
 * Undefined unless both sides are quoted, as a bid or ask of 0 counts as none. With 2 digits, a
 * bid of 100 and an ask of 100.05 are 5 points apart.
 */
export const spreadPoints = ({ Bid, Ask }: QuoteTick, digits: number): number | undefined =>
  Bid && Ask ? toPoints(Ask - Bid, digits) : undefined;

export function contractLines(instrument: Listing, quote: QuoteTick, missing: string): Line[] {
  const digits = quoteDigits(instrument, quote);
  const spread = spreadPoints(quote, digits);
  // A limit that is not set is read as 0, so 0 gets the placeholder here just as an empty text
  // does.
  const given = (value: string | number) => (value ? text(value) : missing);
  return [
    ["Description", given(instrument.description || instrument.name)],
    ["Exchange", given(instrument.group || instrument.type)],
    ["Digits", text(digits)],
    ["Contract size (lot)", text(instrument.lotSize ?? 1)],
    ["Spread", spread === undefined ? "floating" : `${spread} points`],
    ["Minimal volume", given(instrument.minQty)],
    ["Maximal volume per order", given(instrument.maxPerOrder)],
    ["Total volume limit", given(instrument.maxTotal)],
    ["Margin (intraday)", given(instrument.margin)],
    ["Expiration", given(instrument.lastDay)],
    ["Close only mode", instrument.isCloseOnly ? "Yes" : "No"],
    ["Trade execution", "Market"],
    ["Order types", "Market, Limit, Stop"],
  ];
}

export function specificationLines(instrument: Listing, quote: QuoteTick): Line[] {
  const price = (value?: number) => priceText(value, quoteDigits(instrument, quote));
  return [
    ...contractLines(instrument, quote, "–"),
    ["Stops level", "–"],
    ["Swap", "–"],
    ["GTC mode", "Good till cancelled"],
    ["Open / High / Low", [quote.Open, quote.High, quote.Low].map(price).join(" / ")],
    ["Previous close", price(quote.Previous_Close)],
  ];
}

/**
 * Only the change gets a plus, and a fall brings its own minus: a rise of 1.5 that is 0.75 percent
 * reads "+1.50 (0.75%)" with 2 digits.
 */
function changeText(quote: QuoteTick, digits: number): string {
  const change = dayChange(quote);
  if (change === undefined) return "-";
  const plus = roundTo(change, digits) >= 0 ? "+" : "";
  return `${plus}${fixed(change, digits)} (${fixed(dayPercent(quote) ?? 0)}%)`;
}

export function statisticsLines(instrument: Listing, quote: QuoteTick): Line[] {
  const digits = quoteDigits(instrument, quote);
  const price = (value?: number) => priceText(value, digits);
  // Unlike a limit in the contract's terms, a count of 0 is a real figure and is shown; only an
  // undefined one becomes "-".
  const count = (value?: number) => (value === undefined ? "-" : formatMoney(value, 0));
  return [
    ["Bid", price(quote.Bid)],
    ["Ask", price(quote.Ask)],
    ["Last", price(quote.LTP)],
    ["Open", price(quote.Open)],
    ["High", price(quote.High)],
    ["Low", price(quote.Low)],
    ["Previous close", price(quote.Previous_Close)],
    ["Change", changeText(quote, digits)],
    ["Average price (ATP)", price(quote.ATP)],
    ["Volume", count(quote.TotalVolume)],
    ["Open interest", count(quote.Today_OI)],
    ["Upper circuit", price(quote.UC)],
    ["Lower circuit", price(quote.LC)],
    ["Time", quote.Timestamp || "-"],
  ];
}
