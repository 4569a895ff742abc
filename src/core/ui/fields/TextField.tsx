/*
 * A one-line text input inside `Field`, with optional content before and after it in the same box.
 * Edits go out as text, without a typed percent sign if the suffix shows one.
 */
import type { ComponentProps, ReactNode } from "react";
import { cx } from "../cx";
import { bareInput, Field, type FieldTexts, inputBox, splitFieldProps } from "./Field";

export interface TextFieldProps
  extends FieldTexts,
    Omit<ComponentProps<"input">, "value" | "onChange" | "prefix" | keyof FieldTexts> {
  value: string;
  onChange: (value: string) => void;
  /**
   * The HTML attribute of this name holds only a string, so it is omitted above and redefined
   * here.
   */
  prefix?: ReactNode;
  suffix?: ReactNode;
}

export function TextField(props: TextFieldProps) {
  // `prefix` and `suffix` must not stay in `input`, which is spread onto the element. With the
  // suffix "%", typing "12.5 %" reports "12.5"; with another suffix the text goes out unchanged.
  const [texts, { onChange, prefix, suffix, ...input }] = splitFieldProps(props);
  const hasFigures = input.type === "number" || input.type === "tel" || input.inputMode === "decimal";
  return (
    <Field {...texts}>
      {(control) => (
        <span className={inputBox}>
          {prefix && <span className="shrink-0 text-muted">{prefix}</span>}
          <input
            {...input}
            {...control}
            onChange={({ target }) =>
              // The field ends in "%" already.
              onChange(suffix === "%" ? target.value.replace(/\s*%\s*$/, "") : target.value)
            }
            className={cx(bareInput, hasFigures && "tabular-nums")}
          />
          {suffix && <span className="shrink-0 text-muted">{suffix}</span>}
        </span>
      )}
    </Field>
  );
}
