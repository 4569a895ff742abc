/*
 * Narrows or orders the entries of a block by the chosen filter. The input is left untouched; the
 * "all" choices hand back the same array, the others a new one.
 */
import type { FundActivityEntry, HomeTradeEntry } from "./summary";

export type MarketOrderFilter = "ALL" | "BUY" | "SELL" | "TOP GAINER" | "TOP LOSER";

export function filterTrades<Trade extends HomeTradeEntry>(
  trades: readonly Trade[],
  filter: MarketOrderFilter,
): readonly Trade[] {
  switch (filter) {
    case "ALL":
      return trades;
    case "BUY":
      return trades.filter(({ side }) => side === "buy");
    case "SELL":
      return trades.filter(({ side }) => side === "sell");
    case "TOP GAINER":
      // Sorts without dropping rows: results of 5, -2 and 9 become 9, 5, -2, losses included.
      return trades.toSorted((a, b) => b.pnl - a.pnl);
    case "TOP LOSER":
      return trades.toSorted((a, b) => a.pnl - b.pnl);
  }
}

export type FundKindFilter = "all" | "deposit" | "withdrawal";

export const filterFunds = <Entry extends FundActivityEntry>(
  entries: readonly Entry[],
  filter: FundKindFilter,
): readonly Entry[] => (filter === "all" ? entries : entries.filter(({ kind }) => kind === filter));
