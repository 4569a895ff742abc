import { useCallback, useEffect, useLayoutEffect, useMemo, useRef, useState } from "react";
import type { ApiAnswer, RequestOf } from "@/core/api/contract";
import { explain, type FailureTexts, isCurrentSession, Refusal, toastFailure } from "@/core/api/request";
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

/** A list that holds the change already stays as it is. */
type Change = (rows: readonly WatchlistItem[]) => readonly WatchlistItem[];

/** The moved row takes the target's place in the list as `seen`, and passes what stands between them. */
function moveTo(seen: readonly RowKey[], moved: RowKey, target: RowKey): Change {
  const [from, to] = [seen.indexOf(moved), seen.indexOf(target)];
  const passed = from < to ? seen.slice(from + 1, to + 1).reverse() : seen.slice(to, from);
  return (rows) => {
    // Another device may have removed the target, which is the first of them.
    const keys = rows.map(keyOf);
    const next = passed.find((key) => keys.includes(key)) ?? moved;
    const isBehind = keys.indexOf(moved) > keys.indexOf(next);
    return isBehind === from < to ? rows : moveItem(rows, keyOf, moved, next);
  };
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
 * The account's watchlist, loaded each time `when` turns true. The user's changes lie over it until it has been loaded with
 * them. They are saved one after the other, and after each one every place that shows the list reloads it.
 */
export function useWatchlistRows(place: WatchlistPlace, when = true): WatchlistRows {
  const load = useLoad("watchlist", place.fields, { read: readWatchlist, when, keep: [] });
  const { data = NONE, failure, reload, patch } = load;
  useEffect(() => {
    // A refusal is shown in place of the list while there is none; later ones keep the list.
    if (failure && !(failure instanceof Refusal)) toastFailure(failure, LOAD_TEXTS);
  }, [failure]);
  useSignal("watchlist_changed", reload);

  const [unsaved, setUnsaved] = useState<readonly Change[]>([]);
  const rows = useMemo(() => unsaved.reduce((changed, change) => change(changed), data), [unsaved, data]);
  const latest = useRef(rows);
  useLayoutEffect(() => {
    latest.current = rows;
  }, [rows]);
  const queue = useRef(Promise.resolve());

  const save = useCallback(
    (change: Change, what: string, texts: FailureTexts, send: () => Promise<ApiAnswer>) => {
      latest.current = change(latest.current);
      setUnsaved((others) => [...others, change]);
      const session = getSession();
      queue.current = queue.current.then(async () => {
        // Another account may be logged in by now. After a logout alone, `submit` says that it was not done.
        if (getSession().isLoggedIn && !isCurrentSession(session)) return;
        // A lock of its own: the queue sends one after the other.
        const lock = `watchlist:${uuid()}`;
        const { status } = await submit(lock, send, { ...texts, what, where: "your watchlist" });
        // A failed one too stays until the next load: another device may have been faster.
        const takeBack = patch(change);
        setUnsaved((all) => all.filter((one) => one !== change));
        if (status === "failed") void reload().then(takeBack);
        else emit("watchlist_changed");
      });
    },
    [patch, reload],
  );

  const remove = useCallback(
    (row: WatchlistItem) => {
      if (row.id === undefined || getSession().viewOnly) return;
      const without: Change = (rows) => rows.filter((one) => keyOf(one) !== keyOf(row));
      save(without, `Remove ${titleOf(row)} from your watchlist`, place.removeTexts, () =>
        removeFromWatchlist(row),
      );
    },
    [save, place],
  );

  const move = useCallback(
    (moved: RowKey, target: RowKey) => {
      const arrange = moveTo(latest.current.map(keyOf), moved, target);
      save(arrange, "Move a symbol in your watchlist", place.moveTexts, () => saveWatchlistOrder(arrange));
    },
    [save, place],
  );

  return {
    rows,
    load: { ...load, problem: failure ? explain(failure, LOAD_TEXTS) : "" },
    isSaving: unsaved.length > 0,
    remove,
    move,
  };
}
