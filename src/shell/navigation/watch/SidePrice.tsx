import { useMemo } from "react";
import type { SymbolId } from "@/core/channel/quotes";
import { digitsOf } from "@/core/format/numbers";
import { QuoteFigure } from "@/core/live/LivePrice";

interface SidePriceProps {
  symbolId: SymbolId | undefined;
  price: "Bid" | "Ask";
  /** The symbol's decimals: a currency pair needs more than the usual three to show its spread. */
  digits: number | undefined;
}

/** A live bid or ask that flashes when it moves. */
export function SidePrice({ symbolId, price, digits }: SidePriceProps) {
  const maximumFractionDigits = Math.max(3, digitsOf(digits));
  const locale = useMemo(
    () => new Intl.NumberFormat(undefined, { maximumFractionDigits }),
    [maximumFractionDigits],
  );
  return (
    <QuoteFigure
      symbolId={symbolId}
      only={price}
      select={(tick) => tick[price]}
      format={(value) => (value > 0 ? locale.format(value) : "0.00")}
      before="0.00"
      flash="long"
      className="whitespace-nowrap text-right text-xs text-muted duration-500"
    />
  );
}
