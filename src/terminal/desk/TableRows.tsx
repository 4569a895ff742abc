/*
 * Renders a table body with rows for just the visible part of a list, and spacer rows that take up
 * the height of the others. The given items pass through useSteadyRows, and useVisibleRows picks
 * indexes into the result, with the gap before a row and the rest after the last. The caller draws
 * the row and must spread the marks on its tr.
 */
import { type ComponentProps, Fragment, type ReactNode, useCallback } from "react";
import type { RowKey } from "@/core/table/columns";
import { useOwnPlace } from "@/core/table/useOwnPlace";
import { type Answered, useSteadyRows } from "@/core/table/useSteadyRows";
import { useVisibleRows } from "@/core/table/useVisibleRows";

/**
 * Matches h-6 in TABLE, which is 24px at a 16px root size, so the two change together.
 */
const ROW_HEIGHT = 24;

export const TABLE =
  "w-full whitespace-nowrap [&_:is(td,th)]:h-6 [&_td]:py-0 [&_[inert]]:opacity-40 [&_[inert]]:grayscale";
export const TABLE_HEAD = "sticky top-0 z-1 bg-(--head) text-muted [&_th]:font-medium";

/** Spread these on the row's `tr`, so that it is measured, and inert once it is gone. */
type RowMarks = Pick<ComponentProps<"tr">, "ref" | "inert"> & { "data-row-index": number };

interface TableRowsProps<Item> {
  items: readonly Item[];
  itemKey: (item: Item) => RowKey;
  load?: Answered;
  /** The number of rows above, if they come and go. */
  place?: number;
  children: (item: Item, marks: RowMarks) => ReactNode;
}

/** A virtualised table body, of which a table may have several. */
export function TableRows<Item>({ items: given, itemKey, load, place, children }: TableRowsProps<Item>) {
  const list = useOwnPlace<HTMLTableSectionElement>(place);
  // The indexes below refer to this list and not to given, since a row that is gone may still be
  // in it.
  const { rows: items, gone, shifts } = useSteadyRows(given, itemKey, list, load);
  const keyOf = useCallback((index: number) => itemKey(items[index] as Item), [items, itemKey]);
  const { rows, rest, measure } = useVisibleRows(items.length, keyOf, ROW_HEIGHT, { list, shifts });
  return (
    <tbody ref={list}>
      {rows.map(({ index, gap }) => (
        <Fragment key={keyOf(index)}>
          {gap > 0 && <tr style={{ height: gap }} />}
          {children(items[index] as Item, {
            ref: measure,
            "data-row-index": index,
            inert: gone.has(items[index] as Item),
          })}
        </Fragment>
      ))}
      {rest > 0 && <tr style={{ height: rest }} />}
    </tbody>
  );
}

/**
 * It brings its own tbody, so it goes beside a TableRows body and not inside one.
 */
export const MessageRow = ({ columns, children }: { columns: number; children: string }) => (
  <tbody>
    <tr>
      <td colSpan={columns} className="h-12! text-center text-muted">
        {children}
      </td>
    </tr>
  </tbody>
);
