import type { ReactNode } from "react";

/** The line above a dialog's field: the stored value, and at the right its cap if there is one. */
export const CurrentValue = ({ cap, children }: { cap?: string; children: ReactNode }) => (
  <p className="flex flex-wrap justify-between gap-x-3 rounded-lg bg-well px-3 py-2 text-muted text-xs tabular-nums">
    <span className="wrap-anywhere [&_b]:font-semibold [&_b]:text-ink">{children}</span>
    {cap && <span className="font-semibold text-sell">{cap}</span>}
  </p>
);
