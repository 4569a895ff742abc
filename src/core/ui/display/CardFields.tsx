import { cx } from "../cx";
import { TONE_TEXT } from "../tones";
import type { Figure } from "./figures";

/** Labelled values in a card, three to a row. A long value takes more room instead of being cut. */
export function CardFields({ fields }: { fields: readonly Figure[] }) {
  return (
    <dl className="flex min-w-0 flex-wrap gap-y-2">
      {fields.map(({ label, value, tone }) => (
        <div key={label} className="min-w-1/3 max-w-full pr-2">
          <dt className="font-medium text-3xs text-muted uppercase tracking-wide">{label}</dt>
          <dd className={cx("wrap-anywhere font-medium text-dense tabular-nums", tone && TONE_TEXT[tone])}>
            {value}
          </dd>
        </div>
      ))}
    </dl>
  );
}
