import { useState } from "react";
import { useKeys } from "@/core/overlay/layers";
import { keyOf, type WatchlistItem } from "./records";
import { trade } from "./trade";

const isTyping = ({ target }: KeyboardEvent): boolean =>
  target instanceof HTMLElement && (target.isContentEditable || target.matches("input, textarea, select"));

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

  const keys: Record<string, (() => void) | undefined> = {
    ArrowDown: () => select(rows[place + 1]),
    ArrowUp: () => select(rows[place - 1]),
    "+": () => selected && trade(selected, "buy"),
    "=": () => selected && trade(selected, "buy"),
    "-": () => selected && trade(selected, "sell"),
    _: () => selected && trade(selected, "sell"),
    S: search,
    A: add,
  };
  useKeys((event) => {
    const act =
      isTyping(event) || event.ctrlKey || event.metaKey || event.altKey ? undefined : keyActs(event);
    if (!act) return;
    event.preventDefault();
    act();
  });
  const keyActs = ({ key, shiftKey }: KeyboardEvent) => {
    const letter = key.toUpperCase();
    return letter === "S" || letter === "A" ? (shiftKey ? keys[letter] : undefined) : keys[key];
  };
  return { selected, select };
}
