import { useState } from "react";
import { useKeys } from "@/core/overlay/layers";
import { trade } from "../trade";
import { keyOf, type WatchlistItem } from "./records";

/** Not while the user types, and not the browser's own commands. */
const isOwnKey = ({ target, ctrlKey, metaKey, altKey }: KeyboardEvent): boolean =>
  !(ctrlKey || metaKey || altKey) &&
  !(target instanceof HTMLElement && (target.isContentEditable || target.matches("input, textarea, select")));

/** A letter with its Shift key; a sign is what was typed, however it was reached. */
const nameOf = ({ key, shiftKey }: KeyboardEvent): string =>
  /^[a-z]$/i.test(key) && shiftKey ? `Shift ${key.toUpperCase()}` : key;

interface Places {
  /** Goes to the field that filters the list. */
  search: () => void;
  /** Goes to the field that finds more symbols. */
  add: () => void;
}

/**
 * The row that the keys act on, and the keys. The selection stays with its symbol when rows come, go and change
 * places; when the symbol goes, the row that takes its place is selected.
 */
export function useWatchKeys(rows: readonly WatchlistItem[], { search, add }: Places) {
  const [chosen, setChosen] = useState({ key: rows[0] && keyOf(rows[0]), place: 0 });
  const found = rows.findIndex((row) => keyOf(row) === chosen.key);
  const place = found >= 0 ? found : Math.min(chosen.place, rows.length - 1);
  const selected = rows[place];
  const select = (row: WatchlistItem | undefined) => {
    if (row) setChosen({ key: keyOf(row), place: rows.indexOf(row) });
  };

  const acts: Record<string, (() => void) | undefined> = {
    ArrowDown: () => select(rows[place + 1]),
    ArrowUp: () => select(rows[place - 1]),
    "+": () => selected && trade(selected, "buy"),
    "=": () => selected && trade(selected, "buy"),
    "-": () => selected && trade(selected, "sell"),
    _: () => selected && trade(selected, "sell"),
    "Shift S": search,
    "Shift A": add,
  };
  useKeys((event) => {
    const act = isOwnKey(event) ? acts[nameOf(event)] : undefined;
    if (!act) return;
    event.preventDefault();
    act();
  });
  return { selected, select };
}
