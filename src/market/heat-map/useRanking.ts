import { type RefObject, useEffect, useMemo, useState } from "react";
import { lastQuote, watchQuote } from "@/core/channel/quotes";
import { type MapItem, type MapSymbol, quoteOf, rankByMove } from "./items";

const BEAT = 2000;
/** So long after its last movement the pointer may still be on its way to a tile. */
const AIM = 1500;
/** So many of the first are heard all the time: more than the map and the list beside it show. */
const FIRST = 300;
/** The others are heard in turns of so many, or thousands of options would keep the window from drawing. */
const TURN = 250;

/**
 * The symbols in the order of their moves. The order follows the market every other second, and waits while the pointer
 * moves: nothing slips away from under it.
 */
export function useRanking(symbols: readonly MapSymbol[], lastMove: RefObject<number>): readonly MapItem[] {
  const [beat, setBeat] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each beat ranks anew by the quotes of that moment
  const items = useMemo(() => rankByMove(symbols, lastQuote), [symbols, beat]);
  const heard = useMemo(() => {
    const turn = (beat * TURN) % Math.max(symbols.length, 1);
    return [...items.slice(0, FIRST).map(({ symbol }) => symbol), ...symbols.slice(turn, turn + TURN)];
  }, [items, symbols, beat]);
  useEffect(() => {
    // What is heard on is not asked for again: a quote outlives its last hearer by a moment.
    const stops = heard.map(({ sid }) => watchQuote(sid, () => {}));
    return () => {
      for (const stop of stops) stop();
    };
  }, [heard]);
  useEffect(() => {
    const timer = setInterval(() => {
      if (document.hidden || performance.now() - lastMove.current < AIM) return;
      for (const symbol of heard) symbol.known = quoteOf(symbol, lastQuote(symbol.sid));
      setBeat((before) => before + 1);
    }, BEAT);
    return () => clearInterval(timer);
  }, [heard, lastMove]);
  return items;
}
