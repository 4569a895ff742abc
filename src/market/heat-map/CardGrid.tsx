/*
 * Lays the symbols out as rows of cards in a virtual list. The window's width and the measured
 * room together give the number of columns, and the items are cut into rows of that length. Each
 * card subscribes to its own symbol for its background and figures, so ticks reach the cards
 * without passing through the grid.
 */
import { memo } from "react";
import { termText } from "@/core/symbols/names";
import { useOwnPlace } from "@/core/table/useOwnPlace";
import { VirtualList } from "@/core/table/VirtualList";
import { useWindowSize } from "@/core/ui/breakpoints";
import { cx } from "@/core/ui/cx";
import { type MapItem, type MapSymbol, segmentLabel } from "./items";
import { BAND_CLASSES, Percent, Price, useBand, Volume } from "./LiveCells";
import { SymbolBadge } from "./SymbolBadge";
import { useMeasuredBox } from "./useMeasuredBox";

/** The number of columns from each window width on. */
const COLUMNS = [
  [1280, 6],
  [1024, 5],
  [768, 4],
  [640, 3],
] as const;

/** Beside an open drawer there are fewer columns, so that names do not break. */
const NARROWEST_COLUMN = 136;

interface CardGridProps {
  items: readonly MapItem[];
  selected: MapSymbol | undefined;
  /**
   * Called with the card's symbol on each click, also when that card is selected already.
   */
  onSelect: (symbol: MapSymbol) => void;
}

/** Every symbol as a card. */
export function CardGrid({ items, selected, onSelect }: CardGridProps) {
  const [width] = useWindowSize();
  const { area, width: room } = useMeasuredBox();
  // The first entry that the window reaches wins, which is why the widths are listed from large to
  // small; below 640 there are two columns. The measured room then sets the limit: a 1300 pixel
  // window asks for six, but 420 pixels of room hold only three columns of 136.
  const columns = Math.min(
    COLUMNS.find(([from]) => width >= from)?.[1] ?? 2,
    Math.floor(room / NARROWEST_COLUMN),
  );
  // The last row may be shorter: 14 items in 4 columns make 4 rows, the last with 2 cards. It
  // still uses the full column template, so its cards do not stretch.
  const rows = Array.from({ length: Math.ceil(items.length / columns) }, (_, row) =>
    items.slice(row * columns, (row + 1) * columns),
  );
  // Rows are keyed by their index and cards by their symbol. A new ranking therefore keeps the
  // rows and moves cards within them.
  return (
    <div ref={area} className="min-h-0 flex-1 overflow-y-auto bg-page p-2">
      <VirtualList items={rows} itemKey={(_, index) => index} height={124}>
        {(row) => (
          <div
            className="grid gap-2 pb-2"
            style={{ gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))` }}
          >
            {row.map(({ symbol }, place) => (
              <Card
                key={symbol.sid}
                symbol={symbol}
                place={place}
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
  /** In its row. */
  place: number;
  /**
   * Passed as a flag and not as the selected symbol, so that it changes only for the card that
   * gains the selection and the one that loses it.
   */
  isSelected: boolean;
}

/** Memoised, so that scrolling re-renders no card. */
const Card = memo(({ symbol, place, isSelected, onSelect }: CardProps) => (
  <button
    ref={useOwnPlace<HTMLButtonElement>(place)}
    type="button"
    aria-pressed={isSelected}
    onClick={() => onSelect(symbol)}
    className={cx(
      // `relative` gives each card its own paint layer, so a tick or scroll does not repaint them all.
      "relative grid min-h-29 grid-cols-[minmax(0,1fr)] content-between rounded-lg border px-1.5 py-1 text-left text-xs leading-4",
      BAND_CLASSES[useBand(symbol)],
      isSelected && "ring-2 ring-brand ring-offset-1",
    )}
  >
    <span className="flex items-center justify-between">
      <SymbolBadge name={symbol.name} size="sm" />
      <Percent symbol={symbol} className="rounded-full bg-black/15 px-1.5 font-semibold text-2xs" />
    </span>
    <span>
      <span title={symbol.name} className="line-clamp-2 text-balance font-semibold wrap-anywhere">
        {symbol.name}
      </span>
      <span className="block truncate text-3xs leading-3">
        {segmentLabel(symbol.instrument.type)} {termText(symbol.instrument)}
      </span>
    </span>
    <span>
      LTP <Price symbol={symbol} className="font-semibold" />
      <span className="block text-3xs leading-3">
        Vol <Volume symbol={symbol} />
      </span>
    </span>
  </button>
));
