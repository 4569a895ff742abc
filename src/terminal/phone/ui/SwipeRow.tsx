/*
 * Makes a row that answers a tap and slides left over its action buttons. Pointer events run in
 * the order press, move, release, and a click may follow; refs carry the start of the press and
 * the fact of a drag between them, while the offset and the dragging flag are state because they
 * change the drawing.
 */
import type { LucideIcon } from "lucide-react";
import { type PointerEvent, type ReactNode, useRef, useState } from "react";
import { clamp } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";

export interface SwipeAction {
  /**
   * Also the React key of the button, so it must be unique within a row.
   */
  label: string;
  icon: LucideIcon;
  /** Its background. */
  className: string;
  run: () => void;
}

export const GREY_ACTION = "bg-neutral-500";

const ACTION_WIDTH = 64;
const DRAG_FROM = 6;
const FULL_SWIPE = 50;
/**
 * Has to exceed `FULL_SWIPE`, or the clamp would stop the row before a full swipe could be
 * reached.
 */
const OVERSHOOT = 80;

interface SwipeRowProps {
  /** A full swipe runs the last one. */
  actions: readonly SwipeAction[];
  onTap: () => void;
  children: ReactNode;
}

/** A row that slides to the left to reveal its actions. */
export function SwipeRow({ actions, onTap, children }: SwipeRowProps) {
  // Runs from 0, closed, down to negative values as the row moves left.
  const [offset, setOffset] = useState(0);
  const [isDragging, setDragging] = useState(false);
  const press = useRef<{ x: number; offset: number }>(undefined);
  const wasDragged = useRef(false);
  const reveal = ACTION_WIDTH * actions.length;

  const start = ({ clientX }: PointerEvent) => {
    press.current = { x: clientX, offset };
    // Cleared on every press, since a drag that no click followed would otherwise swallow the next
    // tap.
    wasDragged.current = false;
  };
  const move = ({ clientX, currentTarget, pointerId, buttons }: PointerEvent) => {
    if (!press.current || buttons === 0) return;
    const distance = clientX - press.current.x;
    // Up to 6 pixels still count as a tap; at 7 the drag begins.
    if (!isDragging && Math.abs(distance) <= DRAG_FROM) return;
    // Captured once the drag begins, so that moves keep arriving when the pointer leaves the row.
    if (!isDragging) currentTarget.setPointerCapture(pointerId);
    setDragging(true);
    setOffset(clamp(press.current.offset + distance, -reveal - OVERSHOOT, 0));
  };
  const release = () => {
    press.current = undefined;
    if (!isDragging) return;
    wasDragged.current = true;
    setDragging(false);
    const isFullSwipe = offset < -reveal - FULL_SWIPE;
    // With three actions `reveal` is 192. Released at -100, past half, the row settles at -192; at
    // -90 it closes; at -250, beyond -242, it closes and runs the last action.
    setOffset(!isFullSwipe && offset < -reveal / 2 ? -reveal : 0);
    if (isFullSwipe) actions.at(-1)?.run();
  };
  // A drag with the mouse ends in a click, which is no tap.
  const tap = () => {
    // A tap on an open row only closes it; `onTap` needs a closed row.
    if (wasDragged.current) wasDragged.current = false;
    else if (offset < 0) setOffset(0);
    else onTap();
  };

  return (
    <div className="relative overflow-hidden border-line border-b">
      {offset < 0 && (
        <div style={{ width: Math.max(reveal, -offset) }} className="absolute inset-y-0 right-0 flex">
          {actions.map(({ label, icon: Icon, className, run }) => (
            <button
              key={label}
              type="button"
              aria-label={label}
              onClick={() => {
                setOffset(0);
                run();
              }}
              className={cx("grid flex-1 place-items-center text-white", className)}
            >
              <Icon className="size-5" />
            </button>
          ))}
        </div>
      )}
      <button
        type="button"
        onPointerDown={start}
        onPointerMove={move}
        onPointerUp={release}
        onPointerCancel={release}
        onClick={tap}
        style={{ transform: offset ? `translateX(${offset}px)` : undefined }}
        className={cx(
          "relative block w-full touch-pan-y select-none bg-surface text-left -outline-offset-2",
          !isDragging && "transition-transform duration-180",
        )}
      >
        {children}
      </button>
    </div>
  );
}
