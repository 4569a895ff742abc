import dayjs from "dayjs";
import { type Fields, text } from "../read";

const NAMES = ["symbol_display", "symbol", "name", "trading_symbol", "symbol_name", "description"];

/** What a symbol is called in lists. */
export function symbolName(symbol: Fields): string {
  for (const field of NAMES) {
    const name = text(symbol[field]).trim();
    if (name) return name;
  }
  return "";
}

/** The day on which a symbol's contract ends: "05 Mar"; "" when it has no end. */
export function expiryText({ expiry_date }: Fields, pattern = "DD MMM"): string {
  const day = text(expiry_date).trim();
  const date = dayjs(day);
  return day && !day.startsWith("0000") && date.isValid() ? date.format(pattern) : "";
}
