import { num } from "../read";
import type { Tone } from "../ui/tones";

/** Rounds halves away from zero on the decimal figure: 1.005 gives 1.01, -0.125 gives -0.13. Never returns -0. */
export function roundTo(value: number, decimals = 2): number {
  const scale = 10 ** decimals;
  const exact = Math.abs(value) * scale;
  // Compensates for halves that floating point stores slightly too low. The cap keeps large values exact.
  const rounded = Math.round(exact + Math.min(exact * 1e-14, 0.1)) / scale;
  return value < 0 && rounded !== 0 ? -rounded : rounded;
}

export const clamp = (value: number, min: number, max: number): number => Math.max(min, Math.min(value, max));

/** Crypto is traded in fractions this small. */
export const QUANTITY_DECIMALS = 8;

/** The total of a column. Rounded far below a cent, so that floating-point error cannot give a sum of 0 a sign. */
export function sumOf<Row>(rows: readonly Row[], amountOf: (row: Row) => number, decimals = 6): number {
  const sum = rows.reduce((total, row) => total + amountOf(row), 0);
  return roundTo(sum, decimals);
}

const finite = (value: number): number => (Number.isFinite(value) ? value : 0);

const formats = new Map<string, Intl.NumberFormat>();

/** "device" groups digits as the device's language does. */
const LOCALES = { indian: "en-IN", device: undefined };
export type Grouping = keyof typeof LOCALES;

/** Indian digit grouping with `least` to `most` decimals. Halves round away from zero; never "-0.00" or "NaN". */
export function grouped(value: number, least = 0, most = least, grouping: Grouping = "indian"): string {
  const key = `${grouping}-${least}-${most}`;
  let format = formats.get(key);
  if (!format) {
    format = new Intl.NumberFormat(LOCALES[grouping], {
      minimumFractionDigits: least,
      maximumFractionDigits: most,
    });
    formats.set(key, format);
  }
  return format.format(roundTo(finite(value), most));
}

/** Fixed decimals without grouping: 1234.5 is "1234.50". Rounds like `grouped`. */
export const fixed = (value: number, decimals = 2): string =>
  roundTo(finite(value), decimals).toFixed(decimals);

/** The prefix of a positive, a zero and a negative amount. With "plusOnly", a loss shows by its colour alone. */
const PREFIXES = {
  plusFromZero: ["+", "+", "-"],
  plusAboveZero: ["+", "", "-"],
  plusOnly: ["+", "+", ""],
  minusOnly: ["", "", "-"],
  none: ["", "", ""],
} as const;

/** How an amount is written, as plain data that a screen's descriptor can hold. */
export interface AmountFormat {
  /** Defaults to "minusOnly". */
  sign?: keyof typeof PREFIXES;
  /** Defaults to 2. */
  decimals?: number;
  /** Further decimals are shown only when the amount has them. */
  maxDecimals?: number;
  /** Defaults to "indian". */
  grouping?: Grouping | "none";
  /** Shows the amount from the other side: what the clients gain is a loss of their upline. */
  reversed?: boolean;
}

/**
 * Writes an amount of money; below are short names for the usual forms. The sign follows the rounded amount, so -0.001 is
 * written like 0.
 */
export function formatAmount(value: number, format: AmountFormat = {}): string {
  const {
    sign = "minusOnly",
    decimals = 2,
    maxDecimals = decimals,
    grouping = "indian",
    reversed = false,
  } = format;
  const amount = roundTo(finite(reversed ? -value : value), maxDecimals);
  const magnitude = Math.abs(value);
  const digits =
    grouping === "none" ? fixed(magnitude, maxDecimals) : grouped(magnitude, decimals, maxDecimals, grouping);
  return PREFIXES[sign][amount > 0 ? 0 : amount < 0 ? 2 : 1] + digits;
}

/** Whether a written figure is 0, which is no loss, whatever its colour. */
export const readsZero = (figure: string): boolean => !/[1-9]/.test(figure);

/** 1234567.891 is "12,34,567.89". */
export const formatMoney = (value: number, decimals = 2): string => formatAmount(value, { decimals });

/** Money with a leading "+" from 0 upwards. */
export const formatSignedMoney = (value: number, decimals = 2): string =>
  formatAmount(value, { decimals, sign: "plusFromZero" });

/** Money without its sign, for where a colour or a word gives the direction. */
export const formatMagnitude = (value: number): string => formatAmount(value, { sign: "none" });

/** Up to three decimals, without trailing zeros: 125000.5 is "1,25,000.5". */
export const formatTrimmed = (value: number): string => formatAmount(value, { decimals: 0, maxDecimals: 3 });

/** The amount of a deposit or withdrawal, with its paise if it has any: "2,500", "2,500.50". */
export const formatTransfer = (value: number, grouping?: Grouping): string =>
  formatAmount(value, { decimals: Number.isInteger(roundTo(value)) ? 0 : 2, maxDecimals: 2, grouping });

/** The magnitude followed by "Cr" from 0 upwards and "Dr" below. */
export const formatCrDr = (value: number, format: Omit<AmountFormat, "sign" | "reversed"> = {}): string =>
  `${formatAmount(value, { ...format, sign: "none" })} ${value < 0 ? "Dr" : "Cr"}`;

const LAKH = 100_000;
const CRORE = 10_000_000;

/** The magnitude in lakhs or crores: "2.50 L", "1.00 Cr". The caller adds the sign. */
export function formatAmountShort(value: number): string {
  const magnitude = Math.abs(finite(value));
  if (magnitude >= CRORE) return `${fixed(magnitude / CRORE)} Cr`;
  if (magnitude >= LAKH) return `${fixed(magnitude / LAKH)} L`;
  return grouped(magnitude, 2);
}

/** A price with its symbol's decimals, which may arrive as text; "--" without a price. */
export function formatPrice(price: number | undefined, digit: unknown, fallbackDigits = 0): string {
  if (price === undefined || !Number.isFinite(price)) return "--";
  return price.toFixed(digitsOf(digit, fallbackDigits));
}

/** A symbol's number of decimals as a whole number that every formatter accepts. */
export function digitsOf(digit: unknown, fallback = 0): number {
  return clamp(Math.trunc(num(digit, fallback)), 0, 10);
}

/** How an amount is written and coloured. */
export interface AmountRule extends AmountFormat {
  /** One colour for every amount, or how to find it (`toneOf`, `signTone`) from the amount as it is written. */
  tone: Tone | ((amount: number) => Tone);
}

export const amountTone = (value: number, { tone, reversed }: AmountRule): Tone =>
  typeof tone === "function" ? tone(roundTo(reversed ? -value : value)) : tone;

export interface TonedText {
  value: string;
  tone: Tone;
}

/** The amount's text and colour; a muted "--" where there is none. */
export const tonedAmount = (amount: number | undefined, rule: AmountRule): TonedText =>
  amount === undefined
    ? { value: "--", tone: "neutral" }
    : { value: formatAmount(amount, rule), tone: amountTone(amount, rule) };
