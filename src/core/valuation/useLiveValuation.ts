import { useEffect } from "react";
import { lastQuote, type QuoteTick, type SymbolId, watchQuote } from "../channel/quotes";
import { roundTo } from "../format/numbers";
import { computeLivePnl, type ValuedPosition } from "./positions";
import type { PnlEntry, Tally } from "./tally";

function valued(positions: readonly ValuedPosition[], tick: QuoteTick): PnlEntry[] {
  return positions.flatMap((position) => {
    const value = computeLivePnl(position, tick);
    if (value === undefined) return [];
    const pf = roundTo(value);
    return { id: position.id, pf, sharing_pf: roundTo((pf * position.sharing) / 100) };
  });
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
  tally.keepOnly(new Set(positions.map(({ id }) => id)));
  const stops = [...bySymbol].map(([symbolId, together]) => {
    const known = lastQuote(symbolId);
    if (known) tally.setPl(valued(together, known));
    return watchQuote(symbolId, (tick) => tally.setPl(valued(together, tick)));
  });
  return () => {
    for (const stop of stops) stop();
  };
}

/** Keeps the tally of the loaded positions; pass the same list while it has not been loaded anew. */
export function useLiveValuation(tally: Tally, positions: readonly ValuedPosition[]): void {
  useEffect(() => valuePositions(tally, positions), [tally, positions]);
}
