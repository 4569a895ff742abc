import { roundTo } from "../../src/core/format/numbers.ts";

/** Money is counted in whole paise or cents, so that no sum ever drifts; answers carry rupees or dollars. */
export const toCents = (amount: number): number => roundTo(amount * 100, 0);
export const fromCents = (cents: number): number => roundTo(cents / 100);

/**
 * What an instrument costs is counted in millionths of the quoted money: small quantities of dear things and prices
 * with many decimals give parts of a cent, which weigh more once they are converted.
 */
export const toMicros = (amount: number): number => Math.round(amount * 1_000_000);
const MICROS_PER_CENT = 10_000;

/**
 * Turns a result into whole cents of the account's money. What rounding holds back goes along to the next part of the
 * same position, so that closing it in many parts books the same as closing it at once.
 */
export function bookable(micros: number, conversion: number, carried = 0): { cents: number; carry: number } {
  const exact = (micros * conversion) / MICROS_PER_CENT + carried;
  const cents = Math.round(exact);
  return { cents, carry: exact - cents };
}

/** Units of an instrument; lots may be parts of one, so binary noise is cut behind the eighth decimal. */
export const units = (quantity: number): number => roundTo(quantity, 8);
