/*
 * Builds a checkbox column over a set of ticked keys that the caller owns. Each checkbox, in the
 * head or in a row, derives a new set with `withTicks` and hands it to `onChange`; nothing is
 * stored here.
 */
import { Checkbox } from "../ui/controls/Checkbox";
import type { Column, RowKey } from "./columns";

/** The rows that the user has ticked. */
export interface Selection {
  keys: ReadonlySet<RowKey>;
  onChange: (keys: ReadonlySet<RowKey>) => void;
}

/**
 * Works on a copy, so the set passed in stays unchanged. Adding a key twice or removing an absent
 * one has no effect.
 */
export function withTicks(keys: ReadonlySet<RowKey>, changed: readonly RowKey[], on: boolean): Set<RowKey> {
  const next = new Set(keys);
  for (const key of changed) {
    if (on) next.add(key);
    else next.delete(key);
  }
  return next;
}

/** A checkbox column. "Select all" covers the rows shown; rows hidden by a filter keep their state. */
export function tickColumn<Row>(
  { keys, onChange }: Selection,
  rows: readonly Row[],
  rowKey: (row: Row) => RowKey,
): Column<Row> {
  const shown = rows.map(rowKey);
  // Counts only rows shown, so a ticked but hidden row does not affect the head. With no rows, 0
  // equals 0, hence the extra `ticked > 0`.
  const ticked = shown.filter((key) => keys.has(key)).length;
  return {
    key: "(tick)",
    title: "",
    width: 44,
    head: (
      <Checkbox
        label="Select all"
        labelHidden
        checked={ticked > 0 && ticked === shown.length}
        partly={ticked > 0}
        onChange={(on) => onChange(withTicks(keys, shown, on))}
      />
    ),
    cell: (row) => (
      <Checkbox
        label="Select"
        labelHidden
        checked={keys.has(rowKey(row))}
        onChange={(on) => onChange(withTicks(keys, [rowKey(row)], on))}
      />
    ),
  };
}
