/*
 * Renders a small inline label whose colours come from a fixed table keyed by tone, falling back
 * to neutral when the caller names none.
 */
import type { ReactNode } from "react";
import { cx } from "./cx";

type Tone = "neutral" | "brand" | "good" | "bad" | "warning";

/**
 * The `Record` type makes a tone without an entry here a compile error.
 */
const TONES: Record<Tone, string> = {
  neutral: "bg-well text-muted",
  brand: "bg-brand/10 text-brand",
  good: "bg-buy/10 text-buy",
  bad: "bg-sell/10 text-sell",
  warning: "bg-warning/10 text-warning",
};

/** A short state or kind beside what it belongs to. */
export function Badge({ tone = "neutral", children }: { tone?: Tone; children: ReactNode }) {
  return (
    <span
      className={cx(
        "inline-flex h-5 shrink-0 items-center gap-1 rounded px-1.5 text-xs font-semibold whitespace-nowrap",
        TONES[tone],
      )}
    >
      {children}
    </span>
  );
}
