/*
 * Surrounds a text input with two step buttons. Typed text goes to the caller unchanged, while
 * buttons and arrow keys share `move`, which has `stepped` work out the next text and reports it
 * through `onChange`. The value remains the caller's string throughout, and `Field` shows the
 * problem of a text that is no number.
 */
import { Minus, Plus } from "lucide-react";
import type { KeyboardEvent } from "react";
import { numberProblem, readDecimal } from "../../format/decimal";
import { cx } from "../cx";
import type { DecimalFieldProps } from "./DecimalField";
import { bareInput, Field, inputBox, splitFieldProps } from "./Field";

/**
 * "6100.50" gives 2, and a text without a point gives 0.
 */
const decimalsIn = (text: string) => text.split(".")[1]?.length ?? 0;

/**
 * The number one step away, but no lower than the least, with no fewer decimals than were typed. A text that is no
 * number stays: counted as 0, "6100,50" would become a price of 0.05.
 */
export function stepped(value: string, by: number, min: number, decimals?: number): string {
  if (numberProblem(value, false, decimals)) return value;
  // One step of 1 down from "0.5" with a least of 0 stops at 0. A value already below the least
  // jumps up to it, even on a step down.
  const next = Math.max((readDecimal(value) ?? 0) + by, min);
  // The longer count of decimals wins: "6100.50" plus 0.05 becomes "6100.55", and "1" plus 0.5
  // becomes "1.5". Rounding also removes floating-point noise, so "0.1" plus 0.2 reads "0.3".
  return next.toFixed(Math.max(decimalsIn(value), decimalsIn(String(by))));
}

interface NumberFieldProps extends Omit<DecimalFieldProps, "min" | "step"> {
  /** The least that the buttons and keys step to. */
  min?: number;
  step?: number;
}

/** A `DecimalField` with + and − buttons, which the arrow keys press too. */
export function NumberField(props: NumberFieldProps) {
  const [texts, control] = splitFieldProps(props);
  // `prefix`, `suffix`, `min` and `step` are taken out here so that they do not reach the input as
  // HTML attributes.
  const { value, onChange, prefix, suffix, whole = false, decimals, min = 0, step = 1, ...input } = control;
  const move = (direction: 1 | -1) => onChange(stepped(value, direction * step, min, decimals));
  const onKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    // The input's own `onKeyDown` replaces the one spread from `input`, so the caller's handler
    // has to be called here.
    input.onKeyDown?.(event);
    // A read-only input still receives key events, unlike a disabled one, so it needs this check.
    if (input.readOnly || (event.key !== "ArrowUp" && event.key !== "ArrowDown")) return;
    // Otherwise the browser could also move the caret to the start or end of the text.
    event.preventDefault();
    move(event.key === "ArrowUp" ? 1 : -1);
  };
  // The buttons are left out of the tab order, as the arrow keys do the same from within the
  // input.
  const stepButton = (direction: 1 | -1) => (
    <button
      type="button"
      tabIndex={-1}
      aria-label={direction === 1 ? "Increase" : "Decrease"}
      disabled={input.disabled || input.readOnly}
      onClick={() => move(direction)}
      className="grid h-full w-10 shrink-0 place-items-center text-muted enabled:hover:bg-hover enabled:hover:text-ink lg:w-8"
    >
      {direction === 1 ? <Plus className="size-4" /> : <Minus className="size-4" />}
    </button>
  );
  // The caller's error takes precedence over the number's own problem. Within the input, `control`
  // is spread after `input`, so the frame's id and ARIA attributes win and keep label and note
  // linked.
  return (
    <Field {...texts} error={texts.error || numberProblem(value, whole, decimals)}>
      {(control) => (
        <span className={cx(inputBox, "overflow-hidden px-0")}>
          {stepButton(-1)}
          {prefix && <span className="shrink-0 text-muted">{prefix}</span>}
          <input
            autoComplete="off"
            {...input}
            {...control}
            inputMode={whole ? "numeric" : "decimal"}
            value={value}
            onChange={(event) => onChange(event.target.value)}
            onKeyDown={onKeyDown}
            className={cx(bareInput, "text-center tabular-nums")}
          />
          {suffix && <span className="shrink-0 text-muted">{suffix}</span>}
          {stepButton(1)}
        </span>
      )}
    </Field>
  );
}
