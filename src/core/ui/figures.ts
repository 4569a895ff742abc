import type { ReactNode } from "react";

/** In the colours of what is bought or won, of what is sold or lost, or of the brand. */
export type Tone = "buy" | "sell" | "brand";

export const TONE_TEXT: Record<Tone, string> = { buy: "text-buy", sell: "text-sell", brand: "text-brand" };

/** The colour of money won or lost. */
export const toneOf = (amount: number): "buy" | "sell" => (amount < 0 ? "sell" : "buy");

/** One of the figures that a screen is about. */
export interface Figure {
  label: string;
  value: ReactNode;
  tone?: Tone;
}

/** The figures while nothing is known of them: a 0 would be a claim. */
export const notKnown = (figures: readonly Figure[]): Figure[] =>
  figures.map(({ label }) => ({ label, value: "--" }));
