/*
 * Scales and shifts its children inside a box that clips them, above a bar of zoom buttons. The
 * wheel and the plus and minus buttons change the zoom within 0.5 to 3, and a drag rewrites the
 * offset; both end in the owner's state, which becomes a CSS transform. A press stores its start
 * in `grip`, each move is measured from there, and the click after the release reads it to tell a
 * drag from a click.
 */
import { Minus, Plus, RotateCcw } from "lucide-react";
import {
  type PointerEvent,
  type ReactNode,
  type RefObject,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from "react";
import { clamp } from "@/core/format/numbers";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { wheelMove } from "@/core/ui/wheel";

/**
 * Added, not multiplied: one turn leads from 100% to 112%, and one turn back to 100%.
 */
const WHEEL_STEP = 0.12;
const BUTTON_STEP = 0.25;
/** A press that moves no further than this is a click. */
const CLICK_REACH = 4;

/**
 * The reset button returns to this too, so it undoes the pan along with the zoom.
 */
const START = { zoom: 1, x: 0, y: 0 };

/** The zoom and the pan offset. The owner holds them, so that they outlive the area. */
export const useViewport = () => useState(START);
export type Viewport = ReturnType<typeof useViewport>;

interface ZoomAreaProps {
  ref: RefObject<HTMLDivElement | null>;
  viewport: Viewport;
  children: ReactNode;
}

/** A view that can be zoomed with the wheel and panned with the pointer. */
export function ZoomArea({ ref, viewport, children }: ZoomAreaProps) {
  const [{ zoom, x, y }, setView] = viewport;
  // State and not a ref, as the cursor and the transition depend on it: the transition is off
  // during a drag, so that the view keeps up with the pointer.
  const [isDragging, setDragging] = useState(false);
  /** The pointer position and the view's offset when the drag started. */
  const grip = useRef({ clientX: 0, clientY: 0, x, y, hasMoved: false });
  const zoomBy = (step: number) => setView((view) => ({ ...view, zoom: clamp(view.zoom + step, 0.5, 3) }));

  const turnWheel = useEffectEvent((event: WheelEvent) => {
    // Done for sideways moves too, so that the page does not scroll under the pointer.
    event.preventDefault();
    zoomBy(-WHEEL_STEP * wheelMove(event).turn);
  });
  useEffect(() => {
    const area = ref.current;
    // React's own listener could not keep a pinch from zooming the page.
    area?.addEventListener("wheel", turnWheel, { passive: false });
    return () => area?.removeEventListener("wheel", turnWheel);
  }, [ref]);

  const press = ({ button, isPrimary, clientX, clientY }: PointerEvent) => {
    // A second finger or another button also ends a drag that is under way.
    setDragging(isPrimary && button === 0);
    // `hasMoved` starts afresh, or an earlier drag would swallow the click of this press.
    grip.current = { clientX, clientY, x, y, hasMoved: false };
  };
  const drag = ({ clientX, clientY }: PointerEvent) => {
    if (!isDragging) return;
    const start = grip.current;
    const byX = clientX - start.clientX;
    const byY = clientY - start.clientY;
    // Stays true once set, so a drag out and back is no click. The axes are tested apart: 4 pixels
    // right and 4 down still make a click.
    start.hasMoved ||= Math.max(Math.abs(byX), Math.abs(byY)) > CLICK_REACH;
    // Counted from the start of the drag, so no error adds up. The translation comes before the
    // scale, so the view follows the pointer one to one at any zoom.
    setView((view) => ({ ...view, x: start.x + byX, y: start.y + byY }));
  };
  // Leaves `grip` as it is, because the click comes after the release and still needs it.
  const release = () => setDragging(false);

  return (
    <>
      <div
        ref={ref}
        className={cx(
          "relative min-h-75 flex-1 touch-none select-none overflow-hidden",
          isDragging ? "cursor-grabbing *:cursor-grabbing" : "cursor-grab",
        )}
        onPointerDown={press}
        onPointerMove={drag}
        onPointerUp={release}
        onPointerCancel={release}
        onPointerLeave={release}
        // A keyboard click has `detail` 0.
        onClickCapture={(event) => event.detail > 0 && grip.current.hasMoved && event.stopPropagation()}
      >
        <div
          className={cx(
            "absolute inset-0",
            !isDragging && "transition-transform duration-150 ease-[cubic-bezier(0.16,1,0.3,1)]",
          )}
          style={{ transform: `translate(${x}px, ${y}px) scale(${zoom})` }}
        >
          {children}
        </div>
      </div>
      <div className="flex shrink-0 items-center justify-end border-line border-t bg-surface px-2">
        <IconButton label="Zoom In (+)" onClick={() => zoomBy(BUTTON_STEP)}>
          <Plus />
        </IconButton>
        <span data-figures="" className="w-10 text-center font-medium text-xs">
          {Math.round(zoom * 100)}%
        </span>
        <IconButton label="Zoom Out (-)" onClick={() => zoomBy(-BUTTON_STEP)}>
          <Minus />
        </IconButton>
        <IconButton label="Reset Zoom (100%)" onClick={() => setView(START)}>
          <RotateCcw />
        </IconButton>
      </div>
    </>
  );
}
