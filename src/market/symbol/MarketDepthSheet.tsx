/*
 * Shows one symbol's prices, order ladder and limits in a full-page dialog. The sheet picks the
 * symbol to draw and hands it to `Depth`, which lays out the page and gives each value its own
 * `Figure` with a selector for the tick field it needs. `Figure` is the common path for prices and
 * quantities: it turns 0 into a missing value and formats the rest. Only the day's percentage in
 * the head goes round it, because 0 is a real result there.
 */
import type { ReactNode } from "react";
import type { QuoteTick, SymbolId } from "@/core/channel/quotes";
import { useQuote } from "@/core/channel/useSymbolQuote";
import { digitsOf, formatPrice } from "@/core/format/numbers";
import { dayChange, dayPercent } from "@/core/live/day-change";
import { QuoteFigure } from "@/core/live/LivePrice";
import { Dialog } from "@/core/overlay/Dialog";
import { BAND } from "@/core/overlay/layers";
import { text } from "@/core/read";
import type { Instrument } from "@/core/symbols/instruments";
import { expiryText } from "@/core/symbols/names";
import { cx } from "@/core/ui/cx";
import { signedPercent } from "../figures";
import { SymbolPageHead } from "./SymbolPageHead";
import { useLasting } from "./useLasting";

/** The suffixes of a tick's depth fields, from the best price on. */
const LEVELS = ["", 1, 2, 3, 4] as const;

interface MarketDepthSheetProps {
  /** The sheet is open while this is set. */
  symbol: Instrument | undefined;
  onClose: () => void;
}

/** A page with one symbol's day figures, best bids and asks, and circuit limits. */
export function MarketDepthSheet({ symbol, onClose }: MarketDepthSheetProps) {
  // Opening follows `symbol`, but the content follows `shown`, so the two need not change
  // together. The key on `Depth` mounts it afresh for another symbol id.
  const shown = useLasting(symbol);
  return (
    <Dialog
      bare
      fullPage
      label="Market depth"
      open={symbol !== undefined}
      onClose={onClose}
      priority={BAND.stacked}
    >
      {shown && <Depth key={shown.symbolId} symbol={shown} onClose={onClose} />}
    </Dialog>
  );
}

interface FigureProps {
  symbolId: SymbolId | undefined;
  /**
   * May also compute a value, as `Total` does. A result of 0 is treated like undefined.
   */
  select: (tick: QuoteTick) => number | undefined;
  /** Decimals; a quantity has none and is shown as received. */
  digits?: number;
  className?: string;
}

/** A value of 0 means that it has not arrived yet. */
const Figure = ({ select, digits, ...rest }: FigureProps) => (
  <QuoteFigure
    {...rest}
    select={(tick) => select(tick) || undefined}
    format={(value) => (digits === undefined ? text(value) : formatPrice(value, digits))}
  />
);

/**
 * Captions with their tick fields. `as const` keeps the field names literal, so that `tick[field]`
 * is typed; the field also serves as the React key.
 */
const TILES = [
  ["OPEN", "Open"],
  ["HIGH", "High"],
  ["LOW", "Low"],
  ["CLOSE", "Previous_Close"],
] as const;

/**
 * Only prices belong here, since they are all drawn with the symbol's decimals. Volume is a
 * quantity and has its own row above them.
 */
const FACTS = [
  ["Avg. Price", "ATP"],
  ["Lower Circuit", "LC"],
  ["Upper Circuit", "UC"],
] as const;

/**
 * Shared by the tiles, the ladder and the list of facts; the tiles override its radius with an
 * important class.
 */
const CARD = "rounded-2xl border border-line bg-surface";
/**
 * The header and every level use this same grid, which keeps their columns aligned: orders, bid,
 * ask, orders. The price columns are 1.4 times as wide as the outer ones, whose text is pushed to
 * the edges.
 */
const LADDER =
  "grid grid-cols-[1fr_1.4fr_1.4fr_1fr] gap-x-2 px-3 text-center *:first:text-left *:last:text-right";

/**
 * Reads no tick itself; the figures and the head do, each by symbol id.
 */
function Depth({ symbol, onClose }: { symbol: Instrument; onClose: () => void }) {
  // Spread into every price. The presence of `digits` is what makes `Figure` use `formatPrice`.
  const figure = { symbolId: symbol.symbolId, digits: digitsOf(symbol.digits, 2) };
  // Has no `digits`, so that quantities are shown as received.
  const quantity = { symbolId: symbol.symbolId };
  return (
    <>
      <Head symbol={symbol} {...figure} onClose={onClose} />
      <div
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the page has no control, and the keyboard must scroll it
        tabIndex={0}
        className="-outline-offset-2 @container mx-auto grid w-full max-w-lg flex-1 auto-rows-max content-start gap-3 overflow-y-auto p-4"
      >
        <dl className="grid grid-cols-2 gap-2 @[21rem]:grid-cols-4">
          {TILES.map(([caption, field]) => (
            <div key={field} className={cx(CARD, "min-w-0 rounded-xl! px-1 py-2 text-center")}>
              <dt className="font-medium text-3xs text-muted tracking-wide">{caption}</dt>
              <dd className="font-semibold text-dense">
                <Figure {...figure} select={(tick) => tick[field]} />
              </dd>
            </div>
          ))}
        </dl>
        <section aria-label="Bids and asks" className={cx(CARD, "overflow-hidden text-sm")} data-figures="">
          <div
            className={cx(LADDER, "border-line border-b py-2 font-semibold text-2xs text-muted uppercase")}
          >
            <span>Orders</span>
            <span className="text-buy">Bid</span>
            <span className="text-sell">Ask</span>
            <span>Orders</span>
          </div>
          {LEVELS.map((level) => (
            <div key={level} className={cx(LADDER, "py-2")}>
              <Figure {...quantity} select={(tick) => tick[`BidQty${level}`]} />
              <Figure {...figure} select={(tick) => tick[`Bid${level}`]} className="font-semibold text-buy" />
              <Figure
                {...figure}
                select={(tick) => tick[`Ask${level}`]}
                className="font-semibold text-sell"
              />
              <Figure {...quantity} select={(tick) => tick[`AskQty${level}`]} />
            </div>
          ))}
          <div className="flex justify-between border-line border-t px-3 py-2.5 font-semibold">
            <Total {...quantity} side="Bid" />
            <Total {...quantity} side="Ask" />
          </div>
        </section>
        <dl className={cx(CARD, "px-4 text-sm *:not-last:border-b")}>
          <Fact caption="Volume">
            <Figure {...quantity} select={(tick) => tick.TotalVolume} />
          </Fact>
          {FACTS.map(([caption, field]) => (
            <Fact key={field} caption={caption}>
              <Figure {...figure} select={(tick) => tick[field]} />
            </Fact>
          ))}
        </dl>
      </div>
    </>
  );
}

/**
 * Adds up the five levels of one side, counting a missing one as 0: quantities of 10, 5, none, 0
 * and 20 give 35. If all are missing the sum is 0, which `Figure` treats as not arrived. The first
 * level's suffix is empty, so its field is plain `BidQty` or `AskQty`.
 */
const Total = ({ symbolId, side }: { symbolId: SymbolId | undefined; side: "Bid" | "Ask" }) => (
  <span>
    <span className="mr-1.5 font-medium text-muted text-xs uppercase">Total :</span>
    <Figure
      symbolId={symbolId}
      select={(tick) => LEVELS.reduce((sum, level) => sum + (tick[`${side}Qty${level}`] ?? 0), 0)}
    />
  </span>
);

/**
 * Sets only the colour of the dividing line; its width comes from the surrounding list, which
 * leaves it off the last row.
 */
const Fact = ({ caption, children }: { caption: string; children: ReactNode }) => (
  <div className="flex justify-between border-line py-2.5">
    <dt className="text-muted">{caption}</dt>
    <dd className="font-semibold">{children}</dd>
  </div>
);

interface HeadProps {
  symbol: Instrument;
  symbolId: SymbolId | undefined;
  digits: number;
  onClose: () => void;
}

/**
 * The price falls back to the bid only when LTP is null or undefined. An LTP of 0 is not replaced,
 * and shows as not arrived.
 */
function Head({ symbol, symbolId, digits, onClose }: HeadProps) {
  // An unknown change counts as 0, so it gets the brand colour, as an unchanged or rising price
  // does. The colour is set on the paragraph and covers both price and percentage.
  const isDown = useQuote(symbolId, (tick) => (dayChange(tick) ?? 0) < 0);
  return (
    <SymbolPageHead onClose={onClose}>
      <h1 className="truncate font-bold">
        <span className="uppercase">{symbol.name || "SYMBOL"}</span> {expiryText(symbol, "DD-MMM")}
      </h1>
      <p className={cx("font-semibold text-sm", isDown ? "text-sell" : "text-brand")}>
        <Figure symbolId={symbolId} digits={digits} select={(tick) => tick.LTP ?? tick.Bid} />{" "}
        <QuoteFigure
          symbolId={symbolId}
          select={dayPercent}
          format={(percent) => `(${signedPercent(percent)})`}
          before=""
        />
      </p>
    </SymbolPageHead>
  );
}
