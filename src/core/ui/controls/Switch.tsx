import type { ReactNode } from "react";
import { cx } from "../cx";

export interface ToggleProps {
  checked: boolean;
  onChange: (checked: boolean) => void;
  label: ReactNode;
  /** Only assistive technology reads the label: for a row whose own text already names the switch. */
  labelHidden?: boolean;
  hint?: ReactNode;
  disabled?: boolean;
  className?: string;
}

/** The label with its hint, beside a switch or a check mark. */
export function ToggleText({
  label,
  labelHidden,
  hint,
}: Pick<ToggleProps, "label" | "labelHidden" | "hint">) {
  return (
    <span className={labelHidden ? "sr-only" : "min-w-0 flex-1 text-sm text-ink"}>
      {label}
      {hint && <span className="block text-xs text-muted">{hint}</span>}
    </span>
  );
}

/** An on/off setting that takes effect immediately. */
export function Switch({ checked, onChange, disabled, className, ...texts }: ToggleProps) {
  return (
    <label
      className={cx(
        "flex min-h-10 items-center gap-3 lg:min-h-8",
        disabled ? "cursor-not-allowed opacity-50" : "cursor-pointer",
        className,
      )}
    >
      <ToggleText {...texts} />
      <input
        type="checkbox"
        role="switch"
        checked={checked}
        aria-checked={checked}
        disabled={disabled}
        onChange={(event) => onChange(event.target.checked)}
        className={cx(
          "relative h-6 w-10 shrink-0 cursor-[inherit] appearance-none rounded-full bg-off transition-colors checked:bg-brand",
          "before:absolute before:top-0.5 before:left-0.5 before:size-5 before:rounded-full before:bg-white before:shadow before:transition-transform",
          "checked:before:translate-x-4",
        )}
      />
    </label>
  );
}
