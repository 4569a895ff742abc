import { CalendarCheck } from "lucide-react";
import { Button } from "@/core/ui/controls/Button";
import type { Bills } from "./useBills";

const HINTS = {
  click: { on: "Showing current bills only (Click to show all)", off: "Filter to show current bill only" },
  tap: { on: "Showing current bills only (Tap to show all)", off: "Filter to current bill only" },
};

interface CurrentOnlyToggleProps {
  bills: Bills;
  label?: string;
  hints?: keyof typeof HINTS;
}

export function CurrentOnlyToggle({
  bills,
  label = "Current Only",
  hints = "click",
}: CurrentOnlyToggleProps) {
  const { currentOnly, setCurrentOnly } = bills;
  return (
    <Button
      variant={currentOnly ? "primary" : "secondary"}
      // The same border in both states, so that the button keeps its width.
      className={currentOnly ? "border border-transparent px-3!" : "px-3!"}
      aria-pressed={currentOnly}
      title={HINTS[hints][currentOnly ? "on" : "off"]}
      icon={<CalendarCheck aria-hidden="true" className="size-4 max-sm:hidden" />}
      onClick={() => setCurrentOnly(!currentOnly)}
    >
      {label}
    </Button>
  );
}
