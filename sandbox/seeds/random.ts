import { noise } from "../market/path.ts";

/** Gives numbers from 0 to 1. */
export type Random = () => number;

/** The same sequence at every start. */
export function seededRandom(seed: number): Random {
  let place = 0;
  return () => (noise(seed, place++) + 1) / 2;
}

export const pick = <T>(choices: readonly T[], random: Random): T =>
  choices[Math.floor(random() * choices.length)] as T;
