import type { ReactNode } from "react";

/** Rows of `dt` and `dd`, such as the details in a confirmation dialog. */
export const DetailList = ({ children }: { children: ReactNode }) => (
  <dl className="grid grid-cols-[auto_1fr] gap-x-4 gap-y-1 tabular-nums *:even:text-right *:even:font-semibold *:odd:text-muted">
    {children}
  </dl>
);
