import { dateText, today } from "../format/periods";
import { text } from "../read";
import type { Instrument } from "./instruments";

/** The name that orders carry: the display name or the code. The shown `name` may come from other fields too. */
export const givenName = ({ record }: Instrument): string =>
  text(record.symbol_display) || text(record.symbol);

/** What a search by name looks in, in lower case. */
export const searchKeyOf = (symbol: Instrument): string =>
  `${givenName(symbol)}\n${symbol.code}`.toLowerCase();

/** The symbols with a name that contains the term, in their order; a blank term leaves them all. */
export function filterByName<T extends Instrument>(symbols: readonly T[], term: string): readonly T[] {
  const wanted = term.trim().toLowerCase();
  return wanted ? symbols.filter((symbol) => searchKeyOf(symbol).includes(wanted)) : symbols;
}

/** A contract's expiry, such as "05 Mar"; "" when it has none. */
export const expiryText = ({ expiry }: Pick<Instrument, "expiry">, pattern = "DD MMM"): string =>
  dateText(expiry, pattern);

/** The expiry as rows show it; equities show "Spot". */
export const termText = (symbol: Instrument, pattern?: string, share = "Spot"): string =>
  symbol.type === "nse_cash" ? share : expiryText(symbol, pattern);

/** Whether a contract has expired and the other takes its place. Of a stored one only the name may be known. */
export const isNextOf = (gone: Instrument, next: Instrument): boolean =>
  next.name === gone.name &&
  (!gone.type || next.type === gone.type) &&
  expiryText(gone, "YYYY-MM-DD") < today() &&
  expiryText(next, "YYYY-MM-DD") >= today();
