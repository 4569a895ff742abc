import { type RefObject, useEffect, useEffectEvent, useMemo, useRef, useState } from "react";
import { lastQuote, type SymbolId, watchQuote } from "@/core/channel/quotes";
import { type MapItem, type MapSymbol, rankByMove } from "./items";

/** Hears these symbols' quotes. Of a changed list only what came is asked for, and only what went is given up. */
export function useQuotesOf(ids: readonly SymbolId[], hear: () => void): void {
  const latest = useEffectEvent(hear);
  const watched = useRef(new Map<SymbolId, () => void>());
  useEffect(() => {
    const wanted = new Set(ids);
    for (const [id, stop] of watched.current) {
      if (wanted.has(id)) continue;
      stop();
      watched.current.delete(id);
    }
    for (const id of wanted) {
      if (!watched.current.has(id))
        watched.current.set(
          id,
          watchQuote(id, () => latest()),
        );
    }
  }, [ids]);
  useEffect(() => {
    const all = watched.current;
    return () => {
      for (const stop of all.values()) stop();
      all.clear();
    };
  }, []);
}

const BEAT = 2000;
/** So long after its last movement the pointer may still be on its way to a tile. */
const AIM = 1500;

/**
 * The symbols in the order of their moves. The order follows the market every other second, and waits while the pointer
 * moves: nothing slips away from under it.
 */
export function useRanking(symbols: readonly MapSymbol[], lastMove: RefObject<number>): readonly MapItem[] {
  const [beat, setBeat] = useState(0);
  const hasChanged = useRef(false);
  useQuotesOf(
    useMemo(() => symbols.map(({ sid }) => sid), [symbols]),
    () => {
      hasChanged.current = true;
    },
  );
  useEffect(() => {
    const timer = setInterval(() => {
      if (!hasChanged.current || performance.now() - lastMove.current < AIM) return;
      hasChanged.current = false;
      setBeat((before) => before + 1);
    }, BEAT);
    return () => clearInterval(timer);
  }, [lastMove]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each beat ranks anew by the quotes of that moment
  return useMemo(() => rankByMove(symbols, lastQuote), [symbols, beat]);
}
