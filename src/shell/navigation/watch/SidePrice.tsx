import { useCallback } from "react";
import { lastQuote, type SymbolId, watchQuote } from "@/core/channel/quotes";
import { LiveFigure } from "@/core/live/LiveFigure";

const format = (value: number) =>
  value > 0 ? value.toLocaleString(undefined, { maximumFractionDigits: 3 }) : "0.00";

/** A live bid or ask, quiet until it moves. */
export function SidePrice({ symbolId, price }: { symbolId: SymbolId; price: "Bid" | "Ask" }) {
  const subscribe = useCallback((hear: () => void) => watchQuote(symbolId, hear), [symbolId]);
  return (
    <LiveFigure
      subscribe={subscribe}
      read={() => lastQuote(symbolId)?.[price]}
      format={format}
      before="0.00"
      flash="text"
      className="truncate text-right text-muted text-xs duration-500"
    />
  );
}
