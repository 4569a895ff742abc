/*
 * Wraps a `VirtualList` in a `Reorder` and each rendered item in a `Movable`, whose ref and style
 * go on a `div` around the item's own content.
 */
import { Movable, Reorder, type ReorderProps } from "./reorder";
import { VirtualList, type VirtualListProps } from "./VirtualList";

type SortableListProps<Item> = VirtualListProps<Item> & Pick<ReorderProps, "onMove" | "dragsAtOnce">;

/** A list whose items change places by the `DragHandle` that each of them holds. */
export function SortableList<Item>({ onMove, dragsAtOnce, children, ...list }: SortableListProps<Item>) {
  // Covers the items that are not rendered too. Both these keys and the `Movable` ids come from
  // `itemKey`, so they match.
  const keys = list.items.map(list.itemKey);
  return (
    <Reorder keys={keys} onMove={onMove} dragsAtOnce={dragsAtOnce}>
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
