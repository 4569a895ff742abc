import { useLayoutEffect } from "react";
import { lastQuote, type QuoteTick, type SymbolId, watchQuote } from "../channel/quotes";
import { roundTo } from "../format/numbers";
import { computeLivePnl, type ValuedPosition } from "./positions";
import type { PnlEntry, Tally } from "./tally";

/** In whole cents, as they would be booked: what the rows show adds up to every total. */
function value(tally: Tally, positions: readonly ValuedPosition[], tick: QuoteTick): void {
  const entries = positions.flatMap((position): PnlEntry | [] => {
    const result = computeLivePnl(position, tick);
    if (result === undefined) return [];
    const pf = roundTo(result);
    return { id: position.id, pf, sharing_pf: roundTo((pf * position.sharing) / 100) };
  });
  tally.setPl(entries);
}

/**
 * Values positions into a tally for as long as they are given: one computation per position and frame, whether or
 * not its row is drawn, so that a search, a scroll or another layout never changes a total.
 */
export function valuePositions(tally: Tally, positions: readonly ValuedPosition[]): () => void {
  const bySymbol = new Map<SymbolId, ValuedPosition[]>();
  for (const position of positions) {
    const together = bySymbol.get(position.symbolId);
    if (together) together.push(position);
    else bySymbol.set(position.symbolId, [position]);
  }
  const stops = [...bySymbol].map(([symbolId, together]) => {
    const known = lastQuote(symbolId);
    if (known) value(tally, together, known);
    return watchQuote(symbolId, (tick) => value(tally, together, tick));
  });
  // Last, since it tells the sums: they never mix a position of the new list with its result in the old one.
  tally.keepOnly(new Set(positions.map(({ id }) => id)));
  return () => {
    for (const stop of stops) stop();
  };
}

/**
 * Keeps the tally of the loaded positions; pass the same list while it has not been loaded anew. A new list and its
 * sums are drawn together.
 */
export function useLiveValuation(tally: Tally, positions: readonly ValuedPosition[]): void {
  useLayoutEffect(() => valuePositions(tally, positions), [tally, positions]);
}
