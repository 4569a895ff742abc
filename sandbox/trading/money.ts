import { roundTo } from "../../src/core/format/numbers.ts";

/** Money is counted in whole paise or cents, so that no sum ever drifts; answers carry rupees or dollars. */
export const toCents = (amount: number): number => roundTo(amount * 100, 0);
export const fromCents = (cents: number): number => roundTo(cents / 100);

/**
 * Turns a result in quoted money into whole cents of the account's. What rounding holds back goes along to the next
 * part of the same position, so that closing it in many parts books the same as closing it at once.
 */
export function bookable(gain: number, conversion: number, carried = 0): { cents: number; carry: number } {
  const exact = gain * conversion * 100 + carried;
  const cents = roundTo(exact, 0);
  return { cents, carry: exact - cents };
}

/** Units of an instrument; lots may be parts of one, so binary noise is cut behind the eighth decimal. */
export const units = (quantity: number): number => roundTo(quantity, 8);
