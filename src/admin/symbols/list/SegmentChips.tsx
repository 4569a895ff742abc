/*
 * Draws one button for each segment and reports a click through `onSelect` with the segment's
 * flag. It holds no state: the parent passes `selected` back in, and that decides which chip is
 * pressed, tinted and marked with the dot.
 */
import type { Segment, SegmentKey } from "@/core/segments";
import { centreInRow } from "@/core/ui/centre-in-row";
import { cx } from "@/core/ui/cx";
import { PulsingDot } from "@/core/ui/display/PulsingDot";

interface SegmentChipsProps {
  segments: readonly Segment[];
  selected: SegmentKey | undefined;
  labelOf: (segment: Segment) => string;
  onSelect: (key: SegmentKey) => void;
}

/** A row of segments that scrolls sideways and keeps the selected one in view. */
export const SegmentChips = ({ segments, selected, labelOf, onSelect }: SegmentChipsProps) => (
  <div className="relative order-last flex min-w-0 basis-full gap-1 overflow-x-auto [scrollbar-width:thin]">
    {segments.map((segment) => {
      // When the selection moves, the `ref` moves with it, and React calls `centreInRow` for the
      // newly selected button. An undefined `selected` leaves the whole row unpressed.
      const isSelected = segment.flag === selected;
      return (
        <button
          key={segment.flag}
          ref={isSelected ? centreInRow : undefined}
          type="button"
          aria-pressed={isSelected}
          onClick={() => onSelect(segment.flag)}
          className={cx(
            "flex h-10 shrink-0 items-center gap-1.5 whitespace-nowrap rounded-lg px-2.5 font-semibold text-xs uppercase -outline-offset-2 lg:h-8",
            isSelected ? "bg-brand/10 text-brand" : "text-muted hover:bg-hover hover:text-ink",
          )}
        >
          {isSelected && <PulsingDot />}
          {labelOf(segment)}
        </button>
      );
    })}
  </div>
);
