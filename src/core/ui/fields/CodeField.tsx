import { type KeyboardEvent, type ReactNode, useRef } from "react";
import { cx } from "../cx";

/**
 * What a box keeps of what is typed into it: `digit` the first digit, `lastDigit` the last one (typing replaces). With
 * `spread` a part of a code runs over the boxes too, as a whole one always does.
 */
export type CodeTyping = "digit" | "lastDigit" | "spread";

export const emptyCode = (length = 6): string[] => Array<string>(length).fill("");

/** The boxes' values after `entered` is typed into one of them, and the box to focus next. */
export function typeCode(value: readonly string[], index: number, entered: string, typing: CodeTyping) {
  const before = value[index];
  // A second character in a full box takes the place of the first.
  const typed = before && entered.length === 2 ? entered.replace(before, "") : entered;
  // A whole message may be pasted, with other figures beside the code.
  const code = typed.split(/\D+/).find(({ length }) => length === value.length);
  const digits = code ?? typed.replace(/\D/g, "");
  if (digits.length >= value.length || (typing === "spread" && typed.length > 1)) {
    // Behind the digit of a refused code stands the whole new one.
    const start = before && digits.length > value.length && digits.startsWith(before) ? 1 : 0;
    const spread = [...digits].slice(start, start + value.length);
    return {
      value: value.map((box, at) => spread[at] ?? box),
      focus: Math.min(spread.length, value.length - 1),
    };
  }
  const digit = typing === "lastDigit" ? digits.slice(-1) : digits.slice(0, 1);
  // A letter takes no digit away.
  const kept = typing === "spread" ? typed : digit || (typed && before) || "";
  return {
    value: value.map((box, at) => (at === index ? kept : box)),
    focus: kept ? Math.min(index + 1, value.length - 1) : index,
  };
}

interface CodeFieldProps {
  label: ReactNode;
  labelHidden?: boolean;
  /** One text per box; start with `emptyCode()`. */
  value: readonly string[];
  onChange: (value: string[]) => void;
  typing?: CodeTyping;
  error?: ReactNode;
  /** Each box's id is this prefix and its index. */
  idPrefix?: string;
}

/** A one-time code, one box per character. */
export function CodeField({
  label,
  labelHidden,
  value,
  onChange,
  typing = "spread",
  error,
  idPrefix = "code-",
}: CodeFieldProps) {
  const boxes = useRef<(HTMLInputElement | null)[]>([]);
  const type = (index: number, typed: string) => {
    const next = typeCode(value, index, typed, typing);
    onChange(next.value);
    boxes.current[next.focus]?.focus();
  };
  const back = (index: number, event: KeyboardEvent) => {
    if (event.key === "Backspace" && !value[index]) boxes.current[index - 1]?.focus();
  };
  return (
    <fieldset className="grid min-w-0 gap-1.5">
      <legend className={labelHidden ? "sr-only" : "mb-1.5 text-xs font-medium text-muted"}>{label}</legend>
      <div className="flex gap-2">
        {value.map((box, index) => (
          <input
            key={index}
            id={idPrefix + index}
            ref={(element) => {
              boxes.current[index] = element;
            }}
            type={typing === "spread" ? "tel" : "text"}
            inputMode="numeric"
            autoComplete={index === 0 ? "one-time-code" : "off"}
            aria-label={`Character ${index + 1} of ${value.length}`}
            aria-invalid={error ? true : undefined}
            value={box}
            // React reports no change when the same digit is typed again, which must move on too.
            onInput={(event) => type(index, event.currentTarget.value)}
            onKeyDown={(event) => back(index, event)}
            className={cx(
              "h-12 w-full min-w-0 max-w-12 rounded-lg border bg-surface text-center text-lg font-semibold tabular-nums outline-none",
              "focus:border-brand focus:ring-3 focus:ring-brand/20 aria-invalid:border-sell",
              box ? "border-brand" : "border-muted/40",
            )}
          />
        ))}
      </div>
      {error && (
        <p role="alert" className="text-xs text-sell">
          {error}
        </p>
      )}
    </fieldset>
  );
}
