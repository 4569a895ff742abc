/*
 * Fills at least its parent's height, sets the brand's text colour and keeps text from being
 * selected.
 */
import type { ReactNode } from "react";
import { useBrandStyle } from "../brand-style";

/** A phone screen on the brand's background. */
export function StyledPage({ children }: { children: ReactNode }) {
  const { page, text } = useBrandStyle();
  return (
    <div className="flex min-h-full flex-col select-none" style={{ background: page, color: text }}>
      {children}
    </div>
  );
}
