import { roundTo } from "@/core/format/numbers";

/** Unlike the rest of the application, bills group digits by the device's language. */
const DIGITS = new Intl.NumberFormat(undefined, { minimumFractionDigits: 2, maximumFractionDigits: 2 });

export const formatAbsAmount = (amount: number): string => DIGITS.format(Math.abs(roundTo(amount)));

/** "-" before a negative amount, no sign otherwise. */
export const formatCurrency = (amount: number): string =>
  (roundTo(amount) < 0 ? "-" : "") + formatAbsAmount(amount);

/** "+" from 0 upwards, "-" below. */
export const formatSigned = (amount: number): string =>
  (roundTo(amount) < 0 ? "-" : "+") + formatAbsAmount(amount);

/** A sharing amount or net from the upline's side: what the clients gained is a debit. */
export const formatOwed = (amount: number): string => formatSigned(-amount);

/** "12" when everything is shown, else "12/15". */
export const shownOf = (shown: number, all: number): string =>
  shown === all ? `${shown}` : `${shown}/${all}`;
