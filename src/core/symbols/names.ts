import { dateText } from "../format/periods";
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
export const expiryText = ({ expiry_date }: Fields, pattern = "DD MMM"): string =>
  dateText(expiry_date, pattern);

/** When a symbol's contract ends, as its rows say it; a share has no end. */
export const termText = (symbol: Fields, pattern?: string, share = "Spot"): string =>
  symbol.type === "nse_cash" ? share : expiryText(symbol, pattern);
