import type { Tone } from "../ui/tones";
import { fixed, type Grouping, grouped, roundTo } from "./numbers";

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

/** How an amount is written and coloured. */
export interface AmountRule extends AmountFormat {
  /** One colour for every amount, or how to find it (`toneOf`, `signTone`) from the amount as it is written. */
  tone: Tone | ((amount: number) => Tone);
}

/** The sign follows the rounded amount, so -0.001 is written like 0. */
export function formatAmount(value: number, format: AmountFormat = {}): string {
  const {
    sign = "minusOnly",
    decimals = 2,
    maxDecimals = decimals,
    grouping = "indian",
    reversed = false,
  } = format;
  const amount = roundTo(reversed ? -value : value, maxDecimals);
  const magnitude = Math.abs(amount);
  const digits =
    grouping === "none" ? fixed(magnitude, maxDecimals) : grouped(magnitude, decimals, maxDecimals, grouping);
  return PREFIXES[sign][amount > 0 ? 0 : amount < 0 ? 2 : 1] + digits;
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

/** The magnitude followed by "Cr" from 0 upwards and "Dr" below. */
export const formatCrDr = (value: number, format: Omit<AmountFormat, "sign" | "reversed"> = {}): string =>
  `${formatAmount(value, { ...format, sign: "none" })} ${value < 0 ? "Dr" : "Cr"}`;
