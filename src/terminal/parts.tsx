import type { ComponentProps } from "react";
import { createPortal } from "react-dom";
import type { OrderActionResult } from "@/chart";
import { formatMoney, roundTo } from "@/core/format/numbers";
import { BAND, layerStyle } from "@/core/overlay/layers";
import { cx } from "@/core/ui/cx";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import { signClass } from "@/core/ui/tones";
import type { Side } from "@/core/valuation/positions";
import { useTerminal } from "./state/terminal";

export const SIDE_TEXT: Record<Side, string> = { buy: "text-buy", sell: "text-sell" };
export const SIDE_FILL: Record<Side, string> = { buy: "bg-buy text-white", sell: "bg-sell text-white" };

/** The colour of a price's move; no move counts as up. */
export const moveClass = (move: number): string => (move < 0 ? "text-sell" : "text-buy");

export const moneyText = (amount: number | undefined, missing = "-"): string =>
  amount === undefined ? missing : formatMoney(amount);

interface ProfitProps {
  amount: number | undefined;
  missing?: string;
  className?: string;
}

export const Profit = ({ amount, missing, className }: ProfitProps) => (
  <span className={cx("tabular-nums", signClass(amount && roundTo(amount)), className)}>
    {moneyText(amount, missing)}
  </span>
);

export interface OrderButtonProps extends Omit<ComponentProps<"button">, "onClick"> {
  onPress: () => unknown;
}

/** Starts an order action. The caller styles it. */
export const OrderButton = ({ onPress, ...button }: OrderButtonProps) => (
  <button {...button} type="button" onClick={onPress} />
);

/** A scrolling area without controls: it takes the focus itself, so that the keyboard can scroll it. */
export const TextScroller = ({ className, ...area }: ComponentProps<"div">) => (
  // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard must be able to scroll it
  <div {...area} tabIndex={0} className={cx("-outline-offset-2", className)} />
);

interface NoticeProps {
  notice: OrderActionResult | undefined;
  /** Its place on the screen. */
  className: string;
  successClass: string;
}

/** The latest result, above every sheet and page. */
export const Notice = ({ notice, className, successClass }: NoticeProps) =>
  createPortal(
    <div
      role="status"
      aria-live="polite"
      style={layerStyle({ priority: BAND.guide })}
      className={cx("pointer-events-none fixed inset-x-2.5", className)}
    >
      {notice && (
        <p
          className={cx(
            "rounded-lg px-4 py-2.5 text-center font-medium text-dense text-white shadow-lg",
            notice.ok ? successClass : "bg-sell",
          )}
        >
          {notice.message}
        </p>
      )}
    </div>,
    document.body,
  );

/** Says that a load failed, and offers to repeat it. */
export function LoadProblem() {
  const { problem, marketProblem, isLoading, refresh } = useTerminal();
  return <StaleNotice load={{ problem: problem || marketProblem, isLoading, reload: refresh }} />;
}
