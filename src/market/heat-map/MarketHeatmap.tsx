/*
 * The heat-map screen: a search box, a line of gainers and losers, and the symbols as a map or a
 * grid. The search narrows the symbols, the result is ranked, and the ranked items go to the
 * chosen view and, on wide screens, to the ticker panel beside it. Selection, mode and fullscreen
 * are kept here, so the parts agree and lose nothing when one view replaces another.
 */
import { LayoutGrid, List, Map as MapIcon, Maximize, Minimize, SearchX } from "lucide-react";
import { useMemo, useRef, useState } from "react";
import { BAND, LayerContext, layerStyle, useLayer } from "@/core/overlay/layers";
import type { Instrument } from "@/core/symbols/instruments";
import { isNamed } from "@/core/symbols/useSymbolSearch";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { EmptyState } from "@/core/ui/states/EmptyState";
import type { Side } from "@/core/valuation/positions";
import { CardGrid } from "./CardGrid";
import { type MapSymbol, mapSymbols } from "./items";
import { Selection } from "./Selection";
import { TickerPanel } from "./TickerPanel";
import { TileMap } from "./TileMap";
import { useBreadth, useRanking } from "./useRanking";
import { useViewport } from "./ZoomArea";

/**
 * Each mode carries the component that draws it, so a further mode needs only an entry here whose
 * view accepts the same props.
 */
const MODES = [
  { word: "Map", title: "Visual Squarified Heatmap", Icon: MapIcon, View: TileMap },
  { word: "Grid", title: "Responsive Heat Grid", Icon: LayoutGrid, View: CardGrid },
] as const;
type Mode = (typeof MODES)[number];

interface MarketHeatmapProps {
  symbols: readonly Instrument[];
  /** A tile, card or row was chosen. */
  onSelect: (symbol: Instrument) => void;
  /** Missing when the viewer may not trade. */
  onTrade?: (symbol: Instrument, side: Side) => void;
  /**
   * Leaves the heat map for the list; closing the selection or fullscreen does not call it.
   */
  onClose: () => void;
}

/** Symbols at a glance: the larger a tile, the more its symbol is traded; the stronger its colour, the more it moved. */
export function MarketHeatmap({ symbols, onSelect, onTrade, onClose }: MarketHeatmapProps) {
  const [search, setSearch] = useState("");
  // Spaces around the search text are ignored. The result also feeds the line of gainers and
  // losers, which therefore counts only the symbols that match.
  const found = useMemo(
    () => mapSymbols(symbols.filter((symbol) => isNamed(symbol, search.trim()))),
    [symbols, search],
  );
  // The time of the last pointer movement, shared with the ranking. Minus infinity means none yet,
  // so any span measured from it is infinitely long. It is a ref because a state would render the
  // whole screen on each movement.
  const lastMove = useRef(Number.NEGATIVE_INFINITY);
  const items = useRanking(found, lastMove);
  const [mode, setMode] = useState<Mode>(MODES[0]);
  const [isFull, setFull] = useState(false);
  // Active only in fullscreen; when the layer is closed, the map goes back to its place in the
  // page.
  const layer = useLayer(isFull, () => setFull(false), { priority: BAND.sheet });
  // Holds the symbol itself and not its place in the ranking, so the selection outlasts a new
  // order or a search that no longer matches it.
  const [selected, setSelected] = useState<MapSymbol>();
  // Kept above the views, so that it outlasts a switch to the grid and back.
  const viewport = useViewport();
  const isNarrow = useIsNarrow();
  // Shared by the main view and the ticker panel, so a choice made in one is marked in the other.
  const view = {
    items,
    selected,
    // Marks the symbol here first, then passes the plain instrument to the page, which knows
    // nothing of map symbols.
    onSelect: (symbol: MapSymbol) => {
      setSelected(symbol);
      onSelect(symbol.instrument);
    },
  };
  // Built once and placed in one of two spots: under the view on narrow screens, below the ticker
  // panel on wide ones. When the viewer may not trade, it receives no trade handler at all, rather
  // than one that does nothing.
  const selection = selected && (
    <Selection
      symbol={selected}
      onTrade={onTrade && ((side) => onTrade(selected.instrument, side))}
      onClose={() => setSelected(undefined)}
      isBeside={!isNarrow}
    />
  );
  // Outside fullscreen the context is cleared and the section stays in the normal flow, without
  // the layer's style.
  return (
    <LayerContext value={isFull ? layer : undefined}>
      <section
        aria-label="Market Heatmap"
        onPointerMove={() => {
          // Taken from the page's monotonic clock, which a change of the system time does not
          // disturb.
          lastMove.current = performance.now();
        }}
        className={cx("flex min-h-0 flex-1 flex-col bg-page text-ink", isFull && "fixed inset-0")}
        style={isFull ? layerStyle(layer) : undefined}
      >
        <header className="flex min-h-13 shrink-0 flex-wrap items-center gap-2 border-line border-b bg-surface px-3 py-1.5">
          <div className={cx("mr-auto leading-4", isFull && "standstill:translate-y-2")}>
            <h2 className="font-bold text-dense uppercase tracking-wide">Market Heatmap</h2>
            <p className="text-muted text-xs">{items.length} Live Quotes</p>
          </div>
          <SearchBox
            value={search}
            onChange={setSearch}
            label="Search the map"
            placeholder="Search..."
            className="w-44!"
          />
          <ModeSwitch mode={mode} onMode={setMode} />
          <Button
            title={isFull ? "Exit Fullscreen" : "Fullscreen"}
            aria-label={isFull ? "Exit Fullscreen" : "Fullscreen"}
            icon={isFull ? <Minimize className="size-4" /> : <Maximize className="size-4" />}
            className="px-2.5!"
            onClick={() => setFull(!isFull)}
          />
          <Button icon={<List className="size-4" />} onClick={onClose} className="uppercase">
            <span>
              List<span className="max-sm:hidden"> View</span>
            </span>
          </Button>
        </header>
        <BreadthLine symbols={found} />
        {/* The left edge stays clear of the drawer's handle. */}
        <div className={cx("flex min-h-0 flex-1", !isFull && "lg:pl-4")}>
          <div className="flex min-w-0 flex-1 flex-col">
            {items.length ? (
              <mode.View {...view} viewport={viewport} />
            ) : (
              <EmptyState icon={<SearchX />} title="NO SYMBOLS FOUND" />
            )}
            {isNarrow && selection}
          </div>
          {!isNarrow && (
            <aside className="flex w-72 shrink-0 flex-col border-line border-l bg-surface xl:w-80">
              <TickerPanel {...view} />
              {selection}
            </aside>
          )}
        </div>
      </section>
    </LayerContext>
  );
}

/**
 * The pressed button is found by identity, which works because the mode in state is one of the
 * entries of MODES.
 */
function ModeSwitch({ mode, onMode }: { mode: Mode; onMode: (mode: Mode) => void }) {
  return (
    <div className="flex gap-0.5 rounded-lg bg-well p-0.5">
      {MODES.map((one) => (
        <button
          key={one.word}
          type="button"
          title={one.title}
          aria-label={one.word}
          aria-pressed={one === mode}
          onClick={() => onMode(one)}
          className="flex h-9 items-center gap-1.5 rounded-md px-3 font-medium text-muted text-xs uppercase aria-pressed:bg-surface aria-pressed:text-ink aria-pressed:shadow-sm lg:h-8 dark:aria-pressed:bg-line"
        >
          <one.Icon className="size-4" />
          <span className="max-sm:hidden">{one.word}</span>
        </button>
      ))}
    </div>
  );
}

/**
 * The two bars take their shares of the full width, and whatever they leave shows the track: 60%
 * gainers and 30% losers leave a tenth of it empty.
 */
function BreadthLine({ symbols }: { symbols: readonly MapSymbol[] }) {
  const { gainers, losers, gainerPct, loserPct } = useBreadth(symbols);
  return (
    <div className="flex shrink-0 items-center gap-3 border-line border-b bg-surface px-3 py-1.5 font-semibold text-xs">
      <span className="text-buy">
        ▲ {gainers} ({gainerPct}%)
      </span>
      <span className="text-muted">|</span>
      <span className="text-sell">
        ▼ {losers} ({loserPct}%)
      </span>
      <span aria-hidden="true" className="flex h-1.5 flex-1 overflow-hidden rounded-full bg-well">
        <span className="bg-buy transition-[width] duration-500" style={{ width: `${gainerPct}%` }} />
        <span className="bg-sell transition-[width] duration-500" style={{ width: `${loserPct}%` }} />
      </span>
    </div>
  );
}
