/*
 * Wraps a native select in `Field`. `splitFieldProps` parts the texts for the field from the props
 * for the element, and `Field` hands back `control`, which is spread after the caller's props and
 * so wins over them.
 */
import type { ComponentProps } from "react";
import { cx } from "../cx";
import { Field, type FieldTexts, inputBox, splitFieldProps } from "./Field";

/**
 * The value is also the React key, so no two options of a select may share one.
 */
export interface Option<T extends string = string> {
  value: T;
  label: string;
}

interface SelectProps<T extends string>
  extends FieldTexts,
    Omit<ComponentProps<"select">, "value" | "onChange" | keyof FieldTexts> {
  /**
   * An empty string selects the placeholder's entry, so a select that starts with nothing chosen
   * needs a `T` that admits "".
   */
  value: T;
  /**
   * The DOM reports a plain string. The cast to `T` rests on the user being able to pick only from
   * `options`, as the placeholder's entry is disabled.
   */
  onChange: (value: T) => void;
  options: readonly Option<T>[];
  /** Shown while nothing is chosen; it cannot be chosen itself. */
  placeholder?: string;
}

/** A native select, with the platform's picker and type-ahead. For many options use `PickList`. */
export function Select<T extends string>(props: SelectProps<T>) {
  const [texts, { value, onChange, options, placeholder, ...select }] = splitFieldProps(props);
  return (
    <Field {...texts}>
      {(control) => (
        <select
          {...select}
          {...control}
          value={value}
          onChange={(event) => onChange(event.target.value as T)}
          className={cx(
            inputBox,
            "select-arrow cursor-pointer appearance-none pr-8 outline-none focus:border-brand focus:ring-3 focus:ring-brand/20",
            "aria-invalid:border-sell disabled:cursor-not-allowed disabled:opacity-60",
          )}
        >
          {placeholder !== undefined && (
            <option value="" disabled hidden>
              {placeholder}
            </option>
          )}
          {options.map((option) => (
            <option key={option.value} value={option.value}>
              {option.label}
            </option>
          ))}
        </select>
      )}
    </Field>
  );
}
