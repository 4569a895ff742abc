/*
 * Holds the sign and tone rules for settlement amounts and builds the figures of a strip.
 * stripFigure formats the amount by a rule, then picks one of two advice lines from the amount's
 * own sign.
 */
import { type AmountRule, roundTo, type TonedText, tonedAmount } from "@/core/format/numbers";
import { toneOf } from "@/core/ui/tones";

export const SIGNS = {
  signed: { sign: "plusFromZero", tone: toneOf },
  plusOnly: { sign: "plusOnly", tone: toneOf },
  /** The same two from the upline's side, which gains what the clients lose. */
  upline: { sign: "plusFromZero", tone: toneOf, reversed: true },
  uplinePlusOnly: { sign: "plusOnly", tone: toneOf, reversed: true },
  income: { sign: "plusFromZero", tone: "buy" },
  unsignedIncome: { sign: "none", tone: "buy" },
  cost: { tone: "sell" },
  unsignedCost: { sign: "none", tone: "sell" },
} satisfies Record<string, AmountRule>;

/** The line under a figure, for an amount above and below 0. */
export type Advice = readonly [above: string, below: string];

/**
 * Advice is picked before any reversal, so a figure shown by an upline rule takes the BELOW_ZERO
 * pair: 150 reads "-150.00" and "▼ Net Loss".
 */
export const PROFIT_ABOVE_ZERO: Advice = ["▲ Net Profit", "▼ Net Loss"];
export const PROFIT_BELOW_ZERO: Advice = ["▼ Net Loss", "▲ Net Profit"];
export const takeFrom = (party: string): Advice => [`▼ Take from ${party}`, `▲ Pay to ${party}`];
export const payTo = (party: string): Advice => [`▲ Pay to ${party}`, `▼ Take from ${party}`];

export interface StripFigure extends TonedText {
  label: string;
  advice?: TonedText;
}

export function stripFigure(
  label: string,
  amount: number | undefined,
  rule: AmountRule,
  advice?: Advice,
): StripFigure {
  const figure = { label, ...tonedAmount(amount, rule) };
  // A missing amount gets no advice, since it is not a balance of zero.
  if (!advice || amount === undefined) return figure;
  // Rounding first keeps 0.004, shown as 0.00, from being called a profit.
  if (roundTo(amount) === 0) return { ...figure, advice: { value: "● Zero Balance", tone: "neutral" } };
  return { ...figure, advice: { value: advice[amount > 0 ? 0 : 1], tone: figure.tone } };
}
