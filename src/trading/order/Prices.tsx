/*
 * Shows live prices and the day's change for both order tickets. Each figure hands QuoteFigure the
 * symbol, a function that picks one number from a tick, and a formatter, so the updates stay
 * inside that figure. The number of decimals follows the symbol's digits wherever a price or price
 * difference is shown.
 */
import type { QuoteTick } from "@/core/channel/quotes";
import { digitsOf, grouped } from "@/core/format/numbers";
import { dayChange, dayPercent } from "@/core/live/day-change";
import { QuoteFigure } from "@/core/live/LivePrice";
import type { Instrument } from "@/core/symbols/instruments";
import { cx } from "@/core/ui/cx";
import type { Ticket } from "./useTicket";

/** More decimals for a symbol with a finer tick size. */
export const decimals = ({ digits }: Instrument, usual: number): number => Math.max(usual, digitsOf(digits));

interface PriceProps {
  ticket: Ticket;
  price: "Bid" | "Ask" | "LTP" | "High" | "Low";
  /** A fixed number of decimals; without it the price shows as many as it needs. */
  fixed?: number;
  flash?: "text";
  className?: string;
}

export function Price({ ticket: { symbol }, price, fixed, ...rest }: PriceProps) {
  // With fixed set to 2 and a symbol of 5 digits, exactly 5 decimals are shown. Without fixed, the
  // same symbol shows from 0 to 5, and one of 2 digits from 0 to 3.
  const most = decimals(symbol, fixed ?? 3);
  return (
    <QuoteFigure
      {...rest}
      symbolId={symbol.symbolId}
      select={(tick) => tick[price]}
      format={(value) => grouped(value, fixed === undefined ? 0 : most, most)}
      before={grouped(0, fixed ?? 0)}
    />
  );
}

interface ChangeProps {
  ticket: Ticket;
  /** Shows "+" for a rise. */
  plus?: boolean;
}

/** The change since the previous close, with the percentage in brackets. */
export function Change({ ticket: { symbol }, plus = false }: ChangeProps) {
  // Zero counts as a rise, so with plus set it also gets the sign.
  const sign = (value: number) => (plus && value >= 0 ? "+" : "");
  const change = (value: number) => sign(value) + grouped(value, decimals(symbol, 2));
  const percent = (value: number) => `(${sign(value)}${grouped(value, 2)}%)`;
  // Formatting 0 the same way gives the text before a quote the same shape as the later figure.
  const figure = (select: (tick: QuoteTick) => number | undefined, format: (value: number) => string) => (
    <QuoteFigure signed symbolId={symbol.symbolId} select={select} format={format} before={format(0)} />
  );
  return (
    <span className="whitespace-nowrap">
      {figure(dayChange, change)} {figure(dayPercent, percent)}
    </span>
  );
}

/**
 * Each name is both the visible label and the tick field that Price reads, so it can't be reworded
 * freely.
 */
const GRID = [
  ["Bid", "text-ink"],
  ["Ask", "text-ink"],
  ["High", "text-buy"],
  ["Low", "text-sell"],
] as const;

/** Bid, ask and the day's high and low. */
export function QuoteGrid({ ticket, className }: { ticket: Ticket; className?: string }) {
  return (
    <dl className={cx("grid grid-cols-2 gap-px overflow-hidden rounded-xl border", className)}>
      {GRID.map(([price, tone]) => (
        <div key={price} className="min-w-0 px-3 py-1.5">
          <dt className="text-2xs font-medium tracking-wide text-muted uppercase">{price}</dt>
          <dd className={cx("truncate text-sm font-semibold", tone)}>
            <Price ticket={ticket} price={price} flash="text" />
          </dd>
        </div>
      ))}
    </dl>
  );
}
