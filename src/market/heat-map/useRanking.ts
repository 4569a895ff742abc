import { type RefObject, useEffect, useMemo, useState } from "react";
import { lastQuote, watchQuote } from "@/core/channel/quotes";
import { type MapItem, type MapSymbol, quoteOf, rankByMove } from "./items";

const BEAT = 2000;
/** Milliseconds after the last pointer move during which the user may be aiming at a tile. */
const AIM = 1500;
/** The top symbols that are always subscribed: more than the map and its list show. */
const FIRST = 300;
/** The rest are subscribed in rotating batches of this size; thousands at once would block rendering. */
const TURN = 250;

/**
 * The symbols ranked by their moves. The ranking updates every two seconds and pauses while the pointer moves, so
 * that no tile slips away under it.
 */
export function useRanking(symbols: readonly MapSymbol[], lastMove: RefObject<number>): readonly MapItem[] {
  const [beat, setBeat] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each beat ranks anew by the quotes of that moment
  const items = useMemo(() => rankByMove(symbols, lastQuote), [symbols, beat]);
  const subscribed = useMemo(() => {
    const turn = (beat * TURN) % Math.max(symbols.length, 1);
    return [...items.slice(0, FIRST).map(({ symbol }) => symbol), ...symbols.slice(turn, turn + TURN)];
  }, [items, symbols, beat]);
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
      setBeat((before) => before + 1);
    }, BEAT);
    return () => clearInterval(timer);
  }, [subscribed, lastMove]);
  return items;
}
