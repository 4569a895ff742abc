import { useLayoutEffect, useRef } from "react";
import { lastQuote, type QuoteSide, type SymbolId, watchQuoteSide } from "@/core/channel/quotes";
import { moveMarker } from "@/core/live/move-marker";
import { cx } from "@/core/ui/cx";

type Move = "up" | "down" | undefined;

/** A move of this size keeps its colour until the next quote; a smaller one for a second. */
const LASTING = 0.15;
const FLASH_MS = 1000;

export function moveOf(before: number | undefined, now: number | undefined): { move: Move; lasts: boolean } {
  const step = before && now ? now - before : 0;
  // A small tolerance for floating-point error.
  return { move: step > 0 ? "up" : step < 0 ? "down" : undefined, lasts: Math.abs(step) > LASTING - 1e-9 };
}

/** The start of a price and its last digits, which are the ones that move. */
function splitPrice(price: number | undefined, decimals: number): [start: string, end: string] {
  if (price === undefined) return ["--", ""];
  const digits = price.toFixed(decimals);
  const length = decimals || 2;
  return [digits.slice(0, -length), digits.slice(-length)];
}

interface PriceFigureProps {
  symbolId: SymbolId | undefined;
  side: QuoteSide;
  decimals: number;
  /** Enlarges the last digits. */
  big?: boolean;
}

/** A live bid or ask, coloured by its last move. It updates its text nodes directly, so a tick causes no React render. */
export function PriceFigure({ symbolId, side, decimals, big }: PriceFigureProps) {
  const element = useRef<HTMLSpanElement>(null);
  useLayoutEffect(() => {
    const figure = element.current as HTMLSpanElement;
    const nodes = [...figure.children].map(
      (part) => (part.firstChild ?? part.appendChild(new Text())) as Text,
    );
    let last: number | undefined;
    const mark = moveMarker(figure);
    const show = (price: number | undefined) => {
      const { move, lasts } = moveOf(last, price);
      last = price;
      splitPrice(price, decimals).forEach((part, index) => {
        const node = nodes[index] as Text;
        if (node.data !== part) node.data = part;
      });
      mark.show(move, move && !lasts ? FLASH_MS : undefined);
    };
    show(lastQuote(symbolId)?.[side]);
    const stop = watchQuoteSide(symbolId, side, (tick) => show(tick[side]));
    return () => {
      stop();
      mark.stop();
    };
  }, [symbolId, side, decimals]);
  return (
    <span
      ref={element}
      data-figures=""
      className={cx(
        "font-semibold data-[moved=down]:text-sell data-[moved=up]:text-buy",
        big && "block leading-6",
      )}
    >
      <span className={big ? "text-dense max-[359px]:text-xs" : undefined} />
      <span className={big ? "text-xl leading-6 max-[359px]:text-lg" : undefined} />
    </span>
  );
}
