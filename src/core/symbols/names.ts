import { dateText, today } from "../format/periods";
import { text } from "../read";
import type { SymbolFields } from "./record";

const NAMES = ["symbol_display", "symbol", "name", "trading_symbol", "symbol_name", "description"] as const;

/** A symbol's display name. */
export function symbolName(symbol: SymbolFields): string {
  for (const field of NAMES) {
    const name = text(symbol[field]).trim();
    if (name) return name;
  }
  return "";
}

/** A contract's expiry, such as "05 Mar"; "" when it has none. */
export const expiryText = ({ expiry_date }: SymbolFields, pattern = "DD MMM"): string =>
  dateText(expiry_date, pattern);

/** The expiry as rows show it; equities show "Spot". */
export const termText = (symbol: SymbolFields, pattern?: string, share = "Spot"): string =>
  symbol.type === "nse_cash" ? share : expiryText(symbol, pattern);

/** Whether a contract has expired and the other takes its place. Of a stored one only the name may be known. */
export const isNextOf = (gone: SymbolFields, next: SymbolFields): boolean =>
  symbolName(next) === symbolName(gone) &&
  (!gone.type || next.type === gone.type) &&
  expiryText(gone, "YYYY-MM-DD") < today() &&
  expiryText(next, "YYYY-MM-DD") >= today();
