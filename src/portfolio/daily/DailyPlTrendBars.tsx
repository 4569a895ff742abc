/*
 * Draws one bar per group around a dashed zero line, gains upward and losses downward, sized by
 * their share of the largest absolute net. The rows are copied before being reversed, so the
 * caller's array keeps its order.
 */
import { formatDay } from "@/core/format/periods";
import { text } from "@/core/read";
import { cx } from "@/core/ui/cx";
import { type DailyPlGroup, largestNet } from "./days";

/**
 * Pixels. The zero line is 60px down, so the longest bar stays inside its half and a net of 0
 * still shows.
 */
const BAR = { shortest: 3, longest: 56 };

interface DailyPlTrendBarsProps {
  /** Newest first; the chart runs the other way. */
  rows: readonly DailyPlGroup[];
  /** The date pattern of the text under a bar. */
  tick: string;
}

export function DailyPlTrendBars({ rows, tick }: DailyPlTrendBarsProps) {
  // Without the 1, rows that are all 0 would divide 0 by 0.
  const scale = largestNet(rows) || 1;
  return (
    <div className="relative flex gap-[5px]">
      <span className="absolute inset-x-0 top-[60px] border-line border-t border-dashed" />
      {[...rows].reverse().map(({ key, label, net }) => (
        <div key={key} title={`${label}: ${text(net)}`} className="min-w-0 flex-1">
          <div className="relative h-[120px]">
            <span
              className={cx(
                "absolute inset-x-0 rounded-[4px]",
                net < 0 ? "top-1/2 bg-sell" : "bottom-1/2 bg-buy",
              )}
              style={{ height: Math.max(BAR.shortest, (Math.abs(net) / scale) * BAR.longest) }}
            />
          </div>
          <p className="mt-1 truncate text-center text-3xs text-muted max-[359px]:text-5xs">
            {formatDay(key, tick)}
          </p>
        </div>
      ))}
    </div>
  );
}
