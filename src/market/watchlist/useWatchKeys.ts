import { useState } from "react";
import { useKeys } from "@/core/overlay/layers";
import { trade } from "../trade";
import { keyOf, type WatchlistItem } from "./records";

/** Ignores keys typed into fields and browser shortcuts. */
const isOwnKey = ({ target, ctrlKey, metaKey, altKey }: KeyboardEvent): boolean =>
  !(ctrlKey || metaKey || altKey) &&
  !(target instanceof HTMLElement && (target.isContentEditable || target.matches("input, textarea, select")));

/** Letters include the Shift state; other keys are matched by the typed character. */
const nameOf = ({ key, shiftKey }: KeyboardEvent): string =>
  /^[a-z]$/i.test(key) && shiftKey ? `Shift ${key.toUpperCase()}` : key;

interface Places {
  /** Focuses the filter field. */
  search: () => void;
  /** Focuses the add field. */
  add: () => void;
}

/**
 * The selected row and the keyboard shortcuts. The selection follows its symbol when rows change; when the symbol is
 * removed, the row in its place is selected.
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
