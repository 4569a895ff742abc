import type { ReactNode } from "react";
import { type BrandStyle, useBrandStyle } from "../brand-style";
import { cx } from "../cx";

const TITLES: Record<BrandStyle["title"], string> = {
  caps: "text-title uppercase tracking-wide",
  spaced: "text-md uppercase tracking-[0.18em]",
  bold: "text-xl",
  gold: "text-base uppercase tracking-widest",
};

/** The row of every phone header, so that its button and title stay in place from screen to screen. */
export const PHONE_HEADER_ROW =
  "flex min-h-14 shrink-0 items-center gap-3 px-4 py-2 max-[359px]:gap-1.5 max-[359px]:px-3";

/** For a title that shares its row with buttons: one size in all brands, and a second line in place of a cut. */
export const FITTED_TITLE =
  "line-clamp-2 whitespace-normal! text-title! leading-tight! max-[359px]:text-md! max-[359px]:tracking-wide";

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
