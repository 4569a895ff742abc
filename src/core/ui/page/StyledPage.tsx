import type { ReactNode } from "react";
import { useBrandStyle } from "../brand-style";
import { cx } from "../cx";

/** A phone screen on the brand's background. */
export function StyledPage({ children, className }: { children: ReactNode; className?: string }) {
  const { page, text } = useBrandStyle();
  return (
    <div
      className={cx("flex min-h-full flex-col select-none", className)}
      style={{ background: page, color: text }}
    >
      {children}
    </div>
  );
}
