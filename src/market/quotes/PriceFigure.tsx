import { useEffect, useRef, useState } from "react";
import { lastQuote, type SymbolId } from "@/core/channel/quotes";
import { useSymbolQuote } from "@/core/channel/useSymbolQuote";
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

function useMovingPrice(symbolId: SymbolId, side: "Bid" | "Ask") {
  const [shown, setShown] = useState<{ price?: number; move?: Move }>(() => ({
    price: lastQuote(symbolId)?.[side],
  }));
  const last = useRef(shown.price);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const show = (price: number | undefined, move: Move) =>
    setShown((now) => (now.price === price && now.move === move ? now : { price, move }));
  useSymbolQuote(symbolId, (tick) => {
    const price = tick[side];
    const { move, lasts } = moveOf(last.current, price);
    last.current = price;
    clearTimeout(timer.current);
    show(price, move);
    if (move && !lasts) timer.current = setTimeout(show, FLASH_MS, price, undefined);
  });
  useEffect(() => () => clearTimeout(timer.current), []);
  return shown;
}

/** Enlarges the last digits of a price, which are the ones that move. */
function BigDigits({ price, decimals }: { price: number; decimals: number }) {
  const digits = price.toFixed(decimals);
  const large = decimals || 2;
  if (digits.length <= large) return <span className="text-base">{digits}</span>;
  return (
    <>
      <span className="text-dense opacity-90">{digits.slice(0, -large)}</span>
      <span className="text-xl leading-6">{digits.slice(-large)}</span>
    </>
  );
}

const COLOURS = { up: "text-buy", down: "text-sell" };

interface PriceFigureProps {
  symbolId: SymbolId;
  side: "Bid" | "Ask";
  decimals: number;
  big?: boolean;
}

/** A live bid or ask that shows in its colour which way it went. */
export function PriceFigure({ symbolId, side, decimals, big }: PriceFigureProps) {
  const { price, move } = useMovingPrice(symbolId, side);
  return (
    <span
      data-figures=""
      className={cx("font-semibold", move ? COLOURS[move] : "transition-[color] duration-200")}
    >
      {price === undefined ? (
        "--"
      ) : big ? (
        <BigDigits price={price} decimals={decimals} />
      ) : (
        price.toFixed(decimals)
      )}
    </span>
  );
}
