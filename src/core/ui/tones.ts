/** The colours that carry a meaning. "buy" also stands for a gain or a good state, "sell" for a loss or a bad one. */
export type Tone = "neutral" | "brand" | "buy" | "sell" | "warning" | "purple" | "blue";

export const TONE_TEXT: Record<Tone, string> = {
  neutral: "text-muted",
  brand: "text-brand",
  buy: "text-buy",
  sell: "text-sell",
  warning: "text-warning",
  purple: "text-purple-700 dark:text-purple-300",
  blue: "text-blue-700 dark:text-blue-300",
};

/** Text on a light background of the same colour: badges and icon tiles. */
export const TONE_TINT: Record<Tone, string> = {
  neutral: "bg-well text-muted",
  brand: "bg-brand/10 text-brand",
  buy: "bg-buy/10 text-buy",
  sell: "bg-sell/10 text-sell",
  warning: "bg-warning/10 text-warning",
  purple: "bg-purple-500/10 text-purple-700 dark:text-purple-300",
  blue: "bg-blue-500/10 text-blue-700 dark:text-blue-300",
};

/** The colour of a profit or loss; 0 counts as a profit. */
export const toneOf = (amount: number): "buy" | "sell" => (amount < 0 ? "sell" : "buy");

/** Like `toneOf`, except that 0 counts as a loss. */
export const toneAboveZero = (amount: number): "buy" | "sell" => (amount > 0 ? "buy" : "sell");

/** Like `toneOf`, except that 0 is neither. */
export const signTone = (amount: number): Tone => (amount === 0 ? "neutral" : toneOf(amount));

/** The text colour of a gain or a loss. Unlike with `toneOf`, 0 keeps the colour around it. */
export const signClass = (amount = 0): string => (amount === 0 ? "" : TONE_TEXT[toneOf(amount)]);
