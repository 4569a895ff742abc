/*
 * Draws one line per rule and tests its pattern against the current text at each render, so the
 * ticks hold no state of their own.
 */
import { Circle, CircleCheck } from "lucide-react";
import { cx } from "../cx";

/**
 * The text doubles as the React key, so it must be unique within a list. Leave the `g` and `y`
 * flags off the pattern: with them `test` remembers its last position and could alternate between
 * met and not met.
 */
export type TextRule = readonly [text: string, pattern: RegExp];

interface RuleListProps {
  rules: readonly TextRule[];
  typed: string;
  className?: string;
}

/** Validation rules, ticked off as the user types. */
export function RuleList({ rules, typed, className }: RuleListProps) {
  return (
    <ul className={cx("grid gap-1.5 text-muted text-sm", className)}>
      {rules.map(([text, pattern]) => (
        <li key={text} className="flex items-center gap-2">
          {pattern.test(typed) ? (
            <CircleCheck aria-label="met" className="size-4 shrink-0 text-buy" />
          ) : (
            <Circle aria-label="not met" className="size-4 shrink-0 opacity-40" />
          )}
          {text}
        </li>
      ))}
    </ul>
  );
}
