import { LoaderCircle } from "lucide-react";
import { cx } from "../cx";

/** Turns in the colour of the text around it. With a label it announces itself; without one it is decoration. */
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
