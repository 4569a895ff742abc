/*
 * Renders one symbol with its live price and, if trading is allowed, a buy and a sell button.
 * Beside the map it drops the percent, the close button and the line with high, low and expiry, so
 * that the title, the price and the actions remain. It keeps no state of its own: the chosen side
 * and the wish to close go up through the callbacks.
 */
import { X } from "lucide-react";
import { termText } from "@/core/symbols/names";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import type { Side } from "@/core/valuation/positions";
import type { MapSymbol } from "./items";
import { Percent, Price, useIsDown } from "./LiveCells";
import { SymbolTitle } from "./SymbolTitle";

interface SelectionProps {
  symbol: MapSymbol;
  /** Missing when the viewer may not trade. */
  onTrade?: (side: Side) => void;
  /**
   * Reached through the close button alone, so it is not called while `isBeside` is set.
   */
  onClose: () => void;
  /** Shown beside the map, where the ticker list has the other details. */
  isBeside: boolean;
}

/** The selected symbol with its actions. */
export function Selection({ symbol, onTrade, onClose, isBeside }: SelectionProps) {
  // A hook has to run on each render, so it stands outside the condition that uses its result.
  const isDown = useIsDown(symbol);
  // If this is empty, the separator before the expiry is left out too.
  const expiry = termText(symbol.instrument);
  return (
    <section
      aria-label="Selected symbol"
      className="grid shrink-0 gap-2.5 border-line border-t bg-surface p-3 text-sm"
    >
      <div className="flex items-center justify-between gap-3">
        <SymbolTitle symbol={symbol} />
        <span className="ml-auto grid justify-items-end leading-5">
          <Price symbol={symbol} className="font-bold" />
          {!isBeside && (
            <Percent symbol={symbol} className={isDown ? "text-sell text-xs" : "text-buy text-xs"} />
          )}
        </span>
        {!isBeside && (
          <IconButton label="Close" onClick={onClose}>
            <X />
          </IconButton>
        )}
      </div>
      {!isBeside && (
        <p className="text-muted text-xs">
          H: <Price symbol={symbol} field="High" /> | L: <Price symbol={symbol} field="Low" />{" "}
          {expiry && `| Exp: ${expiry}`}
        </p>
      )}
      {onTrade && (
        <div className="grid grid-cols-2 gap-2">
          <Button variant="buy" onClick={() => onTrade("buy")}>
            BUY
          </Button>
          <Button variant="sell" onClick={() => onTrade("sell")}>
            SELL
          </Button>
        </div>
      )}
    </section>
  );
}
