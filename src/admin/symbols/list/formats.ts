/*
 * Turns terms and expiries into display text, with one wording for blanks in tables and a shorter
 * one for phones.
 */
import { formatTime } from "@/core/format/dates";
import { formatTrimmed } from "@/core/format/numbers";
import { optionalNum, text } from "@/core/read";
import { hasValue, NO_LIMIT, type Term } from "../terms";

const deviceFormat = new Intl.NumberFormat(undefined, { maximumFractionDigits: 3 });

export function quantityText(term: Term): string {
  if (term === null) return NO_LIMIT;
  // An empty string counts as 0, unlike null above. Text that is no number, such as "N/A", is
  // shown unchanged.
  const quantity = term === "" ? 0 : optionalNum(term);
  return quantity === undefined ? text(term) : deviceFormat.format(quantity);
}

export function phoneQuantityText(term: Term): string {
  if (!hasValue(term)) return "-";
  const quantity = optionalNum(term);
  return quantity === undefined ? text(term) : formatTrimmed(quantity);
}

export const expiryText = (expiry: number | undefined): string => formatTime(expiry, "DD-MMM-YY") || "N/A";
