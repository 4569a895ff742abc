import { formatMoney } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";
import { TONE_TEXT, type Tone } from "@/core/ui/tones";
import { percentText } from "./figures";

interface FooterStatCellProps {
  label: string;
  value: number;
  /** Where it tells the sign, the figure does without. */
  tone?: Tone;
  isPercent?: boolean;
}

/** A figure over its label. */
export function FooterStatCell({ label, value, tone, isPercent }: FooterStatCellProps) {
  const tellsSign = tone === "buy" || tone === "sell";
  return (
    <span
      className={cx(
        "flex shrink-0 flex-col items-center justify-center px-1.5 leading-tight xl:px-2.5",
        // A result that passes 1,000 or 10,000 does not push its neighbours about.
        tellsSign && "min-w-19",
      )}
    >
      <span data-figures="" className={cx("font-bold text-xs", tone && TONE_TEXT[tone])}>
        {isPercent ? percentText(value) : formatMoney(tellsSign ? Math.abs(value) : value)}
      </span>
      <span className="text-4xs text-muted uppercase tracking-wide">{label}</span>
    </span>
  );
}
