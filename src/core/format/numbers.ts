import { num } from "../read";

/** Rounds as a person does on paper: 1.005 gives 1.01, -0.125 gives -0.13, and never -0. */
export function roundTo(value: number, decimals = 2): number {
  const scale = 10 ** decimals;
  const exact = Math.abs(value) * scale;
  // Lifts a half that binary holds a hair too low, and nothing else, however large the value is.
  const rounded = Math.round(exact + Math.min(exact * 1e-14, 0.1)) / scale;
  return value < 0 && rounded !== 0 ? -rounded : rounded;
}

const formats = new Map<string, Intl.NumberFormat>();

/** Indian digit grouping with between `least` and `most` decimals; halves away from zero, never "-0.00". */
export function grouped(value: number, least = 0, most = least): string {
  const key = `${least}-${most}`;
  let format = formats.get(key);
  if (!format) {
    format = new Intl.NumberFormat("en-IN", { minimumFractionDigits: least, maximumFractionDigits: most });
    formats.set(key, format);
  }
  const text = format.format(value);
  return /^-[0.,]*$/.test(text) ? text.slice(1) : text;
}

/** Money with Indian digit grouping: 1234567.891 is 12,34,567.89. Nothing and "" count as 0; other text gives NaN. */
export function formatMoney(value: unknown, decimals = 2): string {
  return grouped(value ? Number(value) : 0, decimals);
}

/** Money with a leading "+" from 0 upwards. */
export function formatSignedMoney(value: unknown, decimals = 2): string {
  const isUpward = value !== undefined && Number(value) >= 0;
  return (isUpward ? "+" : "") + formatMoney(value, decimals);
}

/** A price with its symbol's decimals, whatever form they come in; "--" when there is none. */
export function formatPrice(price: number | undefined, digit: unknown, fallbackDigits = 0): string {
  if (price === undefined) return "--";
  return price.toFixed(digitsOf(digit, fallbackDigits));
}

/** A symbol's number of decimals as a whole number that every formatter accepts. */
export function digitsOf(digit: unknown, fallback = 0): number {
  return Math.min(Math.max(Math.trunc(num(digit, fallback)), 0), 10);
}
