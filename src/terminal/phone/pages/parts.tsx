/*
 * Small building blocks that the order and depth screens share: a large action button, the pair of
 * current prices, a text that opens a sheet, and a stepper that takes no input. They hold no state
 * and get their values and callbacks from the screen.
 */
import { ChevronDown } from "lucide-react";
import type { QuoteTick } from "@/core/channel/quotes";
import { cx } from "@/core/ui/cx";
import { OrderButton, type OrderButtonProps } from "../../parts";
import { BigPrice } from "../ui/BigPrice";

/**
 * Used for closing a position, which keeps that button apart from the sell and buy fills.
 */
export const CLOSE_FILL = "bg-(--orange) text-black";

/**
 * className is taken out of the props so that it is joined to the base classes; left in the
 * spread, it would be replaced by the className below. Callers normally pass the fill, as none is
 * set here.
 */
export const ActionButton = ({ className, ...button }: OrderButtonProps) => (
  <OrderButton
    {...button}
    className={cx(
      "min-h-12 flex-1 rounded-lg px-2 py-1 font-semibold text-md tabular-nums leading-tight disabled:opacity-50",
      className,
    )}
  />
);

/**
 * The bid is on the left in the sell colour and the ask on the right in the buy colour, in line
 * with the sell and buy buttons of the screens.
 */
export const BidAndAsk = ({ quote, digits }: { quote: QuoteTick; digits: number }) => (
  <p className="grid grid-cols-2 justify-items-center py-2.5">
    <BigPrice price={quote.Bid} digits={digits} size={28} className="text-sell" />
    <BigPrice price={quote.Ask} digits={digits} size={28} className="text-buy" />
  </p>
);

/**
 * A Chooser only reports the tap; the screen keeps track of which sheet is open.
 */
interface ChooserProps {
  label: string;
  onClick: () => void;
  className?: string;
}

/** A text with a chevron, which opens a sheet. */
export const Chooser = ({ label, onClick, className }: ChooserProps) => (
  <button
    type="button"
    onClick={onClick}
    className={cx("flex w-full items-center justify-center gap-1", className)}
  >
    <span className="truncate">{label}</span>
    <ChevronDown className="size-4 shrink-0" />
  </button>
);

/** The backend has no stop loss or take profit on an order: the control is shown, but takes no input. */
export const InertStepper = ({ label, className }: { label: string; className?: string }) => (
  <span
    aria-disabled="true"
    className={cx("flex items-center justify-between text-muted *:w-10 *:text-center", className)}
  >
    <span>−</span>
    {label}
    <span>+</span>
  </span>
);
