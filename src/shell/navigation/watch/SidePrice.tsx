import { useCallback, useMemo } from "react";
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
  const locale = useMemo(
    () => new Intl.NumberFormat(undefined, { maximumFractionDigits }),
    [maximumFractionDigits],
  );
  const subscribe = useCallback((hear: () => void) => watchQuote(symbolId, hear), [symbolId]);
  return (
    <LiveFigure
      subscribe={subscribe}
      read={() => lastQuote(symbolId)?.[price]}
      format={(value) => (value > 0 ? locale.format(value) : "0.00")}
      before="0.00"
      flash="long"
      className="truncate text-right text-muted text-xs duration-500"
    />
  );
}
