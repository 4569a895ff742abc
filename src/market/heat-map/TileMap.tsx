/*
 * Draws up to 60 items as tiles that fill a measured area. The items and the area's size go
 * through `squarify`, which gives each item a rectangle in pixels, and the tiles are then drawn
 * inside a `ZoomArea`. How much a tile shows depends on its size before zooming, so a zoom
 * enlarges the content without adding details. The selection and the viewport belong to the owner.
 */
import { useMemo } from "react";
import { termText } from "@/core/symbols/names";
import { nameParts, SymbolName } from "@/core/symbols/SymbolName";
import { useOwnPlace } from "@/core/table/useOwnPlace";
import { cx } from "@/core/ui/cx";
import { signedPercent } from "../figures";
import { type MapItem, type MapSymbol, segmentLabel } from "./items";
import { BAND_CLASSES, Percent, Price, useBand } from "./LiveCells";
import { SymbolBadge } from "./SymbolBadge";
import { type Placed, squarify } from "./squarify";
import { useMeasuredBox } from "./useMeasuredBox";
import { type Viewport, ZoomArea } from "./ZoomArea";

/** More would be too small to read. */
const MOST = 60;

interface TileMapProps {
  items: readonly MapItem[];
  selected: MapSymbol | undefined;
  onSelect: (symbol: MapSymbol) => void;
  viewport: Viewport;
}

/** The biggest movers, as tiles that fill the area. */
export function TileMap({ items, selected, onSelect, viewport }: TileMapProps) {
  // The ref goes to the outer element of `ZoomArea`, which is not scaled itself, so a zoom does
  // not cause a new layout. While the width or height is 0 there are no tiles.
  const { area, width, height } = useMeasuredBox();
  // The cut has to come before the sort by id; otherwise the first 60 ids would be kept instead of
  // the first 60 items.
  const tiles = useMemo(
    // A stable DOM order lets a tile keep the focus and animate when it changes places.
    () =>
      squarify(items.slice(0, MOST), width, height).sort((one, other) =>
        String(one.item.symbol.sid) < String(other.item.symbol.sid) ? -1 : 1,
      ),
    [items, width, height],
  );
  return (
    <ZoomArea ref={area} viewport={viewport}>
      {tiles.map((tile) => (
        <Tile
          key={tile.item.symbol.sid}
          {...tile}
          isSelected={tile.item.symbol.sid === selected?.sid}
          onSelect={onSelect}
        />
      ))}
    </ZoomArea>
  );
}

interface TileProps extends Placed<MapItem>, Pick<TileMapProps, "onSelect"> {
  isSelected: boolean;
}

/** The widths of a wide capital and of a digit, in em. */
const LETTER_WIDTH = 0.78;
const DIGIT_WIDTH = 0.66;
/**
 * Pixels of the width that text cannot use: 2 for the gap between tiles, 2 for the borders and 4
 * for the padding. A strike of 5 digits in a tile 60 wide gets (60 - 8) / (5 * 0.66), about
 * 15.8px, unless 1em is less.
 */
const TILE_EDGES = 8;

/** The font size at which a text of this many em fits the tile. */
const fittedSize = (length: number, tileWidth: number): string =>
  `min(${(tileWidth - TILE_EDGES) / length}px, 1em)`;

/** Shrinks a name until its longest word fits the tile, so that it is not broken in the middle. */
const nameSize = (name: string, tileWidth: number): string =>
  `max(0.7em, ${fittedSize(Math.max(1, ...name.split(" ").map((word) => word.length)) * LETTER_WIDTH, tileWidth)})`;

/**
 * `percent` serves to size the figure here; the figure itself is drawn by `Percent`.
 */
function Tile({ item: { symbol, percent }, x, y, w, h, isSelected, onSelect }: TileProps) {
  // Roomy implies large, and large implies medium. A tile of 110 by 85 is large but not roomy: it
  // shows the segment and the price, but keeps the small badge.
  const isLarge = w >= 100 && h >= 80;
  const isMedium = w >= 60 && h >= 50;
  const isRoomy = w >= 120 && h >= 92;
  // With a strike, the start stays on one line and the strike follows it; without one, the name
  // may wrap to two lines.
  const [start, strike] = nameParts(symbol.name);
  // A medium tile also holds a badge, so it needs more height before the name can have lines of
  // its own.
  const hasNameLines = h >= (isMedium ? 61 : 36);
  return (
    <button
      ref={useOwnPlace<HTMLButtonElement>(`${x} ${y}`)}
      type="button"
      title={symbol.name}
      aria-pressed={isSelected}
      onClick={() => onSelect(symbol)}
      style={{ left: x, top: y, width: w - 2, height: h - 2 }}
      className={cx(
        "absolute grid cursor-[inherit] grid-cols-[minmax(0,1fr)] content-center justify-items-center overflow-hidden rounded-md border px-0.5 text-center leading-[1.1] transition-all duration-150 *:max-w-full hover:brightness-105",
        BAND_CLASSES[useBand(symbol)],
        isSelected && "z-10 scale-97 ring-2 ring-brand ring-offset-1",
        isLarge ? "gap-px text-xs" : isMedium && h >= 68 ? "text-2xs" : "text-4xs",
      )}
    >
      <span
        className={cx(
          "flex items-center gap-1 p-px font-bold",
          !isLarge && "flex-col gap-px",
          isRoomy && "text-sm",
        )}
      >
        {isMedium && <SymbolBadge name={symbol.name} size={isRoomy ? "md" : "sm"} />}
        <span style={{ fontSize: fittedSize(signedPercent(percent).length * DIGIT_WIDTH, w) }}>
          <Percent symbol={symbol} />
        </span>
      </span>
      {hasNameLines ? (
        <span className={cx("font-semibold", isLarge && !isRoomy && "text-2xs")}>
          <span
            className={strike ? "block truncate" : "line-clamp-2 text-balance wrap-anywhere"}
            style={{ fontSize: nameSize(start, w) }}
          >
            {start}
          </span>
          {strike && <span style={{ fontSize: fittedSize(strike.length * DIGIT_WIDTH, w) }}>{strike}</span>}
        </span>
      ) : (
        <SymbolName name={symbol.name} className="font-semibold" />
      )}
      {isLarge && (
        <>
          <span className="flex gap-1 whitespace-nowrap text-3xs">
            <span className="truncate">{segmentLabel(symbol.instrument.type)}</span>
            {termText(symbol.instrument)}
          </span>
          <Price symbol={symbol} className="font-medium" />
        </>
      )}
    </button>
  );
}
