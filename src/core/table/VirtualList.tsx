import { Fragment, type ReactNode, useCallback, useRef } from "react";
import { cx } from "../ui/cx";
import type { RowKey } from "./columns";
import { GONE } from "./row-styles";
import { type Answered, useSteadyRows } from "./useSteadyRows";
import { useVisibleRows } from "./useVisibleRows";

export interface VirtualListProps<Item> {
  items: readonly Item[];
  itemKey: (item: Item, index: number) => RowKey;
  /** The estimated height of an item, including the gap to the next. */
  height: number;
  /** Where the items come from. With it they hold still for a hand when they are loaded again. */
  load?: Answered;
  children: (item: Item, index: number) => ReactNode;
  className?: string;
}

/** A list of any length in the flow of its page: only items near the viewport are rendered. */
export function VirtualList<Item>(props: VirtualListProps<Item>) {
  const { itemKey, height, load, children, className } = props;
  const list = useRef<HTMLUListElement>(null);
  const { rows: items, gone, shifts } = useSteadyRows(props.items, itemKey, list, load);
  // A new function makes the virtualiser lay out every item again, which it must not do on each scroll step.
  const keyOf = useCallback((index: number) => itemKey(items[index] as Item, index), [items, itemKey]);
  const { rows, rest, measure } = useVisibleRows(items.length, keyOf, height, { list, shifts });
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
            inert={gone.has(items[index] as Item)}
            // Keeps an item's margins inside the measured height.
            className={cx("flow-root", gone.has(items[index] as Item) && GONE)}
          >
            {children(items[index] as Item, index)}
          </li>
        </Fragment>
      ))}
      {rest > 0 && <li aria-hidden="true" style={{ height: rest }} />}
    </ul>
  );
}
