import { fixed, grouped, roundTo } from "./numbers";

/** The prefix of a positive, a zero and a negative amount. */
const PREFIXES = {
  plusFromZero: ["+", "+", "-"],
  plusAboveZero: ["+", "", "-"],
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
  /** Leaves out the digit grouping. */
  plain?: boolean;
}

/** The sign follows the rounded amount, so -0.001 is written like 0. */
export function formatAmount(value: number, format: AmountFormat = {}): string {
  const { sign = "minusOnly", decimals = 2, maxDecimals = decimals, plain } = format;
  const amount = roundTo(value, maxDecimals);
  const magnitude = Math.abs(amount);
  const digits = plain ? fixed(magnitude, maxDecimals) : grouped(magnitude, decimals, maxDecimals);
  return PREFIXES[sign][amount > 0 ? 0 : amount < 0 ? 2 : 1] + digits;
}

/** The magnitude followed by "Cr" from 0 upwards and "Dr" below. */
export const formatCrDr = (value: number, format: Omit<AmountFormat, "sign"> = {}): string =>
  `${formatAmount(value, { ...format, sign: "none" })} ${value < 0 ? "Dr" : "Cr"}`;
