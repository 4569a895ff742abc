import type { ManualTrade } from "./request";
import type { TradeSymbol } from "./symbols";

/** The number that a cell starts with, or NaN. Spreadsheets copy their grouping commas along. */
function leadingNumber(cell: string): number {
  const value = Number.parseFloat(cell.replaceAll(",", ""));
  return Number.isFinite(value) ? value : Number.NaN;
}

interface Paste {
  trades: ManualTrade[];
  /** Lines with an unreadable price. They are not queued: with price 0 they would trade at the market. */
  badPrices: string[];
}

/** Reads lines of symbol, quantity, price and side, separated by tabs. Lines without symbol or quantity are skipped. */
export function parseTradePaste(pasted: string, symbols: readonly TradeSymbol[]): Paste {
  const paste: Paste = { trades: [], badPrices: [] };
  for (const line of pasted.split("\n")) {
    const [name = "", quantityCell = "", priceCell = "", sideCell = ""] = line
      .split("\t")
      .map((cell) => cell.trim());
    const quantity = leadingNumber(quantityCell);
    const price = priceCell ? leadingNumber(priceCell) : 0;
    if (!name || !(quantity > 0)) continue;
    if (price >= 0)
      paste.trades.push({
        name,
        symbol: symbols.find(({ code, display }) => code === name || display === name),
        side: sideCell.toUpperCase() === "SELL" ? "sell" : "buy",
        quantity,
        lotSize: 1,
        price,
      });
    else paste.badPrices.push(line);
  }
  return paste;
}
