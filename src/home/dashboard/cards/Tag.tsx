import type { ReactNode } from "react";
import { cx } from "@/core/ui/cx";
import { TONE_TINT } from "@/core/ui/tones";

interface TagProps {
  /** The colour classes. */
  tint?: string;
  title?: string;
  children: ReactNode;
}

/** A badge that is small enough for the second line of a row. */
export const Tag = ({ tint = TONE_TINT.neutral, title, children }: TagProps) => (
  <span
    title={title}
    className={cx(
      "inline-flex h-4 shrink-0 items-center gap-0.5 whitespace-nowrap rounded px-1 font-semibold text-3xs",
      tint,
    )}
  >
    {children}
  </span>
);
