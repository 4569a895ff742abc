/*
 * Sets its children side by side, wrapping when space runs out, under a caption that an empty
 * `title` omits.
 */
import type { ReactNode } from "react";

/** A captioned row of examples. */
export function Row({ title, children }: { title?: string; children: ReactNode }) {
  return (
    <div className="grid gap-2">
      {title && <p className="text-sm text-muted">{title}</p>}
      <div className="flex flex-wrap items-center gap-3">{children}</div>
    </div>
  );
}
