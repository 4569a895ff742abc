import type { ReactNode } from "react";
import { type BrandStyle, useBrandStyle } from "../brand-style";
import { cx } from "../cx";

const TITLES: Record<BrandStyle["title"], string> = {
  caps: "text-title uppercase tracking-wide",
  spaced: "text-md uppercase tracking-[0.18em]",
  bold: "text-xl",
  gold: "text-base uppercase tracking-widest",
};

interface PageTitleProps {
  children: ReactNode;
  className?: string;
  /** Use "span" inside another heading. */
  as?: "h1" | "span";
}

export function PageTitle({ children, className, as: Element = "h1" }: PageTitleProps) {
  const { title, accentInk } = useBrandStyle();
  return (
    <Element
      className={cx("min-w-0 truncate font-bold", TITLES[title], className)}
      style={title === "gold" ? { color: accentInk } : undefined}
    >
      {children}
    </Element>
  );
}
