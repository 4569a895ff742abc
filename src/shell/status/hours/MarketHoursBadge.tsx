/*
 * Shows in the status bar whether any market is open and opens the timetable on a click. The state
 * is worked out here every second and passed on to the dialog, so that the badge and the dialog's
 * footer agree.
 */
import { useState } from "react";
import { useEverySecond } from "@/core/live/useEverySecond";
import { cx } from "@/core/ui/cx";
import { PulsingDot } from "@/core/ui/display/PulsingDot";
import { MarketTimings } from "./MarketTimings";
import { isOpen, TRADING_DAY } from "./market-hours";

/** Whether any market trades now; opens the timetable. */
export function MarketHoursBadge() {
  // One check covers all exchanges: at 15:41 shares have closed, but commodities keep it open.
  const isTrading = useEverySecond(() => isOpen(TRADING_DAY));
  const [isShown, setShown] = useState(false);
  return (
    <>
      <button
        type="button"
        title="Click to view Market Schedule & Timings"
        onClick={() => setShown(true)}
        className="flex h-6 shrink-0 items-center gap-1.5 rounded border border-line px-2 text-muted hover:bg-hover"
      >
        Market:
        <span className={cx("flex items-center gap-1 font-bold", isTrading ? "text-buy" : "text-sell")}>
          <PulsingDot />
          {isTrading ? "OPEN" : "CLOSED"}
        </span>
      </button>
      <MarketTimings open={isShown} onClose={() => setShown(false)} isTrading={isTrading} />
    </>
  );
}
