import { memo, type ReactNode, useCallback, useRef } from "react";
import { isVirtualised, useVisibleRows } from "./useVisibleRows";
import { VirtualList, type VirtualListProps } from "./VirtualList";

type RecycledListProps<Item> = Omit<VirtualListProps<Item>, "className">;

/** A mounted row, and the index of the item that it shows now. */
interface Slot {
  key: number;
  index: number;
}

/** Gives the slots of rows that left the view to those that entered it. No slot changes its place in the list. */
function reassignSlots(slots: readonly Slot[], indexes: readonly number[]): Slot[] {
  const entered = indexes.filter((index) => !slots.some((slot) => slot.index === index));
  const kept = slots.flatMap((slot) => {
    if (indexes.includes(slot.index)) return slot;
    const index = entered.shift();
    return index === undefined ? [] : { key: slot.key, index };
  });
  const nextKey = Math.max(-1, ...slots.map(({ key }) => key)) + 1;
  return [...kept, ...entered.map((index, offset) => ({ key: nextKey + offset, index }))];
}

/**
 * A `VirtualList` that reuses its rows for other items while it scrolls, which a slow phone does much faster than it
 * mounts new ones. A row must therefore reset its state when its item changes.
 */
export function RecycledList<Item>(props: RecycledListProps<Item>) {
  return isVirtualised(props.items.length) ? <Recycler {...props} /> : <VirtualList {...props} />;
}

function Recycler<Item>({ items, itemKey, height, load, children }: RecycledListProps<Item>) {
  const keyOf = useCallback((index: number) => itemKey(items[index] as Item, index), [items, itemKey]);
  const view = useVisibleRows<HTMLUListElement>(items.length, keyOf, height, {
    keepsCount: true,
    shifts: load?.receivedAt,
  });
  const tops = new Map(view.rows.map(({ index, top }) => [index, top]));
  const slots = useRef<Slot[]>([]);
  slots.current = reassignSlots(slots.current, [...tops.keys()]);
  // At rest the elements return to reading order, for the keyboard and for screen readers.
  if (!view.isScrolling) slots.current.sort((a, b) => a.index - b.index);
  return (
    <ul ref={view.list} className="relative" style={{ height: view.totalHeight }}>
      {slots.current.map(({ key, index }) => (
        <SlotRow
          key={key}
          item={items[index]}
          index={index}
          count={items.length}
          top={tops.get(index) ?? 0}
          measure={view.measure}
          render={children as SlotRowProps["render"]}
        />
      ))}
    </ul>
  );
}

interface SlotRowProps {
  item: unknown;
  index: number;
  count: number;
  top: number;
  measure?: (element: HTMLElement | null) => void;
  render: (item: unknown, index: number) => ReactNode;
}

const SlotRow = memo(function SlotRow({ item, index, count, top, measure, render }: SlotRowProps) {
  return (
    <li
      // A new function with every render, so that the row is measured again for its new item.
      ref={(element) => measure?.(element)}
      data-row-index={index}
      aria-setsize={count}
      aria-posinset={index + 1}
      className="absolute inset-x-0 top-0"
      style={{ translate: `0 ${top}px` }}
    >
      {render(item, index)}
    </li>
  );
});
