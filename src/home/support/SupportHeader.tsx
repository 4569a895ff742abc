/*
 * Draws the top row of the support screens: a back button, a round icon, the title, and optionally
 * a second line and content on the right. It keeps no state, and its colours come from the brand
 * style.
 */
import { ChevronLeft, type LucideIcon } from "lucide-react";
import type { ReactNode } from "react";
import { useBrandStyle } from "@/core/ui/brand-style";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { PHONE_HEADER_ROW } from "@/core/ui/page/PageTitle";

interface SupportHeaderProps {
  /**
   * Taken as a component and not as an element, so that the header can set its size and hide it
   * from screen readers.
   */
  Icon: LucideIcon;
  title: string;
  /**
   * Without it the dot disappears too. The dot's colour is fixed and does not follow a status
   * named in the text.
   */
  sub?: string;
  right?: ReactNode;
  onBack: () => void;
}

export function SupportHeader({ Icon, title, sub, right, onBack }: SupportHeaderProps) {
  const { accent, onAccent, line } = useBrandStyle();
  return (
    <div className={cx(PHONE_HEADER_ROW, "border-b")} style={{ borderColor: line }}>
      <IconButton variant="brand" label="Back" onClick={onBack}>
        <ChevronLeft />
      </IconButton>
      <span
        className="grid size-9 shrink-0 place-items-center rounded-full"
        style={{ background: accent, color: onAccent }}
      >
        <Icon aria-hidden="true" className="size-4.5" />
      </span>
      <div className="min-w-0 flex-1">
        <h1 className="truncate text-base font-bold">{title}</h1>
        {sub && (
          <p className="flex gap-1.5 text-xs text-muted">
            <span className="mt-1.25 size-1.5 shrink-0 rounded-full bg-buy" />
            {sub}
          </p>
        )}
      </div>
      {right}
    </div>
  );
}
