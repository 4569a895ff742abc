import { type RefObject, useEffect, useMemo, useState } from "react";
import { lastQuote, watchQuote } from "@/core/channel/quotes";
import { type Breadth, breadthOf, type MapItem, type MapSymbol, quoteOf, rankByMove } from "./items";

const RANK_EVERY = 2000;
const COUNT_EVERY = 1000;
/** Milliseconds after the last pointer move during which the user may be aiming at a tile. */
const AIM = 1500;
/** The top symbols that are always subscribed: more than the map and its list show. */
const TOP = 300;
/** The rest are subscribed in rotating batches of this size; thousands at once would block rendering. */
const BATCH = 250;

/**
 * The symbols ranked by their moves. The ranking updates every two seconds and pauses while the pointer moves, so
 * that no tile slips away under it.
 */
export function useRanking(symbols: readonly MapSymbol[], lastMove: RefObject<number>): readonly MapItem[] {
  const [round, setRound] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each round ranks anew by the quotes of that moment
  const items = useMemo(() => rankByMove(symbols, lastQuote), [symbols, round]);
  const subscribed = useMemo(() => {
    const start = (round * BATCH) % Math.max(symbols.length, 1);
    return [...items.slice(0, TOP).map(({ symbol }) => symbol), ...symbols.slice(start, start + BATCH)];
  }, [items, symbols, round]);
  useEffect(() => {
    // Symbols that stay in the set are not requested again: the hub keeps a quote briefly after its last listener.
    const stops = subscribed.map(({ sid }) => watchQuote(sid, () => {}));
    return () => {
      for (const stop of stops) stop();
    };
  }, [subscribed]);
  useEffect(() => {
    const timer = setInterval(() => {
      if (document.hidden || performance.now() - lastMove.current < AIM) return;
      for (const symbol of subscribed) symbol.known = quoteOf(symbol, lastQuote(symbol.sid));
      setRound((before) => before + 1);
    }, RANK_EVERY);
    return () => clearInterval(timer);
  }, [subscribed, lastMove]);
  return items;
}

/** The gainer and loser counts. Unlike the ranking they move nothing on the screen, so they never pause. */
export function useBreadth(symbols: readonly MapSymbol[]): Breadth {
  const [round, setRound] = useState(0);
  useEffect(() => {
    const timer = setInterval(() => document.hidden || setRound((before) => before + 1), COUNT_EVERY);
    return () => clearInterval(timer);
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each round counts the latest quotes
  return useMemo(() => breadthOf(rankByMove(symbols, lastQuote)), [symbols, round]);
}
