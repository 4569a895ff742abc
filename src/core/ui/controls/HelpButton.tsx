import { CircleQuestionMark } from "lucide-react";
import { openHelp, useIsProvided } from "../../entry-points";
import { cx } from "../cx";

interface HelpButtonProps {
  /** The icon size in pixels. */
  size?: number;
  label?: string;
  className?: string;
}

/** Opens the help centre; rendered only when one is registered. */
export function HelpButton({ size = 17, label = "Help", className }: HelpButtonProps) {
  if (!useIsProvided(openHelp)) return null;
  return (
    <button
      type="button"
      data-tour="help"
      title={label}
      aria-label={label}
      onClick={() => openHelp()}
      className={cx(
        "inline-grid size-10 shrink-0 place-items-center rounded-lg text-muted hover:bg-hover lg:size-8",
        className,
      )}
    >
      <CircleQuestionMark size={size} />
    </button>
  );
}
