import { useCallback, useEffect, useEffectEvent, useSyncExternalStore } from "react";
import { lastQuote, type QuoteTick, type SymbolId, watchQuote } from "./quotes";

/** Subscribes to a symbol's quotes while the component is mounted, starting with the last known one. */
export function useSymbolQuote(id: SymbolId | undefined | null, listener: (tick: QuoteTick) => void): void {
  const latest = useEffectEvent(listener);
  useEffect(() => {
    const known = lastQuote(id);
    if (known) latest(known);
    return watchQuote(id, (tick) => latest(tick));
  }, [id]);
}

/**
 * One figure of a symbol's quote: the component re-renders only when this figure changes.
 * `select` must return a primitive.
 */
export function useQuote<T extends string | number | boolean | undefined>(
  id: SymbolId | undefined | null,
  select: (tick: QuoteTick) => T,
): T | undefined {
  const subscribe = useCallback((listener: () => void) => watchQuote(id, listener), [id]);
  return useSyncExternalStore(subscribe, () => {
    const tick = lastQuote(id);
    return tick && select(tick);
  });
}
