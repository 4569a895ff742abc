import { useCallback } from "react";
import { lastQuote, type SymbolId, watchQuote } from "@/core/channel/quotes";
import { digitsOf } from "@/core/format/numbers";
import { LiveFigure } from "@/core/live/LiveFigure";

interface SidePriceProps {
  symbolId: SymbolId;
  price: "Bid" | "Ask";
  /** The symbol's decimals: a currency pair has more than the usual three, and its whole spread stands in them. */
  digit: unknown;
}

/** A live bid or ask, quiet until it moves. */
export function SidePrice({ symbolId, price, digit }: SidePriceProps) {
  const maximumFractionDigits = Math.max(3, digitsOf(digit));
  const format = (value: number) =>
    value > 0 ? value.toLocaleString(undefined, { maximumFractionDigits }) : "0.00";
  const subscribe = useCallback((hear: () => void) => watchQuote(symbolId, hear), [symbolId]);
  return (
    <LiveFigure
      subscribe={subscribe}
      read={() => lastQuote(symbolId)?.[price]}
      format={format}
      before="0.00"
      flash="long"
      className="truncate text-right text-muted text-xs duration-500"
    />
  );
}
