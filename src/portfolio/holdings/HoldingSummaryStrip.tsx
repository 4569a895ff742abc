/*
 * Shows the live net result beside a row of segment cards that filter the holdings. The result is
 * read from the `holdingPl` tally, while the buy and sell figures on the cards come ready-made in
 * `segments`. The strip keeps no state: it reports a click through `onChoose` and marks the card
 * whose type equals `chosen`.
 */
import { TrendingDown, TrendingUp } from "lucide-react";
import { grouped, roundTo } from "@/core/format/numbers";
import { LiveSum } from "@/core/live/LiveSum";
import { cx } from "@/core/ui/cx";
import { holdingPl, type PnlSums } from "@/core/valuation/tally";
import type { SegmentTotals } from "./holdings";

const CAPTION = "font-semibold text-2xs uppercase tracking-wide";

/**
 * Rounds before the figure is formatted, so `LiveSum` is handed a whole number.
 */
const wholeTotal = ({ total }: PnlSums) => roundTo(total, 0);

/** The icons follow the figure's `data-sign` in CSS, so a tick causes no render. */
const NetResult = () => (
  <p className="group flex items-center gap-2 font-bold text-xl">
    <TrendingUp aria-hidden="true" className="size-5 text-buy group-has-data-[sign=minus]:hidden" />
    <TrendingDown aria-hidden="true" className="hidden size-5 text-sell group-has-data-[sign=minus]:block" />
    <LiveSum tally={holdingPl} of={wholeTotal} format={grouped} signed />
  </p>
);

interface SegmentCardProps {
  segment: SegmentTotals;
  isChosen: boolean;
  onChoose: () => void;
}

/**
 * `aria-pressed` tells assistive technology which card is chosen, as the border and the dot do so
 * only by sight.
 */
const SegmentCard = ({ segment, isChosen, onChoose }: SegmentCardProps) => (
  <button
    type="button"
    aria-pressed={isChosen}
    onClick={onChoose}
    className={cx(
      "grid min-w-30 shrink-0 gap-0.5 rounded-lg border px-3 py-1.5 transition",
      isChosen ? "scale-103 border-brand bg-brand/10" : "border-line hover:bg-hover",
    )}
  >
    <span
      className={cx(
        CAPTION,
        "flex items-center justify-between gap-2",
        isChosen ? "text-brand" : "text-muted",
      )}
    >
      {segment.label}
      <span className={cx("size-1.5 rounded-full", isChosen && "animate-pulse bg-brand")} />
    </span>
    <span className="grid grid-cols-[auto_1fr] gap-x-3 text-right font-medium text-xs tabular-nums">
      <b className="text-buy">B</b> {grouped(segment.buy)}
      <b className="text-sell">S</b> {grouped(segment.sell)}
    </span>
  </button>
);

interface HoldingSummaryStripProps {
  /** Empty until the holdings have loaded. */
  segments: readonly SegmentTotals[];
  /**
   * Undefined marks the card for all segments, whose own type is undefined.
   */
  chosen: string | undefined;
  /**
   * Clicking the chosen card passes the same type again and does not clear it. The way back to
   * everything is the card with the undefined type.
   */
  onChoose: (type: string | undefined) => void;
}

/**
 * `readHoldings` puts a total card first in every answer, so an empty list means that none has
 * been read, and "--" stands in for a result. Cards are keyed by label because the total card has
 * no type.
 */
export const HoldingSummaryStrip = ({ segments, chosen, onChoose }: HoldingSummaryStripProps) => (
  <div className="flex shrink-0 border-line border-b bg-card max-lg:flex-col lg:items-center">
    <section aria-label="Net M2M P/L" className="shrink-0 px-3 pt-2.5 sm:px-5 lg:min-w-52 lg:pb-2.5">
      <h2 className={cx(CAPTION, "text-muted")}>Net M2M P/L</h2>
      {segments.length > 0 ? <NetResult /> : <p className="font-bold text-xl">--</p>}
    </section>
    <div className="flex min-w-0 gap-2 overflow-x-auto px-3 py-2.5 sm:px-5 lg:pl-1">
      {segments.map((segment) => (
        <SegmentCard
          key={segment.label}
          segment={segment}
          isChosen={segment.type === chosen}
          onChoose={() => onChoose(segment.type)}
        />
      ))}
    </div>
  </div>
);
