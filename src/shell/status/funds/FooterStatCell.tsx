import { formatMoney } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";
import { LossSign } from "@/core/ui/display/LossSign";
import { TONE_TEXT, type Tone } from "@/core/ui/tones";
import { percentText } from "./figures";

interface FooterStatCellProps {
  label: string;
  value: number;
  /** With "buy" or "sell" the colour replaces the sign. */
  tone?: Tone;
  isPercent?: boolean;
}

/** A figure over its label. */
export function FooterStatCell({ label, value, tone, isPercent }: FooterStatCellProps) {
  const hasSignColour = tone === "buy" || tone === "sell";
  return (
    <span
      className={cx(
        "flex shrink-0 flex-col items-center justify-center px-1 leading-tight lg:px-1.5 min-[90rem]:px-2.5",
        // A result that passes 1,000 or 10,000 does not shift its neighbours.
        hasSignColour && "min-w-16 lg:min-w-19",
      )}
    >
      <span data-figures="" className={cx("font-bold text-xs", tone && TONE_TEXT[tone])}>
        <LossSign when={tone === "sell" && value !== 0} />
        {isPercent ? percentText(value) : formatMoney(hasSignColour ? Math.abs(value) : value)}
      </span>
      <span className="text-4xs text-muted uppercase tracking-wide">{label}</span>
    </span>
  );
}
