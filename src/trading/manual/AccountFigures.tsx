/*
 * Lays out credit, balance and profit or loss as a description list, formatting the raw numbers
 * itself.
 */
import { formatMoney, formatSignedMoney } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";
import { TONE_TEXT, toneOf } from "@/core/ui/tones";

export interface AccountFunds {
  credit: number;
  balance: number;
  profitLoss: number;
}

interface AccountFiguresProps {
  funds: AccountFunds;
  /**
   * Chooses the formatter for profit or loss only; credit and balance always use the plain one.
   */
  signsProfit: boolean;
  /** Side by side where there is room; otherwise one figure per line. */
  inRow?: boolean;
}

export function AccountFigures({
  funds: { credit, balance, profitLoss },
  signsProfit,
  inRow,
}: AccountFiguresProps) {
  const result = signsProfit ? formatSignedMoney(profitLoss) : formatMoney(profitLoss);
  // Labels double as React keys and so must differ. The colour follows the number rather than its
  // text, so it is the same with either formatter; the first two figures have none.
  const figures = [
    { label: "Credit Limit", value: formatMoney(credit) },
    { label: "Current Balance", value: formatMoney(balance) },
    { label: "Profit / Loss", value: result, colour: TONE_TEXT[toneOf(profitLoss)] },
  ];
  // With `inRow`, figures still stack below the `sm` width and stand side by side from there up.
  return (
    <dl className={cx("grid gap-1.5 text-sm", inRow && "w-full sm:flex sm:w-auto sm:gap-8")}>
      {figures.map(({ label, value, colour }) => (
        <div
          key={label}
          className={cx("flex items-baseline justify-between gap-x-3", inRow && "sm:block sm:text-right")}
        >
          <dt className="text-muted text-xs">{label}</dt>
          <dd className={cx("font-semibold tabular-nums", colour)}>{value}</dd>
        </div>
      ))}
    </dl>
  );
}
