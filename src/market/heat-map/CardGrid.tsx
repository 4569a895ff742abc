import { memo } from "react";
import { VirtualList } from "@/core/table/VirtualList";
import { cx } from "@/core/ui/cx";
import { useWindowSize } from "@/core/ui/useWindowSize";
import type { MapItem, MapSymbol } from "./items";
import { BAND_LOOKS, Percent, Price, useBand, Volume } from "./LiveCells";
import { SymbolTitle } from "./SymbolTitle";

/** How many cards stand side by side from which window width on. */
const COLUMNS = [
  [1280, 6],
  [1024, 5],
  [768, 4],
  [640, 3],
  [0, 2],
] as const;

interface CardGridProps {
  items: readonly MapItem[];
  selected: MapSymbol | undefined;
  onSelect: (symbol: MapSymbol) => void;
}

/** Every symbol as a card. */
export function CardGrid({ items, selected, onSelect }: CardGridProps) {
  const [width] = useWindowSize();
  const [, columns] = COLUMNS.find(([from]) => width >= from) ?? COLUMNS[4];
  const rows = Array.from({ length: Math.ceil(items.length / columns) }, (_, row) =>
    items.slice(row * columns, (row + 1) * columns),
  );
  return (
    <div className="min-h-0 flex-1 overflow-y-auto bg-page p-2">
      <VirtualList items={rows} itemKey={(_, index) => index} height={120}>
        {(row) => (
          <div
            className="grid gap-2 pb-2"
            style={{ gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))` }}
          >
            {row.map(({ symbol }) => (
              <Card
                key={symbol.sid}
                symbol={symbol}
                isSelected={symbol.sid === selected?.sid}
                onSelect={onSelect}
              />
            ))}
          </div>
        )}
      </VirtualList>
    </div>
  );
}

interface CardProps extends Pick<CardGridProps, "onSelect"> {
  symbol: MapSymbol;
  isSelected: boolean;
}

/** Scrolling draws none of them again. */
const Card = memo(({ symbol, isSelected, onSelect }: CardProps) => (
  <button
    type="button"
    aria-pressed={isSelected}
    onClick={() => onSelect(symbol)}
    className={cx(
      // Positioned, a card is painted on its own: a tick or a scroll does not paint all of them again.
      "relative grid min-h-28 grid-cols-[minmax(0,1fr)] content-between rounded-lg border p-1.5 text-left text-xs",
      BAND_LOOKS[useBand(symbol)],
      isSelected && "ring-2 ring-brand ring-offset-1",
    )}
  >
    <SymbolTitle symbol={symbol} />
    <span>
      <span className="text-current/75">LTP</span> <Price symbol={symbol} className="font-semibold" />
    </span>
    <span className="flex flex-wrap items-center justify-between gap-x-1">
      <span className="text-[0.625rem]">
        <span className="text-current/75">Vol</span> <Volume symbol={symbol} />
      </span>
      <Percent
        symbol={symbol}
        className="ml-auto rounded-full bg-black/15 px-1 py-0.5 font-semibold text-[0.6875rem]"
      />
    </span>
  </button>
));
