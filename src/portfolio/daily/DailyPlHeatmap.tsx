/*
 * Draws results as a grid of small squares, one for each day, shaded by the net result. The days
 * are indexed by their key, the Mondays of the wanted weeks are counted back from the current one,
 * and each column then looks up its seven dates. A date without a result gets the `empty` colour.
 */
import dayjs from "dayjs";
import { today } from "@/core/format/periods";
import { text } from "@/core/read";
import { DAY_KEY, type DailyPlDay, indexByDay, largestNet, mondayOf } from "./days";
import { dailyPlShade } from "./shades";

/**
 * Every second row is named to save space. The length matters as well, since each column draws one
 * square per entry.
 */
const WEEKDAY_LETTERS = ["M", "", "W", "", "F", "", "S"];
/**
 * In pixels. The weekday letters are pushed down by this plus the gap, 16 + 3 = 19 by default, to
 * stay level with the squares.
 */
const MONTH_ROW = 16;

interface DailyPlHeatmapProps {
  days: readonly DailyPlDay[];
  weeks?: number;
  /** The side of a square and the space between squares, in pixels. */
  cell?: number;
  gap?: number;
  /** The colour of a square without a result. */
  empty?: string;
  dark?: boolean;
  showMonths?: boolean;
  showDays?: boolean;
  textColor?: string;
}

/** One column per week from Monday to Sunday, ending with the current one. */
export default function DailyPlHeatmap(props: DailyPlHeatmapProps) {
  const {
    days,
    weeks = 52,
    cell = 12,
    gap = 3,
    empty,
    dark = false,
    showMonths = true,
    showDays = true,
  } = props;
  const byDay = indexByDay(days);
  // Taken from all the days passed in, even those older than the weeks shown, so they affect the
  // shades too.
  const max = largestNet(days);
  const lastDay = today();
  // Oldest first: with 52 weeks, column 0 lies 51 weeks back and column 51 is the current week.
  const mondays = Array.from({ length: weeks }, (_, column) =>
    mondayOf(dayjs(today())).subtract(weeks - 1 - column, "week"),
  );

  // A net of 0 still appears in the title, because only undefined counts as no result. Days after
  // today are faded; the test compares keys as text, so both must share a format that sorts by
  // date.
  const square = (date: dayjs.Dayjs) => {
    const day = date.format(DAY_KEY);
    const net = byDay.get(day)?.net;
    return (
      <span
        key={day}
        title={date.format("DD MMM YYYY") + (net === undefined ? "" : `: ${text(net)}`)}
        style={{
          height: cell,
          borderRadius: Math.max(2, cell / 4.5),
          background: dailyPlShade(net, max, dark) ?? empty,
          opacity: day > lastDay ? 0.35 : undefined,
        }}
      />
    );
  };

  // Read out as one image with a single label. A month's name stands above its first Monday, the
  // one dated 1 to 7, so no month is named twice.
  return (
    <div
      role="img"
      aria-label="Daily P&L by week"
      className="flex text-4xs"
      style={{ gap, color: props.textColor }}
    >
      {showDays && (
        <div className="grid shrink-0" style={{ gap, paddingTop: showMonths ? MONTH_ROW + gap : 0 }}>
          {WEEKDAY_LETTERS.map((letter, row) => (
            <span key={row} style={{ height: cell, lineHeight: `${cell}px` }}>
              {letter}
            </span>
          ))}
        </div>
      )}
      {mondays.map((monday) => (
        <div key={monday.format(DAY_KEY)} className="flex shrink-0 flex-col" style={{ gap, width: cell }}>
          {showMonths && (
            <span style={{ height: MONTH_ROW }}>{monday.date() <= 7 && monday.format("MMM")}</span>
          )}
          {WEEKDAY_LETTERS.map((_, row) => square(monday.add(row, "day")))}
        </div>
      ))}
    </div>
  );
}
