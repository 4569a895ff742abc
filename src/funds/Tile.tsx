import type { ReactNode } from "react";

/** An icon or an initial on a tinted square. */
export const Tile = ({ children }: { children: ReactNode }) => (
  <span
    aria-hidden="true"
    className="grid size-10 shrink-0 place-items-center rounded-lg bg-brand/10 font-bold text-brand [&_svg]:size-5"
  >
    {children}
  </span>
);
