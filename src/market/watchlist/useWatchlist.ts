import { useCallback, useEffect, useMemo, useRef, useState } from "react";
import { explain, type FailureTexts, Refusal, toastFailure } from "@/core/api/request";
import { type Load, useLoad } from "@/core/api/useLoad";
import { onVisible } from "@/core/channel/channel";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { type Fields, text } from "@/core/read";
import { getSession } from "@/core/session/session";
import { emit, useSignal } from "@/core/signals";
import { moveItem, type RowKey } from "@/core/table/columns";
import { addToWatchlist, removeFromWatchlist, saveWatchlistOrder } from "./actions";
import { identitiesOf, identityOf, keyOf, readWatchlist, type WatchlistItem } from "./records";

const FIELDS = { type: "WATCHLIST" };
const NONE: readonly WatchlistItem[] = [];
const LOST: FailureTexts = {
  refused: "Please try again in a moment.",
  network: "Failed to connect to market server",
};

export interface Watchlist {
  rows: readonly WatchlistItem[];
  load: Pick<Load<unknown>, "isFirst" | "isLoading" | "reload"> & {
    /** Why the last load failed, in words for the user. */
    problem: string;
  };
  add: (symbol: Fields) => Promise<void>;
  /** Whether the list holds a symbol, which may come from a search. */
  has: (symbol: Fields) => boolean;
  remove: (row: WatchlistItem) => void;
  /** The moved row takes the target's place in the whole list, whatever a filter hides. */
  move: (moved: RowKey, target: RowKey) => void;
}

/** The backend refuses a duplicate with a specific message. */
const isThereAlready = (failure: unknown): boolean =>
  failure instanceof Refusal &&
  /already|(?<!not )exist/i.test(text(failure.answer.message) || text(failure.answer.msg));

/**
 * The account's watchlist. Changes show optimistically and are saved one after the other; then the list is reloaded,
 * so that after a failure it matches the backend.
 */
export function useWatchlist(): Watchlist {
  const load = useLoad("watchlist", FIELDS, { read: readWatchlist });
  const { failure, reload } = load;
  const lastToasted = useRef(failure);
  useEffect(() => {
    // A refusal is shown in place of the list while there is none; later ones keep the list.
    if (failure !== lastToasted.current && !(failure instanceof Refusal)) toastFailure(failure, LOST);
    lastToasted.current = failure;
  }, [failure]);
  useReloadOnEvent(reload);
  useSignal("watchlist_changed", reload);
  // Reload at once when the window becomes visible, without waiting for the notice debounce.
  useEffect(() => onVisible(reload), [reload]);

  /** The optimistic list, until it has been saved. */
  const [changed, setChanged] = useState<readonly WatchlistItem[]>();
  const rows = changed ?? load.data ?? NONE;
  const latest = useRef(rows);
  latest.current = rows;
  /** Accepted by the backend, and perhaps not loaded yet. */
  const [added, setAdded] = useState<readonly string[]>([]);
  const held = useMemo(() => identitiesOf(rows), [rows]);
  const has = useCallback(
    (symbol: Fields) => held.has(identityOf(symbol)) || added.includes(identityOf(symbol)),
    [held, added],
  );

  const saving = useRef(Promise.resolve());
  const changes = useRef(0);

  const change = useCallback(
    (next: readonly WatchlistItem[], send: () => Promise<unknown>, texts: FailureTexts) => {
      const turn = ++changes.current;
      latest.current = next;
      setChanged(next);
      saving.current = saving.current.then(async () => {
        await send().then(
          () => emit("watchlist_changed"),
          (failure) => toastFailure(failure, texts),
        );
        if (turn === changes.current) await reload();
        if (turn === changes.current) setChanged(undefined);
      });
    },
    [reload],
  );

  const remove = useCallback(
    (row: WatchlistItem) => {
      if (getSession().viewOnly) return;
      setAdded((before) => before.filter((one) => one !== identityOf(row)));
      change(
        latest.current.filter((one) => keyOf(one) !== keyOf(row)),
        () => removeFromWatchlist({ symbol_id: row.id, symboltype: row.type }),
        { refused: "Delete failed", network: "Delete failed" },
      );
    },
    [change],
  );

  const move = useCallback(
    (moved: RowKey, target: RowKey) => {
      if (getSession().viewOnly) return;
      const watchlist = moveItem(latest.current, keyOf, moved, target);
      change(watchlist, () => saveWatchlistOrder(watchlist), {
        refused: "The new order was not saved",
        network: "The new order was not saved",
      });
    },
    [change],
  );

  const add = useCallback(async (symbol: Fields) => {
    try {
      await addToWatchlist(symbol);
    } catch (failure) {
      if (!isThereAlready(failure)) return toastFailure(failure, { refused: "The symbol was not added" });
    }
    setAdded((before) => [...before, identityOf(symbol)]);
    emit("watchlist_changed");
  }, []);

  return { rows, load: { ...load, problem: failure ? explain(failure, LOST) : "" }, add, has, remove, move };
}
