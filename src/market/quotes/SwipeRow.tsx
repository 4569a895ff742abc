import { type CSSProperties, type ReactNode, type TouchEvent, useRef, useState } from "react";
import { clamp } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";

interface SwipeAction {
  label: string;
  icon: ReactNode;
  style?: CSSProperties;
  className?: string;
  run: () => void;
}

interface SwipeRowProps {
  /** What the actions apply to. The row closes when a list reuses it for something else. */
  subject: string | number | undefined;
  /** Uncovered at the left edge by a swipe to the right. */
  left?: SwipeAction;
  /** Uncovered at the right edge by a swipe to the left. */
  right?: SwipeAction;
  /** How far the row stays open, in pixels; it can be dragged ten further. */
  width: number;
  isOff?: boolean;
  /** Shows labels below the icons. */
  hasWords?: boolean;
  className?: string;
  style?: CSSProperties;
  children: ReactNode;
}

const START = 8;
const ENOUGH = 30;

/** A row that can be swiped aside to reveal an action. */
export function SwipeRow(props: SwipeRowProps) {
  const { subject, left, right, width, isOff, hasWords, className, style, children } = props;
  const [offset, setOffset] = useState(0);
  const [isDragging, setDragging] = useState(false);
  const start = useRef<{ x: number; y: number }>(undefined);
  const [swiped, setSwiped] = useState(subject);
  if (offset && (isOff || swiped !== subject)) setOffset(0);

  const begin = ({ touches }: TouchEvent) => {
    const touch = touches[0];
    start.current = touch && !isOff ? { x: touch.clientX, y: touch.clientY } : undefined;
  };
  const drag = ({ touches }: TouchEvent) => {
    const touch = touches[0];
    if (!touch || !start.current) return;
    const x = touch.clientX - start.current.x;
    const isSideways = Math.abs(x) > START && Math.abs(x) > Math.abs(touch.clientY - start.current.y);
    if (!isDragging && (!isSideways || (x > 0 ? !left : !right))) return;
    setDragging(true);
    setSwiped(subject);
    setOffset(clamp(x, right ? -width - 10 : 0, left ? width + 10 : 0));
  };
  const end = () => {
    start.current = undefined;
    if (!isDragging) return;
    setDragging(false);
    setOffset(offset > ENOUGH ? width : offset < -ENOUGH ? -width : 0);
  };

  const panel = (action: SwipeAction | undefined, side: string) =>
    action && (
      <button
        type="button"
        tabIndex={-1}
        aria-hidden={!offset}
        title={action.label}
        onClick={() => {
          setOffset(0);
          action.run();
        }}
        style={{ width, ...action.style }}
        className={cx(
          "absolute inset-y-0 grid place-content-center justify-items-center gap-1 text-3xs font-bold uppercase [&_svg]:size-5",
          side,
          action.className,
        )}
      >
        {action.icon}
        {hasWords ? action.label : <span className="sr-only">{action.label}</span>}
      </button>
    );

  return (
    <div className={cx("relative overflow-hidden contain-content", className)} style={style}>
      {offset > 0 && panel(left, "left-0")}
      {offset < 0 && panel(right, "right-0")}
      <div
        onTouchStart={begin}
        onTouchMove={drag}
        onTouchEnd={end}
        onTouchCancel={end}
        onClickCapture={(event) => {
          if (!offset) return;
          event.stopPropagation();
          setOffset(0);
        }}
        style={{ transform: offset ? `translateX(${offset}px)` : undefined }}
        className={cx(
          "relative touch-pan-y bg-inherit",
          !isDragging && "transition-transform duration-200 ease-out",
        )}
      >
        {children}
      </div>
    </div>
  );
}
