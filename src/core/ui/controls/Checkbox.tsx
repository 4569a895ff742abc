/*
 * Renders a controlled checkbox with its text; the whole label is the click target, and the caller
 * holds the state.
 */
import { cx } from "../cx";
import { type ToggleProps, ToggleText } from "./Switch";

interface CheckboxProps extends ToggleProps {
  /** The indeterminate state: only some items of its group are selected. */
  partly?: boolean;
}

export function Checkbox({
  checked,
  partly = false,
  onChange,
  disabled,
  className,
  ...texts
}: CheckboxProps) {
  return (
    <label
      className={cx(
        "flex min-h-10 items-center gap-2.5 lg:min-h-8",
        disabled ? "cursor-not-allowed opacity-50" : "cursor-pointer",
        className,
      )}
    >
      <input
        type="checkbox"
        checked={checked}
        disabled={disabled}
        ref={(element) => {
          // Indeterminate exists only as a DOM property, not as an HTML attribute, so a ref sets
          // it. The inline function is new on each render, so React runs it again and it follows
          // `partly`. A full check wins: with `checked` and `partly` both true it is false.
          if (element) element.indeterminate = partly && !checked;
        }}
        onChange={(event) => onChange(event.target.checked)}
        className="check-mark size-[1.125rem] shrink-0 cursor-[inherit] appearance-none rounded border-[1.5px] border-muted checked:border-brand checked:bg-brand indeterminate:border-brand indeterminate:bg-brand"
      />
      <ToggleText {...texts} />
    </label>
  );
}
