import { cx } from "@/core/ui/cx";

/** The net result, on a background in the colour of its sign. */
export const NetChip = ({
  isProfit,
  label,
  amount,
  className,
}: {
  isProfit: boolean;
  label: string;
  amount: string;
  className?: string;
}) => (
  <span
    data-figures=""
    className={cx(
      "flex h-6 shrink-0 items-center gap-1 whitespace-nowrap rounded px-2 text-white text-xs",
      isProfit ? "bg-buy" : "bg-sell",
      className,
    )}
  >
    {label} <b className="font-bold">{amount}</b>
  </span>
);
