/*
 * Puts one symbol's live chart on screen together with its legend, one-click panel, context menu
 * and confirm dialog. Drawings, trade book, palette and timeframe are gathered into one memoized
 * scene, which goes to the engine hook along with the event callbacks. The engine answers through
 * those callbacks: a click places an object, a menu request opens the menu, and a moved or closed
 * trade line goes to the trading hook. The React parts lie over the drawing surface and read the
 * engine or the trading state, while a parent steers the chart through the ref.
 */
import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useMemo, useRef, useState } from "react";
import { lastQuote } from "@/core/channel/quotes";
import { deliverFile } from "@/core/documents/deliver";
import { deviceStore } from "@/core/platform/storage";
import { text } from "@/core/read";
import type { Instrument } from "@/core/symbols/instruments";
import { type ChartObject, type DrawingTool, isOnePoint } from "./engine/objects";
import { type ChartPalette, paletteVariables } from "./engine/palette";
import { timeframeOf } from "./engine/timeframes";
import { useDrawings } from "./engine/useDrawings";
import { useEngine } from "./engine/useEngine";
import type { ChartType, Scene } from "./engine/viewport";
import { Legend, LoadingText } from "./Legend";
import { usePriceDigits } from "./live-prices";
import { tickSize } from "./prices";
import type { OrderActionResult } from "./trading/actions";
import {
  type ChartTradeData,
  exitLine,
  markersOf,
  ofSymbol,
  roleOfPrice,
  tradeLinesOf,
} from "./trading/book";
import { ChartConfirmDialog } from "./trading/ChartConfirmDialog";
import { ChartMenu, type MenuOpening } from "./trading/ChartMenu";
import { useChartLots } from "./trading/last-lots";
import { OneClickPanel } from "./trading/OneClickPanel";
import { useChartTrading } from "./trading/useChartTrading";

export interface ChartHandle {
  /**
   * Multiplies the width of a bar: a factor above 1 widens the bars and one below 1 narrows them,
   * within the limits the engine sets.
   */
  zoom: (factor: number) => void;
  /** Saves the chart as a PNG picture. */
  screenshot: () => Promise<void>;
  deleteObject: (id: number | "all") => void;
  scrollToNow: () => void;
}

export interface CandleChartProps {
  ref?: Ref<ChartHandle>;
  /** Keep the palette, and the lists of `d`, stable: new ones repaint the chart. */
  c: ChartPalette;
  d: ChartTradeData;
  /** Nothing can be traded while its type is not known. */
  symbol: Instrument;
  /** A timeframe's key. */
  tf: string;
  type: ChartType;
  /** Indicator ids, in drawing order. */
  inds: readonly string[];
  crosshair?: boolean;
  tool?: DrawingTool;
  /** The tool has placed an object. */
  onToolDone?: () => void;
  showObjects?: boolean;
  /** No objects may be placed. */
  locked?: boolean;
  /** Dashed lines between the days of an intraday timeframe. */
  separators?: boolean;
  /**
   * Goes to the trading hook alone; whether objects may be placed is decided by `locked`.
   */
  readOnly?: boolean;
  /** Shows the outcome of a trade or of saving a picture. */
  notify: (outcome: OrderActionResult) => void;
  /**
   * Called once after mounting and again for each new list, even while `showObjects` is off,
   * because hiding only empties the list given to the scene.
   */
  onObjects?: (objects: readonly ChartObject[]) => void;
  /** Where the one-click switch is stored, and its state while nothing is. */
  oneClickKey?: string;
  oneClickDefault?: boolean;
  /** Names the visit to the screen: the lots typed during it outlast a reload. */
  visit?: string;
  /** The legend shows a bar's prices only under the pointer. */
  compact?: boolean;
}

const LOCKED = "Objects are locked";

/**
 * A one-point tool gets its hint whatever the second argument is, since it never waits for another
 * click.
 */
function toolHint(tool: DrawingTool, hasFirstAnchor: boolean): string {
  if (isOnePoint(tool)) return "Click on the chart to place it";
  return hasFirstAnchor ? "Click the second point" : "Click the first point";
}

/**
 * Keeps the switch in the device store as "1" or "0". Null means nobody has toggled it, so the
 * default applies; from the first toggle on, the stored value wins. With a default of true and
 * nothing stored, the first toggle writes "0". The store is read on the first render only, so
 * another key takes effect after a remount.
 */
function useOneClick(key: string, byDefault: boolean): [isOn: boolean, toggle: () => void] {
  const [stored, setStored] = useState(() => deviceStore.get(key));
  const isOn = stored === null ? byDefault : stored === "1";
  const toggle = () => {
    const next = isOn ? "0" : "1";
    deviceStore.set(key, next);
    // `isOn` is derived from this state and not from the store, so without this line the switch
    // would look unchanged.
    setStored(next);
  };
  return [isOn, toggle];
}

/** The live chart of one symbol. It fills its parent, and starts afresh for another symbol, but for the lots. */
export default function CandleChart(props: CandleChartProps) {
  const [lots, setLots] = useChartLots(props.visit);
  // The key does the fresh start: another id unmounts the old SymbolChart with its open menu and
  // other state. The lots outlive that because their state is held above the key.
  return <SymbolChart key={text(props.symbol.symbolId)} {...props} lots={lots} onLots={setLots} />;
}

interface SymbolChartProps extends CandleChartProps {
  lots: string;
  onLots: (lots: string) => void;
}

function SymbolChart({
  ref,
  c: palette,
  d: data,
  symbol,
  tf,
  type,
  inds,
  crosshair = false,
  tool,
  onToolDone,
  showObjects = false,
  locked = false,
  separators = false,
  readOnly = false,
  notify,
  onObjects,
  oneClickKey = "metaOneClick",
  oneClickDefault = true,
  compact = false,
  lots,
  onLots,
}: SymbolChartProps) {
  const root = useRef<HTMLDivElement>(null);
  // The engine draws in this box, and React renders no children into it. Menu and panel are its
  // siblings, so pressing them does not reach the handler here that closes the menu.
  const surface = useRef<HTMLDivElement>(null);
  const symbolId = text(symbol.symbolId);
  const { name } = symbol;
  const { label, seconds } = timeframeOf(tf);
  const title = `${name}, ${label}`;
  const digits = usePriceDigits(symbol);
  const tick = tickSize(symbol, digits);

  const [menu, setMenu] = useState<MenuOpening>();
  const [isOneClick, toggleOneClick] = useOneClick(oneClickKey, oneClickDefault);
  const { objects, firstAnchor, ...drawings } = useDrawings(symbolId, tool);
  const trading = useChartTrading({ symbol, data, digits, readOnly, notify, lots });
  const { book } = trading;
  // Memoized because the scene below depends on it: a new array on each render would make a new
  // scene each time.
  const markers = useMemo(() => markersOf(ofSymbol(data.history, symbolId)), [data.history, symbolId]);

  // The engine repaints the plot for each scene it is given, so this object must keep its identity
  // until a dependency changes. `book` belongs in the list because both functions below close over
  // it; without it they would go on drawing old trades.
  const scene = useMemo(
    (): Scene => ({
      palette,
      type,
      seconds,
      digits,
      tick,
      crosshair,
      separators,
      tool,
      firstAnchor,
      markers,
      objects: showObjects ? objects : [],
      // A function of the quote, so that lines can follow the price without a new scene for every
      // tick.
      tradeLines: (quote) => tradeLinesOf(book, quote, palette),
      dropPreview(price, quote) {
        // The price decides which exit the dropped line would become. Without a role no line is
        // built; with one, the preview covers the whole quantity of the book.
        const role = roleOfPrice(book, price, quote);
        return role && exitLine(book, role, { id: "", price, qty: book.qty }, palette);
      },
    }),
    [
      palette,
      type,
      seconds,
      digits,
      tick,
      crosshair,
      separators,
      tool,
      firstAnchor,
      markers,
      showObjects,
      objects,
      book,
    ],
  );
  const engine = useEngine(surface, {
    symbolId,
    timeframeKey: tf,
    indicatorIds: inds,
    scene,
    events: {
      onPlace(anchor) {
        // Under a lock the click ends here, so nothing is placed and `onToolDone` is not called.
        // Otherwise `onToolDone` waits until `place` reports success.
        if (locked) notify({ ok: false, message: LOCKED });
        else if (drawings.place(anchor)) onToolDone?.();
      },
      // The quote is taken once, as the menu opens, so it belongs to the same moment as the
      // clicked price. Before the first quote an empty object stands in.
      onMenu: ({ x, y }, price) => setMenu({ x, y, price, quote: lastQuote(symbolId) ?? {} }),
      onCloseLine: trading.closeLine,
      onDropLine: trading.dropLine,
    },
  });

  // Reads the newest `onObjects` without being a dependency of the effect, so a parent that passes
  // a new function on each render does not get the same list again.
  const reportObjects = useEffectEvent((list: readonly ChartObject[]) => onObjects?.(list));
  useEffect(() => {
    reportObjects(objects);
  }, [objects]);

  // Has no dependency list, so the handle is rebuilt after each render and its methods use the
  // current name, label and `notify`.
  useImperativeHandle(ref, () => ({
    zoom: (factor) => engine.zoom(factor),
    scrollToNow: () => engine.scrollToNow(),
    deleteObject: drawings.remove,
    async screenshot() {
      // Covers both making the picture and delivering it: a failure of either becomes a message,
      // and the caller gets no rejection from them.
      try {
        await deliverFile(await engine.picture(), `${name}_${label}.png`, { title });
      } catch {
        notify({ ok: false, message: "Could not save the picture" });
      }
    },
  }));

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only suppresses the browser's own menu
    <div
      ref={root}
      style={paletteVariables(palette)}
      onContextMenu={(event) => event.preventDefault()}
      className="relative size-full select-none overflow-hidden bg-(--chart-panel) text-(--chart-text)"
    >
      <div
        ref={surface}
        role="img"
        aria-label={`Price chart of ${title}`}
        onPointerDown={() => setMenu(undefined)}
        className="absolute inset-0 touch-none"
      />
      <div className="pointer-events-none absolute top-1.5 right-20 left-2">
        <Legend
          engine={engine}
          title={title}
          description={symbol.description}
          digits={digits}
          compact={compact}
        />
        {isOneClick && (
          <OneClickPanel
            trading={trading}
            onLots={onLots}
            symbolId={symbolId}
            type={symbol.type}
            digits={digits}
          />
        )}
      </div>
      <LoadingText engine={engine} title={title} />
      {tool && (
        <p
          role="status"
          className="pointer-events-none absolute top-7 left-1/2 -translate-x-1/2 whitespace-nowrap rounded-full bg-(--chart-brand) px-3 py-1 font-medium text-(--chart-on-brand) text-2xs shadow"
        >
          {locked ? LOCKED : toolHint(tool, firstAnchor !== undefined)} · Esc to cancel
        </p>
      )}
      {menu && (
        <ChartMenu
          trading={trading}
          palette={palette}
          symbolId={symbolId}
          digits={digits}
          isOneClick={isOneClick}
          opening={menu}
          onToggleOneClick={toggleOneClick}
          onAutoScale={() => engine.autoScale()}
          onScrollToNow={() => engine.scrollToNow()}
          onClose={() => setMenu(undefined)}
        />
      )}
      {trading.confirm && (
        <ChartConfirmDialog confirm={trading.confirm} container={root} onAnswer={trading.answer} />
      )}
    </div>
  );
}
