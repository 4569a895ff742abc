/*
 * Makes a vertical list sortable by dragging, built on dnd-kit. `Reorder` owns the drag: it sets
 * up the sensors, shares the key of the dragged row through `Dragged`, and reports a finished move
 * through `onMove`. Each `Movable` registers its row and passes the handle's props down by
 * context, where `DragHandle` picks them up. The order itself belongs to the caller, who has to
 * pass the changed `keys` back in.
 */
import {
  type Announcements,
  closestCenter,
  DndContext,
  type DragEndEvent,
  KeyboardSensor,
  type Modifier,
  MouseSensor,
  TouchSensor,
  useSensor,
  useSensors,
} from "@dnd-kit/core";
import {
  SortableContext,
  sortableKeyboardCoordinates,
  useSortable,
  verticalListSortingStrategy,
} from "@dnd-kit/sortable";
import { CSS } from "@dnd-kit/utilities";
import { GripVertical } from "lucide-react";
import {
  type ComponentProps,
  type CSSProperties,
  createContext,
  type ReactNode,
  useContext,
  useMemo,
  useState,
} from "react";
import type { RowKey } from "./columns";
import { Dragged } from "./useVisibleRows";

/**
 * Dropping the sideways part keeps the row in its column while the pointer wanders.
 */
const upAndDown: Modifier = ({ transform }) => ({ ...transform, x: 0 });

export interface ReorderProps {
  /**
   * In the order shown: both the sorting and the spoken places count by it.
   */
  keys: readonly RowKey[];
  /** The moved row takes the place of the target; `moveItem` gives the new list. */
  onMove: (moved: RowKey, target: RowKey) => void;
  /** A touch on the handle drags at once; otherwise the finger must rest first. */
  dragsAtOnce?: boolean;
  children: ReactNode;
}

/** Lets the rows inside change places by mouse, touch and keyboard. */
export function Reorder({ keys, onMove, dragsAtOnce, children }: ReorderProps) {
  const [dragged, setDragged] = useState<RowKey>();
  // The mouse must travel 5 px before a drag begins, so a plain click on the handle moves nothing.
  // Unless `dragsAtOnce` is set, a finger has to rest for 150 ms within 5 px, which leaves a quick
  // swipe free to scroll.
  const sensors = useSensors(
    useSensor(MouseSensor, { activationConstraint: { distance: 5 } }),
    useSensor(TouchSensor, {
      activationConstraint: dragsAtOnce ? { distance: 5 } : { delay: 150, tolerance: 5 },
    }),
    useSensor(KeyboardSensor, { coordinateGetter: sortableKeyboardCoordinates }),
  );
  // Counted from one: the third of five keys gives "3 of 5". With no row under the pointer it
  // gives "0 of 5".
  const place = (key: RowKey | undefined) =>
    `${key === undefined ? 0 : keys.indexOf(key) + 1} of ${keys.length}`;
  const announcements: Announcements = {
    onDragStart: ({ active }) => `Row ${place(active.id)} picked up.`,
    onDragOver: ({ over }) => `Now at place ${place(over?.id)}.`,
    onDragEnd: ({ over }) => `Dropped at place ${place(over?.id)}.`,
    onDragCancel: () => "Left where it was.",
  };
  // The dragged key is cleared however the drop ends. Dropping a row on itself or over no target
  // leaves the list as it was, so `onMove` is not called.
  const drop = ({ active, over }: DragEndEvent) => {
    setDragged(undefined);
    if (over && over.id !== active.id) onMove(active.id, over.id);
  };
  return (
    <DndContext
      sensors={sensors}
      collisionDetection={closestCenter}
      modifiers={[upAndDown]}
      accessibility={{ announcements }}
      onDragStart={({ active }) => setDragged(active.id)}
      onDragEnd={drop}
      onDragCancel={() => setDragged(undefined)}
    >
      <SortableContext items={[...keys]} strategy={verticalListSortingStrategy}>
        <Dragged value={dragged}>{children}</Dragged>
      </SortableContext>
    </DndContext>
  );
}

type Handle = ComponentProps<"button">;
/**
 * The empty default lets a `DragHandle` outside any `Movable` render as a button that drags
 * nothing.
 */
const HandleOfRow = createContext<Handle>({});

interface MovableProps {
  id: RowKey;
  children: (ref: (element: HTMLElement | null) => void, style: CSSProperties) => ReactNode;
}

/** One row inside `Reorder`: a `DragHandle` anywhere in it starts the drag. */
export function Movable({ id, children }: MovableProps) {
  // There are two refs because the whole row is measured and moved, while only the handle
  // activates the drag. `CSS.Translate` leaves out the scale, so rows of unequal height are not
  // stretched as they change places.
  const { setNodeRef, setActivatorNodeRef, attributes, listeners, transform, transition, isDragging } =
    useSortable({ id });
  // Memoised, because every sortable row re-renders whenever another one mounts.
  const style = useMemo<CSSProperties>(
    () => ({
      transform: CSS.Translate.toString(transform),
      transition,
      ...(isDragging && { position: "relative", zIndex: 1, opacity: 0.6 }),
    }),
    [transform, transition, isDragging],
  );
  return (
    <HandleOfRow value={{ ref: setActivatorNodeRef, ...attributes, ...listeners }}>
      {children(setNodeRef, style)}
    </HandleOfRow>
  );
}

/**
 * `touch-none` keeps the browser from scrolling on a touch that starts here, which would cancel
 * the drag.
 */
export function DragHandle({ label = "Move" }: { label?: string }) {
  return (
    <button
      type="button"
      aria-label={label}
      {...useContext(HandleOfRow)}
      className="grid size-10 cursor-grab touch-none place-items-center text-muted active:cursor-grabbing lg:size-8"
    >
      <GripVertical className="size-4" />
    </button>
  );
}
