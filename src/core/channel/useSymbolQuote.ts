import { useCallback, useEffect, useEffectEvent, useSyncExternalStore } from "react";
import { lastQuote, type QuoteTick, type SymbolId, watchQuote } from "./quotes";

/** Hears a symbol's quotes while the calling view is mounted, beginning with the last one known. */
export function useSymbolQuote(id: SymbolId | undefined | null, hear: (tick: QuoteTick) => void): void {
  const latest = useEffectEvent(hear);
  useEffect(() => {
    const known = lastQuote(id);
    if (known) latest(known);
    return watchQuote(id, (tick) => latest(tick));
  }, [id]);
}

/**
 * One figure of a symbol's quote: the view is drawn again only when this figure changes.
 * `select` must give a plain value, not a new record each time.
 */
export function useQuote<T extends string | number | boolean | undefined>(
  id: SymbolId | undefined | null,
  select: (tick: QuoteTick) => T,
): T | undefined {
  const subscribe = useCallback((hear: () => void) => watchQuote(id, hear), [id]);
  return useSyncExternalStore(subscribe, () => {
    const tick = lastQuote(id);
    return tick && select(tick);
  });
}
