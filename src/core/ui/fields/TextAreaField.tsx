/*
 * A multi-line text input inside `Field`, which supplies the `control` props that go onto the
 * textarea after the caller's own. Its `onChange` reports the text, not the event.
 */
import type { ComponentProps } from "react";
import { Field, type FieldTexts, splitFieldProps } from "./Field";

interface TextAreaFieldProps
  extends FieldTexts,
    Omit<ComponentProps<"textarea">, "value" | "onChange" | keyof FieldTexts> {
  value: string;
  onChange: (value: string) => void;
}

export function TextAreaField(props: TextAreaFieldProps) {
  // Only `onChange` is taken out for wrapping; `value` stays in the rest and reaches the textarea
  // through the spread.
  const [texts, { onChange, ...textarea }] = splitFieldProps(props);
  return (
    <Field {...texts}>
      {(control) => (
        <textarea
          {...textarea}
          {...control}
          onChange={(event) => onChange(event.target.value)}
          className="w-full resize-none rounded-lg border border-line bg-surface px-3 py-2 text-base text-ink outline-none transition-colors placeholder:text-muted/70 focus:border-brand focus:ring-3 focus:ring-brand/20 disabled:opacity-60 aria-invalid:border-sell lg:text-sm"
        />
      )}
    </Field>
  );
}
