/*
 * Draws a row of buttons of which the one that matches `value` is pressed. It does not remember
 * the choice: a click only reports the option's value, and the pressed button changes once the
 * caller passes the new value back in. The type parameter holds the options, the value and the
 * callback to the same set of strings.
 */
import type { ReactNode } from "react";
import { cx } from "@/core/ui/cx";

interface FilterButtonsProps<T extends string> {
  label: string;
  options: readonly { value: T; label: ReactNode }[];
  value: T;
  onChange: (value: T) => void;
}

/** A single choice that is small enough for the header of a block. */
export function FilterButtons<T extends string>({ label, options, value, onChange }: FilterButtonsProps<T>) {
  // Option values are the React keys and must differ. type="button" keeps a click from submitting
  // a form around the buttons.
  return (
    <fieldset aria-label={label} className="flex min-w-0 flex-wrap gap-x-0.5">
      {options.map((option) => (
        <button
          key={option.value}
          type="button"
          aria-pressed={option.value === value}
          onClick={() => onChange(option.value)}
          className={cx(
            "flex h-9 shrink-0 items-center gap-1.5 whitespace-nowrap rounded-lg px-2.5 max-[359px]:px-1.5 font-semibold text-xs -outline-offset-2 lg:h-7 lg:rounded-md lg:px-2 lg:text-2xs",
            option.value === value ? "bg-brand/10 text-brand" : "text-muted hover:bg-hover hover:text-ink",
          )}
        >
          {option.label}
        </button>
      ))}
    </fieldset>
  );
}
