/*
 * Lists the first 50 items as buttons with live figures, in the order in which they come. A click
 * hands the row's symbol to the owner, and the choice comes back as `selected`, which is matched
 * by `sid` and not by object.
 */
import { useOwnPlace } from "@/core/table/useOwnPlace";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import type { MapItem, MapSymbol } from "./items";
import { Percent, Price, useIsDown, Volume } from "./LiveCells";
import { SymbolTitle } from "./SymbolTitle";

/**
 * Limits the rows but not the heading: 80 items give a count of 80 above 50 rows.
 */
const MOST = 50;

interface TickerPanelProps {
  /**
   * Has to arrive sorted, as the panel cuts the list without ranking it.
   */
  items: readonly MapItem[];
  selected: MapSymbol | undefined;
  onSelect: (symbol: MapSymbol) => void;
}

/** The biggest movers, as a list beside the map. */
export const TickerPanel = ({ items, selected, onSelect }: TickerPanelProps) => (
  <>
    <h3 className="flex h-10 shrink-0 items-center justify-between border-line border-b px-3 font-semibold text-xs uppercase">
      Live Tickers ({items.length})<Badge tone="buy">REALTIME</Badge>
    </h3>
    <ul className="min-h-0 flex-1 overflow-y-auto">
      {items.slice(0, MOST).map(({ symbol }, place) => (
        <Row
          key={symbol.sid}
          symbol={symbol}
          place={place}
          isSelected={symbol.sid === selected?.sid}
          onSelect={onSelect}
        />
      ))}
    </ul>
  </>
);

interface RowProps extends Pick<TickerPanelProps, "onSelect"> {
  symbol: MapSymbol;
  /**
   * The index in the list, from 0. It changes with the ranking while the key stays the `sid`, so
   * React moves the row's element instead of building a new one.
   */
  place: number;
  isSelected: boolean;
}

function Row({ symbol, place, isSelected, onSelect }: RowProps) {
  // Needs a component per row, because a hook cannot be called in a loop over a list of changing
  // length. The arrow and the colour share this flag, so whatever is not down is shown as up.
  const isDown = useIsDown(symbol);
  return (
    <li ref={useOwnPlace<HTMLLIElement>(place)}>
      <button
        type="button"
        aria-pressed={isSelected}
        onClick={() => onSelect(symbol)}
        className={cx(
          "relative flex w-full items-center justify-between gap-2 border-line border-b border-l-3 px-3 py-2 text-left -outline-offset-2",
          isSelected ? "border-l-brand bg-brand/10" : "border-l-transparent hover:bg-hover",
        )}
      >
        <SymbolTitle symbol={symbol}>
          <span className="whitespace-nowrap">
            Vol: <Volume symbol={symbol} />
          </span>
        </SymbolTitle>
        <span className="grid shrink-0 justify-items-end text-xs leading-4">
          <Price symbol={symbol} className="font-semibold" />
          <span className={isDown ? "text-sell" : "text-buy"}>
            {isDown ? "▼" : "▲"} <Percent symbol={symbol} />
          </span>
        </span>
      </button>
    </li>
  );
}
