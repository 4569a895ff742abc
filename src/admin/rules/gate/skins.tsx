/*
 * Defines how the phone gate looks for each styled brand, and a plain skin for the rest. A skin is
 * data plus a header function: the frame calls the header with the number of rules and applies the
 * classes to its own elements. phoneSkin is the way in, and returns the brand together with its
 * skin so that colours and layout agree.
 */
import { ShieldCheck } from "lucide-react";
import type { ReactNode } from "react";
import { findFamily, logoOf, STYLED_TOKENS, type StyledFamily } from "@/core/brand/families";
import { twoDigits } from "@/core/format/text";
import { Badge } from "@/core/ui/display/Badge";

interface GateSkin {
  /**
   * A function, so the count can appear in the header; skins that don't show it ignore the
   * argument.
   */
  header: (ruleCount: number) => ReactNode;
  checkLabel?: string;
  buttonLabel?: string;
  loadingText?: string;
  /** An arrow after the button's label. */
  arrow?: boolean;
  /**
   * Formats a rule's position, which starts at 1.
   */
  number?: (position: number) => string;
  /**
   * The list, row and number classes are required because the frame has no defaults for them; the
   * others may be missing.
   */
  classes: { list: string; row: string; number: string; footer?: string; check?: string; button?: string };
}

const withDot = (position: number) => `${position}.`;
/**
 * Rows separated by lines. Spread into a skin's classes first, so that later entries can replace
 * single values.
 */
const DIVIDED_ROWS = { list: "divide-y divide-line", row: "py-3.5", number: "text-brand" };
/**
 * Shape and size alone; each skin that uses it adds its own corners and colours.
 */
const NUMBER_BADGE = "grid size-6 place-items-center text-xs";
const JOINED_CARD = "divide-y divide-line rounded-xl border border-line bg-card px-4";

/**
 * Builds the skin shared by two brands, which differ in nothing but the logo. The trailing "!"
 * marks a class as important, so it wins over the control's own styles.
 */
const gold = (brand: StyledFamily): GateSkin => ({
  header: () => (
    <div className="grid justify-items-center gap-3">
      <img src={logoOf(brand)} alt="" className="size-14" />
      <h1 className="text-sm font-semibold tracking-[0.3em] text-brand">MEMBER RULES</h1>
      <span className="h-px w-48 bg-linear-to-r from-transparent via-brand to-transparent" />
    </div>
  ),
  checkLabel: "I AGREE TO ALL RULES",
  buttonLabel: "ACCEPT & CONTINUE",
  number: twoDigits,
  classes: {
    ...DIVIDED_ROWS,
    check: "tracking-wider [&>input]:rounded!",
    button: "rounded-sm! tracking-wider",
  },
});

/**
 * The Record type demands an entry for every StyledFamily, so a new family without a skin fails
 * the type check.
 */
const SKINS: Record<StyledFamily, GateSkin> = {
  KIVENTA: gold("KIVENTA"),
  Q4HALV: gold("Q4HALV"),
  DUNMARK: {
    // This skin sets no number, checkLabel or buttonLabel, so the frame's defaults apply: the
    // first rule is numbered "1", without a dot.
    header: () => (
      <>
        <img src={logoOf("DUNMARK")} alt="" className="size-14 rounded-full border border-line bg-card p-3" />
        <h1 className="mt-3 text-xl font-bold">Before you start</h1>
        <p className="text-sm text-muted">
          Please accept the <strong className="text-ink">Dunmark</strong> rules
        </p>
      </>
    ),
    classes: {
      list: "gap-2",
      row: "rounded-xl border border-line bg-card p-3",
      number: `${NUMBER_BADGE} rounded bg-brand/10 text-brand`,
    },
  },
  TORVANE: {
    header: () => (
      <div className="grid justify-items-center gap-1">
        <img src={logoOf("TORVANE")} alt="" className="mb-1 size-12" />
        <p className="text-xs font-bold tracking-[0.3em] text-brand">TORVANE</p>
        <h1 className="text-xl font-semibold">Platform rules</h1>
      </div>
    ),
    number: withDot,
    classes: { ...DIVIDED_ROWS, button: "rounded-full!" },
  },
  VELMORA: {
    // The name is split so that its last two letters take the brand's colour. In the list classes
    // below, divide-dashed adds a dashed style to the dividing lines of the joined card.
    header: () => (
      <div className="flex items-center gap-3">
        <img src={logoOf("VELMORA")} alt="" className="size-11" />
        <div>
          <h1 className="text-xl font-bold">
            Velmo<span className="text-brand">ra</span> rules
          </h1>
          <p className="text-sm text-muted">Read and accept to continue</p>
        </div>
      </div>
    ),
    arrow: true,
    classes: {
      list: `${JOINED_CARD} divide-dashed`,
      row: "py-3",
      number: `${NUMBER_BADGE} rounded-md bg-brand/10 text-brand`,
    },
  },
  HALV22: {
    // Shows the count inside a coloured panel, so four rules read "4 rules". The drawing is
    // decoration: it is hidden from screen readers and positioned absolutely, so it takes no room
    // from the text. It takes its colour from the panel's text through currentColor.
    header: (ruleCount) => (
      <>
        <p className="flex items-center gap-2 font-bold">
          <img src={logoOf("HALV22")} alt="" className="size-7" />
          Halv22
        </p>
        <div className="relative mt-4 overflow-hidden rounded-2xl bg-brand p-5 text-on-brand">
          <svg aria-hidden="true" viewBox="0 0 120 60" className="absolute top-2 right-0 h-1/2 opacity-30">
            <path d="M0 58 24 40l16 8 24-24 16 9 40-31" fill="none" stroke="currentColor" strokeWidth="2.5" />
          </svg>
          <h1 className="text-lg font-bold">Rules &amp; Regulations</h1>
          <p className="text-xs">Please read before you continue · {ruleCount} rules</p>
        </div>
      </>
    ),
    arrow: true,
    classes: {
      list: "gap-2",
      row: "rounded-xl bg-brand/8 p-3",
      number: `${NUMBER_BADGE} rounded-full bg-brand text-on-brand`,
      footer: "border-t border-line",
    },
  },
};

/**
 * For keys that match no styled brand. It stands outside SKINS because it belongs to no
 * StyledFamily. Its list class comes after the spread and replaces the one from DIVIDED_ROWS,
 * while row and number are kept.
 */
const PLAIN: GateSkin = {
  header: (ruleCount) => (
    <div className="flex items-center gap-2.5">
      <ShieldCheck aria-hidden="true" className="size-6 text-brand" />
      <h1 className="flex-1 text-lg font-bold">Rules &amp; Regulations</h1>
      <Badge tone="brand">{ruleCount} Rules</Badge>
    </div>
  ),
  checkLabel: "I agree to all platform rules & compliance policies",
  buttonLabel: "Accept & Proceed",
  loadingText: "Streaming rules...",
  arrow: true,
  number: withDot,
  classes: { ...DIVIDED_ROWS, list: JOINED_CARD, check: "rounded-xl px-3 py-2 has-checked:bg-brand/10" },
};

/** The skin of a brand key. Unlike the desktop page, it ignores the URL's parameters. */
export function phoneSkin(key: string): { brand: StyledFamily | undefined; skin: GateSkin } {
  // An undefined brand does two things: it selects PLAIN here and tells the frame to set no brand
  // colours.
  const brand = findFamily(key, STYLED_TOKENS);
  return { brand, skin: brand ? SKINS[brand] : PLAIN };
}
