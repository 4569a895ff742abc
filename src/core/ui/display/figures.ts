import type { ReactNode } from "react";
import { formatSignedMoney } from "../../format/numbers";
import { type Tone, toneOf } from "../tones";

/** A headline figure of a screen. */
export interface Figure {
  label: string;
  value: ReactNode;
  tone?: Tone;
}

/** A profit or loss with its sign and in its colour. */
export const pnlFigure = (label: string, amount: number): Figure => ({
  label,
  value: formatSignedMoney(amount),
  tone: toneOf(amount),
});

/** The same figures as "--", for the time before a load has succeeded: a 0 would look like a real value. */
export const notKnown = (figures: readonly Figure[]): Figure[] =>
  figures.map(({ label }) => ({ label, value: "--" }));
