import type { ComponentProps } from "react";
import { numberProblem } from "../../format/decimal";
import { cx } from "../cx";

interface DecimalInputProps extends Omit<ComponentProps<"input">, "value" | "onChange"> {
  label: string;
  value: string;
  onChange: (value: string) => void;
  /** Those of a price. */
  decimals?: number;
}

/**
 * A `DecimalField` for places without room for a note: it only marks a text that is no number, and whoever reads it
 * refuses it with a message.
 */
export function DecimalInput({ label, value, onChange, decimals, className, ...input }: DecimalInputProps) {
  const problem = numberProblem(value, false, decimals);
  return (
    <input
      inputMode="decimal"
      autoComplete="off"
      {...input}
      aria-label={label}
      aria-invalid={problem ? true : undefined}
      title={problem || undefined}
      value={value}
      onChange={(event) => onChange(event.target.value)}
      className={cx(
        "w-full min-w-0 text-center tabular-nums -outline-offset-2 aria-invalid:bg-sell/10 aria-invalid:text-sell aria-invalid:inset-ring aria-invalid:inset-ring-sell",
        className,
      )}
    />
  );
}
