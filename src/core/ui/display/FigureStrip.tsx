/*
 * Lays out figures as growing cells of label over value. The label is the React key, so it must
 * not repeat within a strip.
 */
import { cx } from "../cx";
import { TONE_TEXT } from "../tones";
import type { Figure } from "./figures";

/** The headline figures of a desktop screen, in one row above its list. */
export function FigureStrip({ figures }: { figures: readonly Figure[] }) {
  // The dividers are the list's own background showing through one-pixel gaps, so they also appear
  // between wrapped rows.
  return (
    <dl className="flex shrink-0 flex-wrap gap-px border-line border-b bg-line">
      {figures.map(({ label, value, tone }) => (
        <div key={label} className="min-w-max flex-[1_1_6rem] bg-card px-2 py-2.5 xl:px-4">
          <dt className="truncate text-2xs font-semibold tracking-wide text-muted uppercase">{label}</dt>
          <dd
            className={cx(
              "text-sm font-semibold whitespace-nowrap tabular-nums xl:text-base",
              tone && TONE_TEXT[tone],
            )}
          >
            {value}
          </dd>
        </div>
      ))}
    </dl>
  );
}
