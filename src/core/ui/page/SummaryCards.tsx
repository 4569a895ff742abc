import type { ReactNode } from "react";
import { cx } from "../cx";
import type { Figure } from "../display/figures";
import { TONE_TEXT, TONE_TINT } from "../tones";

export interface SummaryFigure extends Figure {
  icon?: ReactNode;
  /** A line of small text under the value. */
  note?: ReactNode;
}

interface SummaryCardsProps {
  figures: readonly SummaryFigure[];
  /** False shows "--" for every value: before a load has succeeded, a 0 would look like a real figure. */
  isKnown?: boolean;
  /** Short figures share one row on phones too. */
  inOneRow?: boolean;
}

/** The headline figures of a `Page`: one row in a wide window, two to a row on phones. Values are never cut. */
export function SummaryCards({ figures, isKnown = true, inOneRow }: SummaryCardsProps) {
  return (
    <dl className="flex shrink-0 flex-wrap gap-px border-line border-b bg-line">
      {figures.map(({ label, value, tone, icon, note }) => (
        <div
          key={label}
          className={cx(
            "relative bg-card px-3 py-2.5 sm:flex-[1_1_7rem] sm:px-5",
            inOneRow ? "flex flex-1 flex-col justify-between" : "flex-[1_1_40%]",
            Boolean(icon) && "sm:pl-16",
          )}
        >
          <dt className="font-semibold text-2xs text-muted uppercase tracking-wide sm:whitespace-nowrap">
            {icon && (
              <span
                aria-hidden="true"
                className={cx(
                  "absolute top-3.5 left-5 grid size-8 place-items-center rounded-lg max-sm:hidden [&_svg]:size-4",
                  TONE_TINT[(isKnown && tone) || "brand"],
                )}
              >
                {icon}
              </span>
            )}
            {label}
          </dt>
          <dd
            className={cx(
              "whitespace-nowrap font-semibold text-base tabular-nums",
              isKnown && tone && TONE_TEXT[tone],
            )}
          >
            {isKnown ? value : "--"}
          </dd>
          {note && <dd className="text-2xs text-muted">{note}</dd>}
        </div>
      ))}
    </dl>
  );
}
