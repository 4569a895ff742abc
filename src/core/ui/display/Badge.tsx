/*
 * Renders a small one-line pill whose colours are looked up by tone in `TONE_TINT`, with the
 * neutral tone when the caller gives none.
 */
import type { ReactNode } from "react";
import { cx } from "../cx";
import { TONE_TINT, type Tone } from "../tones";

/** A short status or type label. */
export function Badge({ tone = "neutral", children }: { tone?: Tone; children: ReactNode }) {
  return (
    <span
      className={cx(
        "inline-flex h-5 shrink-0 items-center gap-1 rounded px-1.5 text-xs font-semibold whitespace-nowrap",
        TONE_TINT[tone],
      )}
    >
      {children}
    </span>
  );
}
