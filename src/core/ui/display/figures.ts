import type { ReactNode } from "react";
import type { Tone } from "../tones";

/** A headline figure of a screen. */
export interface Figure {
  label: string;
  value: ReactNode;
  tone?: Tone;
}

/** The same figures as "--", for the time before a load has succeeded: a 0 would look like a real value. */
export const notKnown = (figures: readonly Figure[]): Figure[] =>
  figures.map(({ label }) => ({ label, value: "--" }));
