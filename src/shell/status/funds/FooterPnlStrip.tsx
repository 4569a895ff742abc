/*
 * Draws the phone footer's figures in the skin of a brand family. FooterPnlStrip picks the skin
 * and hands it the figures and `expand`, which builds the button that opens the sheet; the skin
 * only chooses its icon, extra classes and place. Booked and live results are printed from the
 * figures directly, while the net goes through netOf, which splits it into a profit flag and an
 * amount.
 */
import { Activity, ChartPie, ChevronUp, Maximize2, TrendingDown, TrendingUp } from "lucide-react";
import type { ReactNode } from "react";
import { getBrandConfig } from "@/core/brand/brand";
import { DUN, findFamily, HALV, startParameter, TOR, VELMO, ZEN } from "@/core/brand/families";
import { formatSignedMoney } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";
import { LossSign } from "@/core/ui/display/LossSign";
import { TONE_TEXT, toneOf } from "@/core/ui/tones";
import { FooterStatCell } from "./FooterStatCell";
import { type FundsFigures, netOf } from "./figures";
import { NetChip } from "./NetChip";

/**
 * A skin has to call expand once: without it nothing in the strip opens the sheet. It returns a
 * fragment, so its parts become direct items of the wrapper's flex row and `ml-auto` can push the
 * net to the right.
 */
interface SkinProps {
  figures: FundsFigures;
  /** The button that opens the sheet. Its hit area covers the whole strip. */
  expand: (icon: ReactNode, className?: string) => ReactNode;
}

/** Leaves the net room beside results in lakhs on the smallest phones. */
const FIGURE = "font-bold text-xs @max-[21rem]:text-2xs";

/**
 * The figure comes first in the markup either way; labelOnTop only reverses the column. The colour
 * follows the sign through toneOf.
 */
function SignedFigure({ label, value, labelOnTop }: { label: string; value: number; labelOnTop?: boolean }) {
  return (
    <span className={cx("flex shrink-0 leading-tight", labelOnTop ? "flex-col-reverse" : "flex-col")}>
      <span data-figures="" className={cx(FIGURE, TONE_TEXT[toneOf(value)])}>
        {formatSignedMoney(value)}
      </span>
      <span className="text-4xs text-muted">{label}</span>
    </span>
  );
}

/**
 * The net's direction shows in the arrow and the colour. The arrow carries a spoken label, as no
 * sign is written beside the amount.
 */
function DunmarkStrip({ figures, expand }: SkinProps) {
  const { isProfit, amount } = netOf(figures);
  // Capitalised so that JSX treats it as a component and not as an HTML tag.
  const Trend = isProfit ? TrendingUp : TrendingDown;
  const net = isProfit ? "text-buy" : "text-sell";
  // The pulsing icon is the part that gives way in strips narrower than 23rem; figures and net
  // remain.
  return (
    <>
      <span className={cx("h-full w-1 shrink-0", isProfit ? "bg-buy" : "bg-sell")} />
      <Activity aria-hidden="true" className={cx("size-4 shrink-0 animate-pulse @max-[23rem]:hidden", net)} />
      <SignedFigure label="Booked P/L" value={figures.booked} />
      <SignedFigure label="Live P/L" value={figures.total} />
      <span
        data-figures=""
        className={cx(
          "ml-auto flex h-6 shrink-0 items-center gap-1 rounded border border-current px-1.5",
          FIGURE,
          net,
        )}
      >
        <Trend aria-label={isProfit ? "Profit" : "Loss"} className="size-3.5" />
        {amount}
      </span>
      {expand(<ChevronUp />)}
    </>
  );
}

/**
 * Here the net is a filled pill with white text, so its background shows the direction and
 * LossSign marks a loss.
 */
function ZentaroStrip({ figures, expand }: SkinProps) {
  const { isProfit, amount } = netOf(figures);
  return (
    <>
      <span className="w-0.5" />
      <span className="grid size-7 shrink-0 place-items-center rounded-lg bg-brand/10 text-brand @max-[23rem]:hidden">
        <ChartPie aria-hidden="true" className="size-4" />
      </span>
      <SignedFigure label="Booked P/L" value={figures.booked} />
      <SignedFigure label="Live P/L" value={figures.total} />
      <span
        data-figures=""
        className={cx(
          "ml-auto flex h-6 shrink-0 items-center gap-1 rounded-full px-2.5 text-white @max-[21rem]:px-1.5",
          FIGURE,
          isProfit ? "bg-buy" : "bg-sell",
        )}
      >
        <span className="font-medium text-3xs">NET:</span>
        <LossSign when={!isProfit} />
        {amount}
      </span>
      {expand(<ChevronUp />, "rounded-full border border-line")}
    </>
  );
}

/**
 * Builds on the shared FooterStatCell and NetChip. The chip's label names the direction, "Net
 * Pft:" or "Net Loss:", and in narrow strips it stacks above the amount to save width.
 */
function TorvaneStrip({ figures, expand }: SkinProps) {
  const { isProfit, amount } = netOf(figures);
  return (
    <>
      <span className="w-0.5" />
      <FooterStatCell label="Booked P/L" value={figures.booked} tone={toneOf(figures.booked)} />
      <FooterStatCell label="Live P/L" value={figures.total} tone={toneOf(figures.total)} />
      <span className="ml-auto shrink-0">
        <NetChip
          isProfit={isProfit}
          label={`Net ${isProfit ? "Pft" : "Loss"}:`}
          amount={amount}
          className="@max-[23rem]:h-auto @max-[23rem]:flex-col @max-[23rem]:gap-0 @max-[23rem]:text-2xs @max-[23rem]:leading-tight"
        />
      </span>
      {expand(<Maximize2 />)}
    </>
  );
}

/**
 * Serves two families and is also the fallback. It writes the plus or minus itself, in front of
 * the amount from netOf.
 */
function PlainStrip({ figures, expand }: SkinProps) {
  const { isProfit, amount } = netOf(figures);
  // The net column is reversed like the figures with labelOnTop, so all three labels line up above
  // their numbers.
  return (
    <>
      <span className="w-1" />
      <SignedFigure labelOnTop label="Booked P/L" value={figures.booked} />
      <span className="h-6 w-px bg-line" />
      <SignedFigure labelOnTop label="Live P/L" value={figures.total} />
      <span className="ml-auto flex shrink-0 flex-col-reverse items-end leading-tight">
        <span data-figures="" className={cx(FIGURE, isProfit ? "text-buy" : "text-sell")}>
          {isProfit ? "+" : "-"}
          {amount}
        </span>
        <span className="text-4xs text-muted">Net Total</span>
      </span>
      {expand(<ChevronUp />)}
    </>
  );
}

/**
 * The return type of stripFamily is taken from these keys, so a family it can return needs an
 * entry here.
 */
const SKINS = {
  DUNMARK: DunmarkStrip,
  ZENTARO: ZentaroStrip,
  TORVANE: TorvaneStrip,
  VELMORA: PlainStrip,
  HALV22: PlainStrip,
};

/**
 * The families looked for, first in the start parameter and then in the configured SERVER. If
 * neither names one, VELMORA is used.
 */
const TOKENS = [DUN, ZEN, TOR, VELMO, HALV];

/** The start parameter chooses the skin, if it names one. */
const stripFamily = (): keyof typeof SKINS =>
  findFamily(startParameter(), TOKENS) ?? findFamily(getBrandConfig().SERVER, TOKENS) ?? "VELMORA";

/** The main figures on a phone; a tap anywhere opens all of them. */
export function FooterPnlStrip({ figures, onOpen }: { figures: FundsFigures; onOpen: () => void }) {
  // Chosen at each render and capitalised so that JSX accepts it as a component.
  const Skin = SKINS[stripFamily()];
  // `relative` makes this wrapper the box that the button's after:inset-0 fills; a positioned
  // element between the two would shrink the tap area. The row is at least as wide as its parent
  // but grows with its content, so long amounts overflow and scroll instead of being squeezed.
  return (
    <div className="relative flex h-full w-max min-w-full items-center gap-1.5 pr-1 @[23rem]:gap-2.5">
      <Skin
        figures={figures}
        expand={(icon, className) => (
          <button
            type="button"
            aria-label="Expand Summary"
            aria-haspopup="dialog"
            onClick={onOpen}
            className={cx(
              "grid size-7 shrink-0 place-items-center text-muted after:absolute after:inset-0 [&_svg]:size-4",
              className,
            )}
          >
            {icon}
          </button>
        )}
      />
    </div>
  );
}
