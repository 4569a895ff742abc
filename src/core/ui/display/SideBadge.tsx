import { cx } from "../cx";

/** The side (buy or sell) of a position, order or trade. */
export function SideBadge({ buy, label }: { buy: boolean; label?: string }) {
  return (
    <span
      className={cx(
        "inline-flex h-5 shrink-0 items-center rounded px-1.5 text-2xs font-bold text-white",
        buy ? "bg-buy" : "bg-sell",
      )}
    >
      {label || (buy ? "BUY" : "SELL")}
    </span>
  );
}
