import { dateText } from "../format/periods";
import { type Fields, text } from "../read";

const NAMES = ["symbol_display", "symbol", "name", "trading_symbol", "symbol_name", "description"];

/** A symbol's display name. */
export function symbolName(symbol: Fields): string {
  for (const field of NAMES) {
    const name = text(symbol[field]).trim();
    if (name) return name;
  }
  return "";
}

/** A contract's expiry, such as "05 Mar"; "" when it has none. */
export const expiryText = ({ expiry_date }: Fields, pattern = "DD MMM"): string =>
  dateText(expiry_date, pattern);

/** The expiry as rows show it; equities show "Spot". */
export const termText = (symbol: Fields, pattern?: string, share = "Spot"): string =>
  symbol.type === "nse_cash" ? share : expiryText(symbol, pattern);
