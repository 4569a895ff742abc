import { formatMoney } from "@/core/format/numbers";
import { UserRole } from "@/core/roles";
import { cx } from "@/core/ui/cx";
import { percentText, toneOf } from "./figures";

type StatTone = "pl" | "selfpl" | "interest" | "primary" | "neutral";

export const TONE_TEXT = { buy: "text-buy", sell: "text-sell", accent: "text-brand" };

interface FooterStatCellProps {
  label: string;
  value: number;
  tone?: StatTone;
  role?: UserRole;
  isPercent?: boolean;
}

function colourOf(tone: StatTone, value: number, role?: UserRole): string {
  switch (tone) {
    case "pl":
      return TONE_TEXT[toneOf(value)];
    case "selfpl":
      return TONE_TEXT[toneOf(-value)];
    case "interest":
      return role === UserRole.client ? "text-sell" : "text-buy";
    case "primary":
      return "text-brand";
    case "neutral":
      return "text-ink";
  }
}

/** A figure over its label. Where the colour tells the sign, the figure does without. */
export function FooterStatCell({ label, value, tone = "neutral", role, isPercent }: FooterStatCellProps) {
  const isColoured = tone !== "neutral" && tone !== "primary";
  return (
    <span
      className={cx(
        "flex shrink-0 flex-col items-center justify-center px-1.5 leading-tight xl:px-2.5",
        // A result that passes 1,000 or 10,000 does not push its neighbours about.
        isColoured && "min-w-19",
      )}
    >
      <span data-figures="" className={`font-bold text-xs ${colourOf(tone, value, role)}`}>
        {isPercent ? percentText(value) : formatMoney(isColoured ? Math.abs(value) : value)}
      </span>
      <span className="text-[0.5625rem] text-muted uppercase tracking-wide">{label}</span>
    </span>
  );
}
