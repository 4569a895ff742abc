import type { RowKey } from "./columns";
import { Movable, Reorder } from "./reorder";
import { VirtualList, type VirtualListProps } from "./VirtualList";

interface SortableListProps<Item> extends VirtualListProps<Item> {
  /** The moved item takes the place of the target; `moveItem` gives the new list. */
  onMove: (moved: RowKey, target: RowKey) => void;
}

/** A list whose items change places by the `DragHandle` that each of them holds. */
export function SortableList<Item>({ onMove, children, ...list }: SortableListProps<Item>) {
  return (
    <Reorder keys={list.items.map(list.itemKey)} onMove={onMove}>
      <VirtualList {...list}>
        {(item, index) => (
          <Movable id={list.itemKey(item, index)}>
            {(ref, style) => (
              <div ref={ref} style={style}>
                {children(item, index)}
              </div>
            )}
          </Movable>
        )}
      </VirtualList>
    </Reorder>
  );
}
