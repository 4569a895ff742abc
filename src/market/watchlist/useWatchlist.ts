import { useCallback, useEffect, useMemo, useState } from "react";
import { onVisible } from "@/core/channel/channel";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { getSession } from "@/core/session/session";
import { type Instrument, WATCHLIST } from "@/core/symbols/instruments";
import { identitiesOf, identityOf } from "./records";
import { useWatchlistRows, type WatchlistPlace, type WatchlistRows } from "./useWatchlistRows";
import { watch } from "./watch";

const SCREEN: WatchlistPlace = {
  fields: WATCHLIST,
  removeTexts: { refused: "Delete failed", network: "Delete failed" },
  moveTexts: { refused: "The new order was not saved", network: "The new order was not saved" },
};

export interface Watchlist extends Pick<WatchlistRows, "rows" | "load" | "remove" | "move"> {
  add: (symbol: Instrument) => Promise<void>;
  /** Whether the list holds a symbol, which may come from a search. */
  has: (symbol: Instrument) => boolean;
}

/** The watchlist of the watchlist screen, which also follows the backend's change notices. */
export function useWatchlist(): Watchlist {
  const { remove: removeRow, move: moveRow, ...list } = useWatchlistRows(SCREEN);
  const { rows, load } = list;
  const { reload } = load;
  useReloadOnEvent(reload);
  // Reload at once when the window becomes visible, without waiting for the notice debounce.
  useEffect(() => onVisible(reload), [reload]);

  /** Accepted by the backend, and perhaps not loaded yet. */
  const [added, setAdded] = useState<readonly string[]>([]);
  const held = useMemo(() => identitiesOf(rows), [rows]);
  const has = useCallback(
    (symbol: Instrument) => held.has(identityOf(symbol)) || added.includes(identityOf(symbol)),
    [held, added],
  );

  const add = useCallback(async (symbol: Instrument) => {
    if (await watch(symbol)) setAdded((before) => [...before, identityOf(symbol)]);
  }, []);

  const remove = useCallback<Watchlist["remove"]>(
    (row) => {
      setAdded((before) => before.filter((one) => one !== identityOf(row)));
      removeRow(row);
    },
    [removeRow],
  );

  const move = useCallback<Watchlist["move"]>(
    (moved, target) => {
      if (!getSession().viewOnly) moveRow(moved, target);
    },
    [moveRow],
  );

  return { rows, load, add, has, remove, move };
}
