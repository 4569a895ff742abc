import { roundTo } from "../../src/core/format/numbers.ts";

/** Money is calculated in whole paise or cents to avoid rounding drift; responses use rupees or dollars. */
export const toCents = (amount: number): number => roundTo(amount * 100, 0);
export const fromCents = (cents: number): number => roundTo(cents / 100);

/**
 * Converts a result from the quote currency to whole cents of the account's. The rounding remainder carries over to
 * the position's next part, so closing it in parts books the same as closing it at once.
 */
export function toBookedCents(
  gain: number,
  conversion: number,
  carried = 0,
): { cents: number; carry: number } {
  const exact = gain * conversion * 100 + carried;
  const cents = roundTo(exact, 0);
  return { cents, carry: exact - cents };
}

/** Rounds a quantity to eight decimals, since fractional lots leave floating-point noise. */
export const units = (quantity: number): number => roundTo(quantity, 8);
