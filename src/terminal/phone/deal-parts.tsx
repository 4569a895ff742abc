import type { ReactNode } from "react";
import { priceDigits, priceText } from "@/chart";
import { cx } from "@/core/ui/cx";
import type { Side } from "@/core/valuation/positions";
import type { Deal } from "@/portfolio";
import { instrumentOf } from "../model/instruments";
import { moveClass, SIDE_TEXT } from "../parts";
import { useTerminal } from "../state/terminal";

/** A deal's symbol, the decimals of its prices and, for staff, its owner as " · name". */
export function useDealFacts(deal: Deal, samplePrice: number) {
  const { market, isStaff } = useTerminal();
  const instrument = instrumentOf(deal, market);
  const digits = priceDigits(instrument, samplePrice);
  return {
    instrument,
    digits,
    price: (value: number | undefined) => priceText(value, digits),
    owner: isStaff ? ` · ${deal.client.username}` : "",
  };
}

interface DealTitleProps {
  /** With its comma, where it has one. */
  symbol: string;
  side: Side;
  words: string;
}

const DealTitle = ({ symbol, side, words }: DealTitleProps) => (
  <span className="font-semibold text-sm">
    {symbol} <span className={cx("whitespace-nowrap", SIDE_TEXT[side])}>{words}</span>
  </span>
);

interface DealLineProps extends DealTitleProps {
  detail: string;
  /** A green bar at the left edge. */
  isMarked?: boolean;
  /** At the right. */
  children: ReactNode;
}

export const DEAL_ROW_HEIGHT = 56;

export const DealLine = ({ detail, isMarked, children, ...title }: DealLineProps) => (
  <span
    className={cx(
      "flex min-h-13.75 items-center justify-between gap-2 border-l-3 py-1.5 pr-3.5 pl-2.75 tabular-nums",
      isMarked ? "border-(--green)" : "border-transparent",
    )}
  >
    <span className="grid min-w-0 break-words">
      <DealTitle {...title} />
      <span className="text-muted text-xs">{detail}</span>
    </span>
    <span className="grid shrink-0 justify-items-end font-medium text-sm">{children}</span>
  </span>
);

/** The first line of a sheet's card. */
export const CardHead = ({ ticket, ...title }: DealTitleProps & { ticket: string | number }) => (
  <p className="flex items-baseline justify-between gap-2">
    <DealTitle {...title} />
    <span className="text-muted text-xs">#{ticket}</span>
  </p>
);

/** A card's prices, with its result at the right. */
export const CardFigures = ({ result, children }: { result: ReactNode; children: ReactNode }) => (
  <div className="my-2 flex items-center justify-between gap-2 tabular-nums">
    <div className="grid text-dense">{children}</div>
    <span className="font-semibold text-lg">{result}</span>
  </div>
);

export const PriceMove = ({ gain, text }: { gain: number; text: string }) => (
  <span className={moveClass(gain)}>
    {text} {gain < 0 ? "↓" : "↑"}
  </span>
);

/** A label with its value, or a text alone. */
export type Fact = readonly [label: string, value?: string];

/** Two columns of small facts. */
export const Facts = ({ facts }: { facts: readonly Fact[] }) => (
  <span className="grid grid-cols-2 gap-x-5 gap-y-0.5 text-xs tabular-nums">
    {facts.map(([label, value]) => (
      <span key={label} className="flex justify-between gap-2">
        <span className="text-muted">{label}</span>
        {value}
      </span>
    ))}
  </span>
);
