import { digitsOf, fixed, roundTo } from "@/core/format/numbers";
import { num } from "@/core/read";
import type { Instrument } from "@/core/symbols/instruments";

/** A symbol's decimals: its own, else guessed from a reference price. */
export function priceDigits({ digits = -1 }: Pick<Instrument, "digits">, reference?: number): number {
  if (digits >= 0) return digitsOf(digits);
  return reference !== undefined && reference < 10 ? 4 : 2;
}

export const priceText = (price: number | undefined, digits: number): string =>
  price !== undefined && price > 0 ? fixed(price, digits) : "-";

export const pipSize = (digits: number): number => 1 / 10 ** digits;

/** The step in which a symbol's price moves. */
export function tickSize({ record }: Instrument, digits: number): number {
  const own = num(record.tick_size);
  return own > 0 ? own : pipSize(digits) * (digits <= 2 ? 5 : 1);
}

/** "1.00", "0.5", "3.3333". */
export const formatLots = (lots: number): string =>
  Number.isInteger(lots) ? fixed(lots) : String(roundTo(lots, 4));
