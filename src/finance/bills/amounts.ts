import { type AmountFormat, formatAmount } from "@/core/format/numbers";

/** Unlike the rest of the application, bills group digits by the device's language. */
export const billAmount = (amount: number, sign?: AmountFormat["sign"]): string =>
  formatAmount(amount, { grouping: "device", sign });

/** A sharing amount or net from the upline's side: what the clients gained is a debit. */
export const owedAmount = (amount: number): string => billAmount(-amount, "plusFromZero");

/** "12" when everything is shown, else "12/15". */
export const shownOf = (shown: number, all: number): string =>
  shown === all ? `${shown}` : `${shown}/${all}`;
