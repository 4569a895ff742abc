/*
 * Holds the two cards that the sharing pages have in common, one for a captioned figure and one
 * for a failed load. Both only draw what they are given.
 */
import type { ReactNode } from "react";
import { explain } from "@/core/api/request";
import { cx } from "@/core/ui/cx";
import { Card } from "@/core/ui/display/Card";
import { signClass } from "@/core/ui/tones";

interface FigureCardProps {
  caption: string;
  /** The value whose sign colours the figure. */
  sign?: number;
  note?: string;
  children: ReactNode;
}

/**
 * The sign is separate from the content because the content is already formatted, and because
 * callers may colour a figure by its negative.
 */
export const FigureCard = ({ caption, sign = 0, note, children }: FigureCardProps) => (
  <dl className="min-w-0 rounded-xl border border-line bg-card p-3 sm:p-4">
    <dt className="text-muted text-xs">{caption}</dt>
    <dd className={cx("mt-0.5 font-semibold text-base tabular-nums sm:text-lg", signClass(sign))}>
      {children}
    </dd>
    {note && <dd className="mt-0.5 text-2xs text-muted">{note}</dd>}
  </dl>
);

export function FailureCard({ failure, fallback }: { failure: Error | null; fallback: string }) {
  const message = failure && explain(failure, { refused: fallback });
  // Renders nothing without a failure or with an empty message, so pages can place the card
  // unconditionally.
  if (!message) return null;
  return (
    <Card role="alert">
      <p className="text-sell text-sm">{message}</p>
    </Card>
  );
}
