import type { ReactNode } from "react";

/**
 * Rows of `dt` and `dd`, such as the details in a confirmation dialog. Where there is no room, the labels wrap: a figure
 * in two halves is read as another one.
 */
export const DetailList = ({ children }: { children: ReactNode }) => (
  <dl className="grid grid-cols-[1fr_auto] gap-x-4 gap-y-1 wrap-break-word tabular-nums *:even:text-right *:even:font-semibold *:odd:text-muted">
    {children}
  </dl>
);
