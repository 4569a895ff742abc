import { useCallback, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import type { ApiAnswer, RequestOf } from "@/core/api/contract";
import { explain, type FailureTexts, Refusal, toastFailure } from "@/core/api/request";
import { submit } from "@/core/api/submit";
import { type Load, useLoad } from "@/core/api/useLoad";
import { uuid } from "@/core/device/device-id";
import { getSession } from "@/core/session/session";
import { emit, useSignal } from "@/core/signals";
import { moveItem, type RowKey } from "@/core/table/columns";
import { removeFromWatchlist, saveWatchlistOrder } from "./actions";
import { keyOf, readWatchlist, titleOf, type WatchlistItem } from "./records";

const NONE: readonly WatchlistItem[] = [];
const LOAD_TEXTS: FailureTexts = {
  refused: "Please try again in a moment.",
  network: "Failed to connect to market server",
};

/** What a row passes on its way to the target, which is the first of them. */
function keysPassed(keys: readonly RowKey[], moved: RowKey, target: RowKey): RowKey[] {
  const [from, to] = [keys.indexOf(moved), keys.indexOf(target)];
  return from < to ? keys.slice(from + 1, to + 1).reverse() : keys.slice(to, from);
}

/** How the places that show the watchlist differ. Define it outside the component. */
export interface WatchlistPlace {
  fields: RequestOf<"watchlist">;
  removeTexts: FailureTexts;
  moveTexts: FailureTexts;
}

export interface WatchlistRows {
  rows: readonly WatchlistItem[];
  load: Load<unknown>;
  isSaving: boolean;
  remove: (row: WatchlistItem) => void;
  /** The moved row takes the target's place in the whole list, whatever a filter hides. */
  move: (moved: RowKey, target: RowKey) => void;
}

/**
 * The account's watchlist, loaded each time `when` turns true. Changes show optimistically and are saved one after the
 * other; then every place that shows the list reloads it.
 */
export function useWatchlistRows(place: WatchlistPlace, when = true): WatchlistRows {
  const load = useLoad("watchlist", place.fields, { read: readWatchlist, when, keep: [] });
  const { failure, reload } = load;
  useEffect(() => {
    // A refusal is shown in place of the list while there is none; later ones keep the list.
    if (failure && !(failure instanceof Refusal)) toastFailure(failure, LOAD_TEXTS);
  }, [failure]);

  // Not `load.patch`: a reload that leaves while a change waits to be sent would bring the old rows back.
  const [optimistic, setOptimistic] = useState<readonly WatchlistItem[]>();
  const rows = optimistic ?? load.data ?? NONE;
  const latest = useRef(rows);
  useLayoutEffect(() => {
    latest.current = rows;
  }, [rows]);
  const [isSaving, setSaving] = useState(false);
  const [changes] = useState(() => ({ made: 0, unsaved: 0, queue: Promise.resolve() }));

  const show = useCallback(
    (next: readonly WatchlistItem[]) => {
      changes.made++;
      latest.current = next;
      setOptimistic(next);
    },
    [changes],
  );

  /** Reloads once all is saved, and drops the optimistic list unless it has changed again meanwhile. */
  const refresh = useCallback(async () => {
    const { made, unsaved } = changes;
    if (unsaved > 0) return;
    await reload();
    if (made === changes.made) setOptimistic(undefined);
  }, [changes, reload]);
  useSignal("watchlist_changed", () => when && refresh());
  const dropLeftover = useEffectEvent(() => optimistic && refresh());
  useEffect(() => {
    if (when) dropLeftover();
  }, [when]);

  const save = useCallback(
    (what: string, texts: FailureTexts, send: () => Promise<ApiAnswer>) => {
      changes.unsaved++;
      setSaving(true);
      changes.queue = changes.queue.then(async () => {
        // A lock of its own: the queue sends one after the other.
        const lock = `watchlist:${uuid()}`;
        const { status } = await submit(lock, send, { ...texts, what, where: "your watchlist" });
        setSaving(--changes.unsaved > 0);
        if (status === "failed") void refresh();
        else emit("watchlist_changed");
      });
    },
    [changes, refresh],
  );

  const remove = useCallback(
    (row: WatchlistItem) => {
      if (row.id === undefined || getSession().viewOnly) return;
      show(latest.current.filter((one) => keyOf(one) !== keyOf(row)));
      save(`Remove ${titleOf(row)} from your watchlist`, place.removeTexts, () =>
        removeFromWatchlist({ symbol_id: row.id, symboltype: row.type }),
      );
    },
    [show, save, place],
  );

  const move = useCallback(
    (moved: RowKey, target: RowKey) => {
      const passed = keysPassed(latest.current.map(keyOf), moved, target);
      // Another device may have removed the target meanwhile.
      const arrange = (rows: readonly WatchlistItem[]) =>
        moveItem(rows, keyOf, moved, passed.find((key) => rows.some((row) => keyOf(row) === key)) ?? moved);
      show(arrange(latest.current));
      save("Move a symbol in your watchlist", place.moveTexts, () => saveWatchlistOrder(arrange));
    },
    [show, save, place],
  );

  return {
    rows,
    load: { ...load, problem: failure ? explain(failure, LOAD_TEXTS) : "" },
    isSaving,
    remove,
    move,
  };
}
