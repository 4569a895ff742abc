/*
 * Gives each styled brand its phone tab bar: classes for the bar's frame, and a component that
 * draws the content of one tab. The tabs hold no state and no click handler; they draw what
 * `isActive` and the brand's colours tell them. The marks of several skins are placed absolutely,
 * so they need a positioned element around the tab to land in the right place.
 */
import type { ComponentType, ReactNode } from "react";
import type { StyledFamily } from "@/core/brand/families";
import type { BrandStyle } from "@/core/ui/brand-style";
import { cx } from "@/core/ui/cx";

interface TabProps {
  label: string;
  icon: ReactNode;
  isActive: boolean;
  style: BrandStyle;
}

/** A brand's phone tab bar: the bar's frame and one tab. */
interface TabSkin {
  bar: string;
  Tab: ComponentType<TabProps>;
}

const LABEL = "max-w-full truncate px-0.5 text-2xs leading-4";
/**
 * An active label gets no colour class here; its colour comes from the inline style that the tabs
 * set.
 */
const labelOf = (isActive: boolean) => cx(LABEL, isActive ? "font-bold" : "font-medium text-muted");

/** The active icon in a tinted pill. */
function PillTab({ label, icon, isActive, style }: TabProps) {
  // When inactive this is undefined, which leaves the inline colour out and lets the muted class
  // show. An inline colour would win over the class.
  const color = isActive ? style.accentInk : undefined;
  return (
    <>
      <span
        className={cx("grid h-7 w-14 place-items-center rounded-full", !isActive && "text-muted")}
        style={{ color, background: isActive ? style.tint(0.15) : undefined }}
      >
        {icon}
      </span>
      <span className={labelOf(isActive)} style={{ color }}>
        {label}
      </span>
    </>
  );
}

/** A short line at the top edge. */
function TopLineTab({ label, icon, isActive, style }: TabProps) {
  const color = isActive ? style.accentInk : undefined;
  return (
    <>
      {isActive && (
        <span className="absolute -top-px h-[3px] w-9 rounded-b-full" style={{ background: style.accent }} />
      )}
      <span className={cx(!isActive && "text-muted")} style={{ color }}>
        {icon}
      </span>
      <span className={labelOf(isActive)} style={{ color }}>
        {label}
      </span>
    </>
  );
}

/** The active tab is its icon alone, on a tile. */
function FloatingTab({ label, icon, isActive, style }: TabProps) {
  // The tile has no visible label, so the name is kept for screen readers only.
  if (isActive) {
    return (
      <span
        className="grid size-9 place-items-center rounded-xl"
        style={{ background: style.accent, color: style.onAccent }}
      >
        {icon}
        <span className="sr-only">{label}</span>
      </span>
    );
  }
  // Only inactive tabs get this far, hence the fixed `false`. The icon is shrunk to 1.125rem, 18px
  // at the usual root size, to leave room for the label.
  return (
    <>
      <span className="text-muted [&_svg]:size-[1.125rem]">{icon}</span>
      <span className={cx(labelOf(false), "leading-3.5")}>{label}</span>
    </>
  );
}

/** The active icon in a circle that stands out over the bar. */
function RaisedTab(tab: TabProps) {
  const { label, icon, isActive, style } = tab;
  // An inactive tab looks the same in both skins, because `TopLineTab` draws its line for the
  // active tab only.
  if (!isActive) return <TopLineTab {...tab} />;
  // The circle is absolute and takes no space in the tab. The label's top margin fills the gap, or
  // the label would move up under the circle.
  return (
    <>
      <span
        className="absolute -top-4 grid size-11 place-items-center rounded-full border-4 border-surface shadow-md"
        style={{ background: style.accent, color: style.onAccent }}
      >
        {icon}
      </span>
      <span className={cx(labelOf(true), "mt-[1.375rem]")} style={{ color: style.accentInk }}>
        {label}
      </span>
    </>
  );
}

/** Spaced capitals, and a diamond above the active tab. */
function GoldTab({ label, icon, isActive, style }: TabProps) {
  // The colour is set once on the wrapper, and the icon and label inherit it. That is why neither
  // has a muted class, unlike in the other skins.
  const color = isActive ? style.accentInk : style.dark ? "#9a917b" : "#776b4d";
  return (
    <span className="flex max-w-full flex-col items-center gap-1" style={{ color }}>
      {isActive && (
        <span className="absolute top-1 size-1.5 rotate-45" style={{ background: style.accent }} />
      )}
      <span className="mt-1.5 [&_svg]:size-[1.125rem]">{icon}</span>
      <span
        className={cx(
          "max-w-full truncate pl-[0.08em] text-4xs leading-3 tracking-[0.08em] uppercase",
          isActive ? "font-bold" : "font-medium",
        )}
      >
        {label}
      </span>
    </span>
  );
}

/**
 * One object serves two brands, so a change here alters both.
 */
const gold: TabSkin = { bar: "border-t", Tab: GoldTab };

/**
 * The `Record` type demands an entry for each family, so a new one does not compile until it has a
 * skin. The "!" in `h-12!` makes that height win over another height class on the bar.
 */
export const TAB_SKINS: Record<StyledFamily, TabSkin> = {
  HALV22: { bar: "border-t", Tab: PillTab },
  TORVANE: { bar: "border-t", Tab: TopLineTab },
  DUNMARK: { bar: "mx-2.5 mb-1.5 h-12! rounded-2xl border shadow-card", Tab: FloatingTab },
  VELMORA: { bar: "border-t", Tab: RaisedTab },
  Q4HALV: gold,
  KIVENTA: gold,
};
