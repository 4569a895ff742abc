/*
 * Keeps the set of expanded row keys and builds a table column whose button opens and closes a
 * row. The hook bundles that state with the `render` function for the details; `expandColumn`
 * takes `keys` and `toggle` from the bundle and hands each button its state and handler. Drawing
 * the details is left to whoever calls `render`.
 */
import { ChevronRight } from "lucide-react";
import { type ReactNode, useMemo, useState } from "react";
import { IconButton } from "../ui/controls/IconButton";
import { cx } from "../ui/cx";
import type { Column, RowKey } from "./columns";

/** The rows that are expanded, and what is shown under them. */
export interface Expansion<Row> {
  keys: ReadonlySet<RowKey>;
  toggle: (key: RowKey) => void;
  setKeys: (keys: ReadonlySet<RowKey>) => void;
  render: (row: Row) => ReactNode;
}

/** With `single`, expanding a row collapses the one before. */
export function useExpansion<Row>(render: (row: Row) => ReactNode, { single = false } = {}): Expansion<Row> {
  const [keys, setKeys] = useState<ReadonlySet<RowKey>>(new Set());
  return useMemo(() => {
    const toggle = (key: RowKey) => {
      // With `single` the copy starts empty: from {a}, toggling b gives {b}, while toggling a
      // gives {}, because the check below still reads the old `keys`.
      const next = new Set(single ? [] : keys);
      if (keys.has(key)) next.delete(key);
      else next.add(key);
      setKeys(next);
    };
    return { keys, toggle, setKeys, render };
  }, [keys, render, single]);
}

export function ExpandButton({ isOpen, onToggle }: { isOpen: boolean; onToggle: () => void }) {
  return (
    <IconButton label={isOpen ? "Collapse" : "Expand"} aria-expanded={isOpen} onClick={onToggle}>
      <ChevronRight className={cx("transition-transform", isOpen && "rotate-90")} />
    </IconButton>
  );
}

export const expandColumn = <Row,>(
  { keys, toggle }: Expansion<Row>,
  rowKey: (row: Row) => RowKey,
): Column<Row> => ({
  key: "(expand)",
  title: "",
  head: <span className="sr-only">Details</span>,
  width: 44,
  cell: (row) => (
    <span className="-mx-2 flex">
      <ExpandButton isOpen={keys.has(rowKey(row))} onToggle={() => toggle(rowKey(row))} />
    </span>
  ),
});
