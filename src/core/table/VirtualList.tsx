import { Fragment, type ReactNode, useCallback } from "react";
import type { RowKey } from "./columns";
import { useVisibleRows } from "./useVisibleRows";

export interface VirtualListProps<Item> {
  items: readonly Item[];
  itemKey: (item: Item, index: number) => RowKey;
  /** The estimated height of an item, including the gap to the next. */
  height: number;
  children: (item: Item, index: number) => ReactNode;
  className?: string;
}

/** A list of any length in the flow of its page: only items near the viewport are rendered. */
export function VirtualList<Item>({ items, itemKey, height, children, className }: VirtualListProps<Item>) {
  // A new function makes the virtualiser lay out every item again, which it must not do on each scroll step.
  const keyOf = useCallback((index: number) => itemKey(items[index] as Item, index), [items, itemKey]);
  const { list, rows, rest, measure } = useVisibleRows<HTMLUListElement>(items.length, keyOf, height);
  return (
    <ul ref={list} className={className}>
      {rows.map(({ index, gap }) => (
        <Fragment key={keyOf(index)}>
          {gap > 0 && <li aria-hidden="true" style={{ height: gap }} />}
          <li
            ref={measure}
            data-row-index={index}
            aria-setsize={items.length}
            aria-posinset={index + 1}
            // Keeps an item's margins inside the measured height.
            className="flow-root"
          >
            {children(items[index] as Item, index)}
          </li>
        </Fragment>
      ))}
      {rest > 0 && <li aria-hidden="true" style={{ height: rest }} />}
    </ul>
  );
}
