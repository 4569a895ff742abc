/*
 * Renders an h1 in the lettering that the current brand's style selects, with the caller's classes
 * added last.
 */
import type { ReactNode } from "react";
import { type BrandStyle, useBrandStyle } from "./brand-style";
import { cx } from "./cx";

const TITLES: Record<BrandStyle["title"], string> = {
  caps: "text-[1.0625rem] uppercase tracking-wide",
  spaced: "text-[0.9375rem] uppercase tracking-[0.18em]",
  bold: "text-xl",
  gold: "text-base uppercase tracking-widest",
};

export function PageTitle({ children, className }: { children: ReactNode; className?: string }) {
  // Just the gold title gets an inline colour, `accentInk`; the others take theirs from
  // `className` or the surrounding text.
  const { title, accentInk } = useBrandStyle();
  return (
    <h1
      className={cx("min-w-0 truncate font-bold", TITLES[title], className)}
      style={title === "gold" ? { color: accentInk } : undefined}
    >
      {children}
    </h1>
  );
}
