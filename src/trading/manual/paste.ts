import { readDecimal } from "@/core/format/decimal";
import type { Instrument } from "@/core/symbols/instruments";
import { givenName } from "@/core/symbols/names";
import type { ManualTrade } from "./actions";
import { decimalsOf } from "./symbols";

interface Paste {
  trades: ManualTrade[];
  /** Lines whose quantity or price is no number, such as "0,5". A heading is none of them. */
  unreadable: string[];
}

/** Reads lines of symbol, quantity, price and side, separated by tabs. Lines without symbol or quantity are skipped. */
export function parseTradePaste(pasted: string, symbols: readonly Instrument[]): Paste {
  const paste: Paste = { trades: [], unreadable: [] };
  for (const line of pasted.split("\n")) {
    const [name = "", quantityCell = "", priceCell = "", sideCell = ""] = line
      .split("\t")
      .map((cell) => cell.trim());
    const quantity = readDecimal(quantityCell);
    // With price 0 a trade is made at the market, so an unreadable price must not become one.
    const symbol = symbols.find((one) => one.code === name || givenName(one) === name);
    const price = priceCell ? readDecimal(priceCell, decimalsOf(symbol)) : 0;
    if (!name || (quantity === undefined ? !/\p{N}/u.test(quantityCell) : quantity <= 0)) continue;
    if (quantity === undefined || price === undefined || price < 0) paste.unreadable.push(line);
    else
      paste.trades.push({
        name,
        symbol,
        side: sideCell.toUpperCase() === "SELL" ? "sell" : "buy",
        quantity,
        lotSize: 1,
        price,
      });
  }
  return paste;
}
