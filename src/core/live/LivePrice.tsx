import { useCallback } from "react";
import {
  lastPriceOf,
  lastQuote,
  type QuoteSide,
  type QuoteTick,
  type SymbolId,
  watchQuote,
  watchQuoteSide,
} from "../channel/quotes";
import { digitsOf, formatPrice, roundTo } from "../format/numbers";
import { text } from "../read";
import { exitPrice, type Side } from "../valuation/positions";
import { dayChange, dayPercent } from "./day-change";
import { LiveFigure, type LiveFigureProps, type LiveStyle } from "./LiveFigure";

interface SymbolFigureProps extends LiveStyle {
  symbolId: SymbolId | undefined | null;
  /** The symbol's decimals. */
  digit?: unknown;
}

interface QuoteFigureProps extends LiveStyle, Pick<LiveFigureProps, "format" | "signed"> {
  symbolId: SymbolId | undefined | null;
  select: (tick: QuoteTick) => number | undefined;
  /** Updates only on ticks that carry this price. */
  only?: QuoteSide;
}

/** Any figure of a symbol's quote, in the caller's own format. */
export function QuoteFigure({ symbolId, select, only, ...figure }: QuoteFigureProps) {
  const subscribe = useCallback(
    (listener: () => void) =>
      only ? watchQuoteSide(symbolId, only, listener) : watchQuote(symbolId, listener),
    [symbolId, only],
  );
  const read = () => {
    const tick = lastQuote(symbolId);
    return tick && select(tick);
  };
  return (
    <LiveFigure {...figure} subscribe={subscribe} read={read} readTrend={() => lastQuote(symbolId)?.LTP} />
  );
}

interface LivePriceProps extends SymbolFigureProps {
  /** By default the last price. A bid or ask stays when its side is empty; the last price stands in for one never seen. */
  price?: "Bid" | "Ask" | "LTP" | "Open" | "High" | "Low" | "Previous_Close";
  /** Takes the price at which a position of this side would close now. */
  side?: Side;
}

/** A live price, with as many decimals as it has unless the symbol's are given. */
export function LivePrice({ price = "LTP", side, digit, ...style }: LivePriceProps) {
  const quoteSide = price === "Bid" || price === "Ask" ? price : undefined;
  const select = (tick: QuoteTick) => {
    if (side) return exitPrice(side, tick);
    return quoteSide ? (lastPriceOf(quoteSide, tick) ?? tick.LTP) : tick[price];
  };
  return (
    <QuoteFigure
      {...style}
      only={style.flash === "trend" ? undefined : quoteSide}
      select={select}
      format={(value) => (digit === undefined ? text(value) : formatPrice(value, digit))}
    />
  );
}

interface LiveChangeProps extends SymbolFigureProps {
  percent?: boolean;
  /** A rise carries a "+". */
  plus?: boolean;
}

/** The change of the last price since the close of the day before, in the colour of its direction. */
export function LiveChange({ percent = false, plus = true, digit, ...style }: LiveChangeProps) {
  const format = (value: number) => {
    const rounded = roundTo(value, percent ? 2 : digitsOf(digit));
    return `${plus && rounded > 0 ? "+" : ""}${formatPrice(rounded, percent ? 2 : digit)}${percent ? "%" : ""}`;
  };
  return <QuoteFigure {...style} select={percent ? dayPercent : dayChange} format={format} signed />;
}
