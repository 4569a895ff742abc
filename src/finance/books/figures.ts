/*
 * Turns book amounts into labelled, coloured figures and gives each entry its tone.
 */
import { type AmountFormat, formatAmount } from "@/core/format/numbers";
import type { Figure } from "@/core/ui/display/figures";
import { type Tone, toneOf } from "@/core/ui/tones";
import { type BookEntry, isInflow, kindOf } from "./entries";

/** Two decimals, and a third where the amount has one. */
export const bookAmount = (amount: number, sign?: AmountFormat["sign"]): string =>
  formatAmount(amount, { maxDecimals: 3, sign });

export const inflowFigure = (label: string, amount: number): Figure => ({
  label,
  value: bookAmount(amount, "plusFromZero"),
  tone: "buy",
});

/**
 * Takes the outflow as a positive amount and negates it, so 50 is shown as -50.
 */
export const outflowFigure = (label: string, amount: number, tone: Tone = "sell"): Figure => ({
  label,
  value: bookAmount(-amount),
  tone,
});

/**
 * The tone must follow the spread, or the fixed "buy" of inflowFigure would win.
 */
export const netFigure = (label: string, amount: number): Figure => ({
  ...inflowFigure(label, amount),
  tone: toneOf(amount),
});

/**
 * Cash withdrawals are tested first, since isInflow is false for them and they would end up as
 * "sell".
 */
export function entryTone(entry: BookEntry): Tone {
  if (kindOf(entry) === "cashWithdraw") return "warning";
  return isInflow(entry) ? "buy" : "sell";
}
