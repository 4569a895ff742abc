import { useQuote } from "@/core/channel/useSymbolQuote";
import { QuoteFigure } from "@/core/live/LivePrice";
import { text } from "@/core/read";
import type { Instrument } from "@/core/symbols/instruments";
import { exitPrice, oppositeSide, type Side } from "@/core/valuation/positions";
import { priceDigits, priceText } from "./prices";

export const usePriceDigits = (symbol: Instrument): number =>
  useQuote(text(symbol.symbolId), ({ Bid, LTP }) => priceDigits(symbol, Bid || LTP)) ?? priceDigits(symbol);

interface MarketPriceProps {
  symbolId: string;
  side: Side;
  digits: number;
  className?: string;
}

/** The price that a market order would meet: the ask for a buy, the bid for a sell, else the last price. */
export function MarketPrice({ side, digits, ...figure }: MarketPriceProps) {
  return (
    <QuoteFigure
      {...figure}
      before="-"
      select={(quote) => exitPrice(oppositeSide(side), quote)}
      format={(price) => priceText(price, digits)}
    />
  );
}
