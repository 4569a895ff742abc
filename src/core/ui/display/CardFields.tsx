import { cx } from "../cx";
import { TONE_TEXT } from "../tones";
import type { Figure } from "./figures";

const WIDTHS = { 2: "min-w-1/2 pr-3", 3: "min-w-1/3 pr-3", 4: "min-w-1/4 pr-1.5" };

/** Labelled values in a card, two to four to a row. A long value takes more room instead of being cut. */
export function CardFields({ fields, perRow = 3 }: { fields: readonly Figure[]; perRow?: 2 | 3 | 4 }) {
  return (
    <dl className="flex min-w-0 flex-wrap gap-y-2">
      {fields.map(({ label, value, tone }) => (
        <div key={label} className={cx("max-w-full", WIDTHS[perRow])}>
          <dt className="font-medium text-3xs text-muted uppercase tracking-wide">{label}</dt>
          <dd className={cx("wrap-anywhere font-medium text-dense tabular-nums", tone && TONE_TEXT[tone])}>
            {value}
          </dd>
        </div>
      ))}
    </dl>
  );
}
