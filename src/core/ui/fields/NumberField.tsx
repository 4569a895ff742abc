import { Minus, Plus } from "lucide-react";
import type { KeyboardEvent } from "react";
import { num } from "../../read";
import { cx } from "../cx";
import { bareInput, Field, inputBox, splitFieldProps } from "./Field";
import type { TextFieldProps } from "./TextField";

/** Sanitises typed or pasted text: digits, one point with at most `decimals` after it, a leading minus if signed. */
export function typedNumber(text: string, decimals: number, signed = false): string {
  const [whole = "", ...rest] = text.replace(/[^\d.]/g, "").split(".");
  const sign = signed && text.trim().startsWith("-") ? "-" : "";
  return sign + whole + (rest.length && decimals ? `.${rest.join("").slice(0, decimals)}` : "");
}

const decimalsIn = (text: string) => text.split(".")[1]?.length ?? 0;

/** The number one step away, but no lower than the least, with no fewer decimals than were typed. */
export function stepped(value: string, by: number, min: number): string {
  const next = Math.max(num(value) + by, min);
  return next.toFixed(Math.max(decimalsIn(value), decimalsIn(String(by))));
}

interface NumberFieldProps extends Omit<TextFieldProps, "type" | "min" | "step"> {
  /** How many decimals can be typed. */
  decimals?: number;
  min?: number;
  /** The increment of the + and − buttons and the arrow keys; 0 hides the buttons. */
  step?: number;
}

/** A number input. The value stays text so that "12." and "" survive while typing; read it with `num`. */
export function NumberField(props: NumberFieldProps) {
  const [texts, control] = splitFieldProps(props);
  const { value, onChange, prefix, suffix, decimals = 0, min = 0, step = 1, ...input } = control;
  const move = (direction: 1 | -1) => onChange(stepped(value, direction * step, min));
  const onKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    input.onKeyDown?.(event);
    if (!step || input.readOnly || (event.key !== "ArrowUp" && event.key !== "ArrowDown")) return;
    event.preventDefault();
    move(event.key === "ArrowUp" ? 1 : -1);
  };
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
  return (
    <Field {...texts}>
      {(control) => (
        <span className={cx(inputBox, "overflow-hidden", step > 0 && "px-0")}>
          {step > 0 && stepButton(-1)}
          {prefix && <span className="shrink-0 text-muted">{prefix}</span>}
          <input
            autoComplete="off"
            {...input}
            {...control}
            inputMode={decimals ? "decimal" : "numeric"}
            value={value}
            onChange={(event) => onChange(typedNumber(event.target.value, decimals, min < 0))}
            onKeyDown={onKeyDown}
            className={cx(bareInput, "tabular-nums", step > 0 && "text-center")}
          />
          {suffix && <span className="shrink-0 text-muted">{suffix}</span>}
          {step > 0 && stepButton(1)}
        </span>
      )}
    </Field>
  );
}
