/*
 * Draws a pressed-state button over the `currentOnly` flag of the `Bills` object it is given,
 * keeping no state of its own, so the other views fed by the same object follow each click.
 */
import { CalendarCheck } from "lucide-react";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import type { Bills } from "./useBills";

/**
 * Each text is picked by wording first, then by state: `hints="tap"` with the filter on gives
 * "Showing current bills only (Tap to show all)".
 */
const HINTS = {
  click: { on: "Showing current bills only (Click to show all)", off: "Filter to show current bill only" },
  tap: { on: "Showing current bills only (Tap to show all)", off: "Filter to current bill only" },
};

interface CurrentOnlyToggleProps {
  bills: Bills;
  label?: string;
  hints?: keyof typeof HINTS;
  /** A dot in place of the calendar icon. */
  dotted?: boolean;
}

export function CurrentOnlyToggle({
  bills,
  label = "Current Only",
  hints = "click",
  dotted,
}: CurrentOnlyToggleProps) {
  const { currentOnly, setCurrentOnly } = bills;
  return (
    <Button
      variant={currentOnly ? "primary" : "secondary"}
      // The same border in both states, so that the button keeps its width.
      className={currentOnly ? "border border-transparent px-3!" : "px-3!"}
      aria-pressed={currentOnly}
      title={HINTS[hints][currentOnly ? "on" : "off"]}
      icon={
        dotted ? (
          <span className={cx("size-1.5 rounded-full bg-current", !currentOnly && "text-muted")} />
        ) : (
          <CalendarCheck aria-hidden="true" className="size-4 max-sm:hidden" />
        )
      }
      onClick={() => setCurrentOnly(!currentOnly)}
    >
      {label}
    </Button>
  );
}
