import { cx } from "../cx";

/** Marks something live or switched on, in the current text colour. */
export const PulsingDot = ({ className }: { className?: string }) => (
  <span
    aria-hidden="true"
    className={cx("size-1.5 shrink-0 rounded-full bg-current motion-safe:animate-pulse", className)}
  />
);
