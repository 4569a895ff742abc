import { useEffect, useRef, useState } from "react";
import { type FailureTexts, request, toastFailure } from "@/core/api/request";
import type { SymbolId } from "@/core/channel/quotes";
import { type Fields, records, text } from "@/core/read";
import { getSession } from "@/core/session/session";
import { emit, useSignal } from "@/core/signals";
import { moveItem, type RowKey } from "@/core/table/columns";
import { addToWatchlist, removeFromWatchlist, saveWatchlistOrder } from "@/market";

/** A row of the account's watchlist. One that was just added has no `id` until the list is loaded again. */
export interface WatchRow extends Fields {
  id?: RowKey;
  symbol_id: SymbolId;
}

export const keyOfRow = ({ id, symbol_id }: WatchRow): RowKey => id ?? `new-${symbol_id}`;

export interface SideWatch {
  rows: readonly WatchRow[];
  /** Nothing has been loaded yet. */
  isFirst: boolean;
  isSaving: boolean;
  add: (symbol: Fields) => Promise<boolean>;
  remove: (row: WatchRow) => void;
  move: (moved: RowKey, target: RowKey) => void;
}

/** The watchlist of the side panel, loaded each time the panel opens. Changes show at once and are saved behind it. */
export function useSideWatchlist(isOpen: boolean): SideWatch {
  const [rows, setRows] = useState<readonly WatchRow[]>([]);
  const [isFirst, setFirst] = useState(true);
  const [isSaving, setSaving] = useState(false);
  /** Counts loads and changes: an answer that a newer one has overtaken shows nothing. */
  const turns = useRef(0);
  const running = useRef(0);

  const load = async () => {
    const turn = ++turns.current;
    try {
      const { watchlist } = await request("watchlist");
      if (turn === turns.current) setRows(records(watchlist) as WatchRow[]);
    } catch (failure) {
      toastFailure(failure, { network: "Failed to connect to market server" });
    } finally {
      setFirst(false);
    }
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each opening
  useEffect(() => {
    if (isOpen) load();
  }, [isOpen]);
  // The last of several changes brings what the backend has made of them all.
  useSignal("watchlist_changed", () => isOpen && !running.current && load());

  const save = async (send: () => Promise<unknown>, texts: FailureTexts) => {
    turns.current++;
    running.current++;
    setSaving(true);
    const failure = await send().then(
      () => undefined,
      (reason) => reason,
    );
    running.current--;
    setSaving(running.current > 0);
    if (failure) toastFailure(failure, texts);
    else emit("watchlist_changed");
  };

  const add = async (symbol: Fields) => {
    if (!text(symbol.id)) return false;
    try {
      await addToWatchlist(symbol);
    } catch {
      return false;
    }
    setRows((shown) => [...shown, { ...symbol, id: undefined } as unknown as WatchRow]);
    emit("watchlist_changed");
    return true;
  };

  const remove = (row: WatchRow) => {
    if (row.id === undefined || getSession().viewOnly) return;
    setRows((shown) => shown.filter((one) => keyOfRow(one) !== row.id));
    save(() => removeFromWatchlist({ symbol_id: row.id, symboltype: row.type }), {
      refused: "Failed to delete symbol",
      network: "Network error: Could not delete symbol",
    });
  };

  const move = (moved: RowKey, target: RowKey) => {
    const watchlist = moveItem(rows, keyOfRow, moved, target);
    setRows(watchlist);
    save(() => saveWatchlistOrder(watchlist), {
      refused: "Failed to update order",
      network: "Network error: Could not save order",
    });
  };

  return { rows, isFirst, isSaving, add, remove, move };
}
