import { formatSignedMoney, roundTo } from "@/core/format/numbers";
import { type AmountFormat, formatAmount } from "@/core/format/signs";
import { type Tone, toneOf } from "@/core/ui/tones";

export interface TonedText {
  value: string;
  tone: Tone;
  /** A loss that only the colour shows. */
  hidesMinus?: boolean;
}

/** How a settlement formats and colours one kind of amount. */
export type SignRule = (amount: number) => TonedText;

const signed: SignRule = (amount) => ({
  value: formatSignedMoney(amount),
  tone: toneOf(roundTo(amount)),
});

const plusOnly: SignRule = (amount) => {
  const { value, tone } = signed(amount);
  return { value: value.replace("-", ""), tone, ...(tone === "sell" && { hidesMinus: true }) };
};

const inTone =
  (tone: Tone, sign: AmountFormat["sign"]): SignRule =>
  (amount) => ({ value: formatAmount(amount, { sign }), tone });

export const SIGNS = {
  signed,
  /** A loss shows only in its colour. */
  plusOnly,
  /** The same two from the upline's side, which gains what the clients lose. */
  upline: (amount) => signed(-amount),
  uplinePlusOnly: (amount) => plusOnly(-amount),
  income: inTone("buy", "plusFromZero"),
  unsignedIncome: inTone("buy", "none"),
  cost: inTone("sell", "minusOnly"),
  unsignedCost: inTone("sell", "none"),
} satisfies Record<string, SignRule>;

export const applyRule = (amount: number | undefined, rule: SignRule): TonedText =>
  amount === undefined ? { value: "--", tone: "neutral" } : rule(amount);

/** The line under a figure, for an amount above and below 0. */
export type Advice = readonly [above: string, below: string];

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
  rule: SignRule,
  advice?: Advice,
): StripFigure {
  const figure = { label, ...applyRule(amount, rule) };
  if (!advice || amount === undefined) return figure;
  if (roundTo(amount) === 0) return { ...figure, advice: { value: "● Zero Balance", tone: "neutral" } };
  return { ...figure, advice: { value: advice[amount > 0 ? 0 : 1], tone: figure.tone } };
}
