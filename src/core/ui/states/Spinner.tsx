import { LoaderCircle } from "lucide-react";
import { cx } from "../cx";

/** Uses the current text colour. With a label it is announced to screen readers; without one it is decorative. */
export function Spinner({ label, className }: { label?: string; className?: string }) {
  return (
    <LoaderCircle
      role={label ? "status" : undefined}
      aria-label={label}
      strokeWidth={2.5}
      className={cx("size-4 shrink-0 animate-spin", className)}
    />
  );
}
