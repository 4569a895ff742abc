import type { ReactNode } from "react";

/** A short fact about a row, quieter than a badge. */
export function Chip({ children }: { children: ReactNode }) {
  return (
    <span className="inline-flex h-5 shrink-0 items-center rounded border border-line bg-[#f1f3f7] px-1.5 text-2xs font-medium whitespace-nowrap text-muted dark:bg-white/6">
      {children}
    </span>
  );
}
