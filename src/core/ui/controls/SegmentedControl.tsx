/*
 * Draws a radio group as a strip of segments. Each segment is a label around a visually hidden
 * native radio, so the browser supplies arrow keys and exclusive choice, and the `has-` classes
 * style the label from the radio's state. A choice goes out through `onChange`, and the look
 * follows once the caller passes the new `value`.
 */
import { type ReactNode, useId } from "react";
import { cx } from "../cx";
import type { Option } from "../fields/Select";
import { TONE_TEXT, type Tone } from "../tones";

interface SegmentedControlProps<T extends string> {
  /** The accessible name of the group. */
  label: string;
  /**
   * A value that matches no option leaves every segment unselected. Option values double as React
   * keys, so they must be unique.
   */
  value: T;
  /**
   * Clicking the selected segment again doesn't call this, because a checked radio fires no
   * change.
   */
  onChange: (value: T) => void;
  /** `tone` colours an option while it is selected. */
  options: readonly (Option<T> & { tone?: Tone; icon?: ReactNode })[];
}

/** A single choice among a few options, all visible. */
export function SegmentedControl<T extends string>({
  label,
  value,
  onChange,
  options,
}: SegmentedControlProps<T>) {
  // Radios that share a name exclude each other, so each control needs its own; otherwise two in
  // one form would act as a single group.
  const name = useId();
  return (
    <div
      role="radiogroup"
      aria-label={label}
      className="inline-flex max-w-full gap-0.5 overflow-x-auto rounded-lg bg-well p-0.5"
    >
      {options.map((option) => (
        <label
          key={option.value}
          className={cx(
            "grid h-9 flex-1 cursor-pointer place-items-center rounded-md px-3 text-sm font-medium whitespace-nowrap text-muted transition-colors lg:h-8",
            "hover:text-ink has-checked:bg-surface has-checked:text-ink has-checked:shadow-sm dark:has-checked:bg-line",
            "has-focus-visible:outline-2 has-focus-visible:-outline-offset-2 has-focus-visible:outline-brand has-disabled:cursor-not-allowed has-disabled:opacity-50",
          )}
        >
          <input
            type="radio"
            name={name}
            value={option.value}
            checked={option.value === value}
            onChange={() => onChange(option.value)}
            className="sr-only"
          />
          <span className={option.tone && option.value === value ? TONE_TEXT[option.tone] : undefined}>
            {option.icon && (
              <span aria-hidden="true" className="mr-1.5 inline-block align-[-0.2em] [&_svg]:size-4">
                {option.icon}
              </span>
            )}
            {option.label}
          </span>
        </label>
      ))}
    </div>
  );
}
