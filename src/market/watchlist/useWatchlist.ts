import { useCallback, useEffect, useMemo, useState } from "react";
import { Refusal, toastFailure } from "@/core/api/request";
import { onVisible } from "@/core/channel/channel";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { text } from "@/core/read";
import { getSession } from "@/core/session/session";
import { emit } from "@/core/signals";
import type { SymbolFields } from "@/core/symbols/record";
import { addToWatchlist } from "./actions";
import { identitiesOf, identityOf } from "./records";
import { useWatchlistRows, type WatchlistPlace, type WatchlistRows } from "./useWatchlistRows";

const SCREEN: WatchlistPlace = {
  fields: { type: "WATCHLIST" },
  removeTexts: { refused: "Delete failed", network: "Delete failed" },
  moveTexts: { refused: "The new order was not saved", network: "The new order was not saved" },
  revertsFailures: true,
};

export interface Watchlist extends Pick<WatchlistRows, "rows" | "load" | "remove" | "move"> {
  add: (symbol: SymbolFields) => Promise<void>;
  /** Whether the list holds a symbol, which may come from a search. */
  has: (symbol: SymbolFields) => boolean;
}

/** The backend refuses a duplicate with a specific message. */
const isDuplicate = (failure: unknown): boolean =>
  failure instanceof Refusal &&
  /already|(?<!not )exist/i.test(text(failure.answer.message) || text(failure.answer.msg));

/** The watchlist of the watchlist screen, which also follows the backend's change notices. */
export function useWatchlist(): Watchlist {
  const { rows, load, remove: removeRow, move: moveRow } = useWatchlistRows(SCREEN);
  const { reload } = load;
  useReloadOnEvent(reload);
  // Reload at once when the window becomes visible, without waiting for the notice debounce.
  useEffect(() => onVisible(reload), [reload]);

  /** Accepted by the backend, and perhaps not loaded yet. */
  const [added, setAdded] = useState<readonly string[]>([]);
  const held = useMemo(() => identitiesOf(rows), [rows]);
  const has = useCallback(
    (symbol: SymbolFields) => held.has(identityOf(symbol)) || added.includes(identityOf(symbol)),
    [held, added],
  );

  const add = useCallback(async (symbol: SymbolFields) => {
    try {
      await addToWatchlist(symbol);
    } catch (failure) {
      if (!isDuplicate(failure)) return toastFailure(failure, { refused: "The symbol was not added" });
    }
    setAdded((before) => [...before, identityOf(symbol)]);
    emit("watchlist_changed");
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
