import type { ReactNode } from "react";

/** Pairs of `dt` and `dd`, one under the other: what a question is about. */
export const DetailList = ({ children }: { children: ReactNode }) => (
  <dl className="grid grid-cols-[auto_1fr] gap-x-4 gap-y-1 tabular-nums *:even:text-right *:even:font-semibold *:odd:text-muted">
    {children}
  </dl>
);
