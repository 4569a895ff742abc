/*
 * Draws an icon button that calls `openHelp`, and renders nothing when `useIsThere` reports that
 * entry point as absent.
 */
import { CircleQuestionMark } from "lucide-react";
import type { CSSProperties } from "react";
import { openHelp, useIsThere } from "../entry-points";
import { cx } from "./cx";

interface HelpButtonProps {
  /** Of the icon, in pixels. */
  size?: number;
  label?: string;
  className?: string;
  style?: CSSProperties;
}

/** Opens the help centre; drawn only where there is one. */
export function HelpButton({ size = 17, label = "Help", className, style }: HelpButtonProps) {
  // The hook is called before the early return, so it runs on every render as React requires; a
  // hook added below this line would be skipped on some renders.
  if (!useIsThere(openHelp)) return null;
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
      style={style}
    >
      <CircleQuestionMark size={size} />
    </button>
  );
}
