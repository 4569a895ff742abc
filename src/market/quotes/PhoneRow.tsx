/*
 * Draws one symbol as a row that can be tapped and swiped. `Row` takes its frame from the brand
 * style and its body from `adv`: two lines with large prices, or one line in a grid shared with
 * the captions. Both bodies take the same props and leave out the bid and ask while the list is
 * edited. `Row` reads no quotes itself: it hands the symbol down, and the price, change and profit
 * parts look up their figures by its id.
 */
import { Repeat, Trash2 } from "lucide-react";
import { type CSSProperties, memo, type ReactNode } from "react";
import { useQuote } from "@/core/channel/useSymbolQuote";
import { digitsOf } from "@/core/format/numbers";
import { LiveChange, LivePrice } from "@/core/live/LivePrice";
import { text } from "@/core/read";
import { useSession } from "@/core/session/session";
import type { Instrument } from "@/core/symbols/instruments";
import { termText } from "@/core/symbols/names";
import { nameParts, SymbolName } from "@/core/symbols/SymbolName";
import { DragHandle } from "@/core/table/reorder";
import { type BrandStyle, useBrandStyle } from "@/core/ui/brand-style";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { computeLivePnl, toValuedPosition } from "@/core/valuation/positions";
import { standingOf } from "../figures";
import { trade, tradesByTap } from "../trade";
import { PriceFigure } from "./PriceFigure";
import { QuoteTime } from "./quote-columns";
import { SwipeRow } from "./SwipeRow";

/** The grid of the captions and figures in the one-line style. */
export const SIMPLE_COLUMNS =
  "grid grid-cols-[minmax(0,1fr)_85px_85px_70px] items-center max-[380px]:grid-cols-[minmax(0,1fr)_4.25rem_4.25rem_3.25rem]";

/**
 * Layout classes are fixed strings, while the colours come from the brand at run time and so go
 * into inline styles. The `Record` type makes a new `rows` style a type error until it has a frame
 * here.
 */
const FRAMES: Record<BrandStyle["rows"], (style: BrandStyle) => { className: string; style: CSSProperties }> =
  {
    cards: ({ card }) => ({ className: "mx-3 mb-2 rounded-2xl", style: { background: card } }),
    // The border takes one pixel on each side; the caption row in the list makes up for it with 13
    // pixels of padding instead of 12.
    cardsBorder: ({ card, line }) => ({
      className: "mx-3 mb-2 rounded-[10px] border",
      style: { background: card, borderColor: line },
    }),
    // Has no side margin or rounding of its own, because the list's frame supplies both around the
    // whole block.
    group: ({ card, line }) => ({ className: "border-b", style: { background: card, borderColor: line } }),
    lines: ({ page, line }) => ({
      className: "mx-3 border-b",
      style: { background: page, borderColor: line },
    }),
  };

/** A bar at the row's edge: green when the account holds the symbol at a profit, red at a loss. */
function StandingPnlBar({ symbol }: { symbol: Instrument }) {
  const standing = standingOf(symbol);
  // Called even without a position, since hooks must run in the same order on each render; the
  // early return has to stay below it. A profit that cannot be computed counts as 0, and 0 < 0 is
  // false, so the bar is green until a loss is known.
  const isLoss = useQuote(
    standing?.symbol_id,
    (tick) => standing !== undefined && (computeLivePnl(toValuedPosition(standing), tick) ?? 0) < 0,
  );
  if (!standing) return null;
  return (
    <span
      title={isLoss ? "Open position at a loss" : "Open position in profit"}
      className={cx(
        "absolute inset-y-1.5 left-0 w-1 rounded-r transition-colors duration-200",
        isLoss ? "bg-[#ef4444]" : "bg-[#22c55e]",
      )}
    />
  );
}

function Advanced({ symbol, hasPrices }: { symbol: Instrument; hasPrices: boolean }) {
  const { symbolId } = symbol;
  const decimals = digitsOf(symbol.digits);
  // The name comes in two parts so that a `wbr` can offer a line break between them, while the
  // second part itself is never split.
  const [start, strike] = nameParts(symbol.name);
  // `end` is the small line under the price: the day's low under the bid, the high under the ask.
  // The minimum width keeps the two columns in place when a price gets shorter.
  const price = (side: "Bid" | "Ask", end: ReactNode) => (
    <span className="min-w-[75px] shrink-0 text-right max-[359px]:min-w-17">
      <PriceFigure symbolId={symbolId} side={side} decimals={decimals} big />
      <span className="block text-2xs text-muted leading-4 max-[359px]:text-3xs">{end}</span>
    </span>
  );
  const figure = (field: "LTP" | "High" | "Low") => (
    <LivePrice symbolId={symbolId} price={field} digit={decimals} />
  );
  return (
    <span className="flex items-center gap-2">
      <span className="min-w-0 flex-1">
        <span className="block space-x-1.5 font-medium text-2xs leading-4 *:whitespace-nowrap">
          <LiveChange symbolId={symbolId} digit={decimals} plus={false} />
          <LiveChange symbolId={symbolId} percent plus={false} />
        </span>
        <span className="block font-semibold text-sm leading-5 wrap-anywhere max-[359px]:text-xs">
          {start}
          <wbr />
          <span className="mr-1.5 whitespace-nowrap">{strike}</span>
          {hasPrices && (
            <span className="inline-block font-normal text-2xs text-muted">{termText(symbol, "DD-MMM")}</span>
          )}
        </span>
        <span className="block text-2xs text-muted leading-4 max-[359px]:text-3xs">
          <QuoteTime symbol={symbol} /> | {figure("LTP")}
        </span>
      </span>
      {hasPrices && (
        <>
          {price("Bid", <>L : {figure("Low")}</>)}
          {price("Ask", <>H : {figure("High")}</>)}
        </>
      )}
    </span>
  );
}

/**
 * Without prices the grid is dropped too: its three fixed columns, 85 + 85 + 70 = 240 pixels,
 * would stand empty and squeeze the name.
 */
function Simple({ symbol, hasPrices }: { symbol: Instrument; hasPrices: boolean }) {
  const { symbolId } = symbol;
  // A result of 0 also falls back to 2 decimals here, whereas the two-line body uses the result as
  // it is.
  const decimals = digitsOf(symbol.digits) || 2;
  // The empty fallback lets the dot before the expiry disappear along with it.
  const expiry = termText(symbol, "DD-MMM", "");
  return (
    <span className={cx(hasPrices && SIMPLE_COLUMNS, "text-right text-sm max-[380px]:text-dense")}>
      <span className="min-w-0 text-left">
        <SymbolName
          name={symbol.name}
          className="flex-wrap font-semibold text-dense uppercase leading-5 max-[380px]:text-xs"
        />
        <span className="block truncate text-3xs text-muted uppercase leading-3.5">
          {text(symbol.record.symbol_type) || symbol.type} {expiry && `· ${expiry}`}
        </span>
      </span>
      {hasPrices && (
        <>
          <PriceFigure symbolId={symbolId} side="Bid" decimals={decimals} />
          <PriceFigure symbolId={symbolId} side="Ask" decimals={decimals} />
          <LiveChange symbolId={symbolId} percent className="font-medium text-xs max-[380px]:text-3xs" />
        </>
      )}
    </span>
  );
}

interface PhoneRowProps<T extends Instrument> {
  symbol: T;
  /** Two prices with large figures and the day's range; otherwise one line per symbol. */
  adv: boolean;
  /** Shows the drag handle and the delete button in place of the prices. */
  isEditing?: boolean;
  /**
   * Should keep its identity between renders: `memo` compares props by reference, so a new
   * function each time would redraw each row.
   */
  onOpen: (symbol: T) => void;
  /**
   * Without it the row offers neither the delete swipe nor the delete button.
   */
  onRemove?: (symbol: T) => void;
}

/**
 * While editing, swiping is off and the delete button takes its place. A two-line row can still be
 * opened by a tap then, a one-line row cannot.
 */
function Row<T extends Instrument>({ symbol, adv, isEditing = false, onOpen, onRemove }: PhoneRowProps<T>) {
  const style = useBrandStyle();
  const trades = useSession(tradesByTap);
  const frame = FRAMES[style.rows](style);
  // Both candidates are defined at module level, so the body keeps its state between renders; only
  // a change of `adv` mounts the other one afresh.
  const Content = adv ? Advanced : Simple;
  const { name } = symbol;
  return (
    <SwipeRow
      {...frame}
      subject={symbol.symbolId}
      width={adv ? 80 : 60}
      hasWords={adv}
      isOff={isEditing}
      left={
        trades
          ? {
              label: "Trade",
              icon: <Repeat />,
              style: { background: style.accent, color: style.onAccent },
              run: () => trade(symbol, "buy"),
            }
          : undefined
      }
      right={
        onRemove && {
          label: "Delete",
          icon: <Trash2 />,
          className: "bg-sell text-white",
          run: () => onRemove(symbol),
        }
      }
    >
      <div className="flex items-center">
        {adv && <StandingPnlBar symbol={symbol} />}
        {isEditing && <DragHandle label={`Move ${name}`} />}
        <button
          type="button"
          disabled={isEditing && !adv}
          onClick={() => onOpen(symbol)}
          className={cx(
            "min-w-0 flex-1 px-3 max-[359px]:px-2.5 text-left -outline-offset-2",
            adv ? "py-2" : "py-2.5",
            isEditing && "pl-0!",
          )}
        >
          <Content symbol={symbol} hasPrices={!isEditing} />
        </button>
        {isEditing && onRemove && (
          <IconButton
            label="Delete from Watchlist"
            className="mr-1 text-sell!"
            onClick={() => onRemove(symbol)}
          >
            <Trash2 />
          </IconButton>
        )}
      </div>
    </SwipeRow>
  );
}

/** One symbol of a phone list: a tap opens it, a swipe trades or removes it. */
export const PhoneRow = memo(Row) as typeof Row;
