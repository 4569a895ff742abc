import type { ReactNode } from "react";
import { cx } from "./cx";

export interface Figure {
  label: string;
  value: ReactNode;
  tone?: "buy" | "sell" | "brand";
}

const TONES = { buy: "text-buy", sell: "text-sell", brand: "text-brand" };

/** The colour of money won or lost. */
export const toneOf = (amount: number): "buy" | "sell" => (amount < 0 ? "sell" : "buy");

/** The figures while nothing is known of them: a 0 would be a claim. */
export const unknown = (figures: readonly Pick<Figure, "label">[]) =>
  figures.map(({ label }) => ({ label, value: "--" }));

/** The figures that a screen on a wide window is about, in one row above its list. */
export function FigureStrip({ figures }: { figures: readonly Figure[] }) {
  return (
    <dl className="flex shrink-0 flex-wrap gap-px border-line border-b bg-line">
      {figures.map(({ label, value, tone }) => (
        <div key={label} className="min-w-32 flex-1 bg-card px-4 py-2.5">
          <dt className="truncate text-[0.6875rem] font-semibold tracking-wide text-muted uppercase">
            {label}
          </dt>
          <dd className={cx("text-base font-semibold whitespace-nowrap tabular-nums", tone && TONES[tone])}>
            {value}
          </dd>
        </div>
      ))}
    </dl>
  );
}
