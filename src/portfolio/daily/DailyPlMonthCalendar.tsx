/*
 * Shows one month as a calendar of coloured days, with the picked day's result below. The parent
 * owns the month and the picked day; a click only reports a day through onPick and the new value
 * comes back as a prop. Colours are scaled to the largest result within the month, so the same
 * amount may look stronger in a quiet month than in a busy one.
 */
import type { Dayjs } from "dayjs";
import { ChevronLeft, ChevronRight } from "lucide-react";
import { today } from "@/core/format/periods";
import { useBrandStyle } from "@/core/ui/brand-style";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { DAY_KEY, type DailyPlDay, dayLabel, formatPlShort, indexByDay, largestNet, weekdayOf } from "./days";
import { ResultLine } from "./results";
import { dailyPlShade } from "./shades";
import { daysOfMonth } from "./views";

/**
 * Full names serve as keys, because the initials T and S each occur twice. Monday comes first,
 * which the column of the first square relies on.
 */
const WEEKDAYS = ["Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday", "Sunday"];

/**
 * Strong results have a strong background and need white text. With a scale of 1000, nets of 500
 * and -700 are white, while 200 is green and -200 red.
 */
function textColour(record: DailyPlDay | undefined, scale: number): string {
  if (!record) return "text-muted";
  // Without the check for a positive scale, a month whose results are all 0 would pass, as 0 >= 0.
  if (scale > 0 && Math.abs(record.net) >= scale / 2)
    return "text-white text-shadow-[0_0_3px_rgb(0_0_0/0.7)]";
  return record.net > 0 ? "text-[#15803d] dark:text-[#bbf7d0]" : "text-[#b91c1c] dark:text-[#fecaca]";
}

interface DailyPlMonthCalendarProps {
  days: readonly DailyPlDay[];
  /** Its first day. */
  month: Dayjs;
  picked: string | undefined;
  /**
   * Called with undefined to clear the selection.
   */
  onPick: (day: string | undefined) => void;
  /** Left out at either end of the loaded months. */
  onPrevious?: () => void;
  onNext?: () => void;
}

export function DailyPlMonthCalendar({
  days,
  month,
  picked,
  onPick,
  onPrevious,
  onNext,
}: DailyPlMonthCalendarProps) {
  const { dark, page, accent } = useBrandStyle();
  const inMonth = daysOfMonth(days, month);
  const byDay = indexByDay(inMonth);
  const scale = largestNet(inMonth);
  // Stays undefined for a day outside this month or without a result, and the hint is then shown
  // in its place.
  const pickedRecord = picked === undefined ? undefined : byDay.get(picked);

  // Used as the mapper of Array.from, so index 0 is the first of the month. Only that square is
  // given a column, and the rest flow on after it: a month that begins on a Thursday starts in
  // column 3 + 1 = 4. Clicking a day without a record reports undefined and so clears the
  // selection.
  const square = (_: unknown, index: number) => {
    const day = month.add(index, "day").format(DAY_KEY);
    const record = byDay.get(day);
    return (
      <button
        key={day}
        type="button"
        title={dayLabel(day)}
        aria-pressed={day === picked}
        onClick={() => onPick(record?.day)}
        className={cx(
          "flex aspect-square min-w-0 flex-col items-center justify-center rounded-lg font-semibold text-xs leading-tight",
          textColour(record, scale),
          day > today() && "opacity-40",
          day === picked && "outline-2 outline-offset-1",
        )}
        style={{
          background: dailyPlShade(record?.net, scale, dark) ?? page,
          outlineColor: accent,
          gridColumnStart: index === 0 ? weekdayOf(month) + 1 : undefined,
        }}
      >
        {index + 1}
        {record && <span className="text-4xs sm:text-2xs">{formatPlShort(record.net)}</span>}
      </button>
    );
  };

  // A month button without a handler is disabled. The area at the bottom keeps a minimum height so
  // the layout stays steady, and as a live region it has a newly picked result read out by screen
  // readers.
  return (
    <div className="mx-auto grid max-w-lg grid-cols-1 gap-3">
      <div className="flex items-center justify-between">
        <IconButton label="Previous month" disabled={!onPrevious} onClick={onPrevious}>
          <ChevronLeft />
        </IconButton>
        <h2 className="font-semibold text-sm">{month.format("MMMM YYYY")}</h2>
        <IconButton label="Next month" disabled={!onNext} onClick={onNext}>
          <ChevronRight />
        </IconButton>
      </div>
      <div className="grid grid-cols-7 gap-1">
        {WEEKDAYS.map((name) => (
          <span key={name} className="text-center font-medium text-2xs text-muted">
            {name[0]}
          </span>
        ))}
        {Array.from({ length: month.daysInMonth() }, square)}
      </div>
      <div aria-live="polite" className="grid min-h-9 items-center">
        {pickedRecord ? (
          <ResultLine label={dayLabel(pickedRecord.day)} result={pickedRecord} />
        ) : (
          <p className="text-center text-muted text-xs">Tap a coloured day to see it</p>
        )}
      </div>
    </div>
  );
}
