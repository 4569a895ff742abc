import { TrendingUp } from "lucide-react";
import type { ComponentType, ReactNode } from "react";
import { useLayoutEffect, useRef } from "react";
import type { SymbolId } from "@/core/channel/quotes";
import { lastQuote, watchQuote } from "@/core/channel/quotes";
import { formatPrice } from "@/core/format/numbers";
import { dayChange } from "@/core/live/day-change";
import { LiveChange, LivePrice, QuoteFigure } from "@/core/live/LivePrice";
import { text } from "@/core/read";
import { segmentOf } from "@/core/segments";
import type { Instrument } from "@/core/symbols/instruments";
import { termText } from "@/core/symbols/names";
import { SymbolName } from "@/core/symbols/SymbolName";
import type { Column } from "@/core/table/columns";

/**
 * Colours its children by the day's change, without a React render: one during a frame would also pull in the rows
 * that are waiting to mount.
 */
function ByTrend({ symbolId, children }: { symbolId: SymbolId | undefined; children: ReactNode }) {
  const element = useRef<HTMLSpanElement>(null);
  useLayoutEffect(() => {
    const mark = () => {
      const isFalling = (dayChange(lastQuote(symbolId) ?? {}) ?? 0) < 0;
      element.current?.toggleAttribute("data-falling", isFalling);
    };
    mark();
    return watchQuote(symbolId, mark);
  }, [symbolId]);
  return (
    <span ref={element} className="text-buy data-falling:text-sell [&[data-falling]>svg]:-scale-y-100">
      {children}
    </span>
  );
}

/** Only these segments get a label under the symbol; for the others the name is enough. */
const LABELLED = ["nse", "nse_cash", "fo", "mcx", "mcx_options"];

const segmentLabel = (type: string): string =>
  LABELLED.includes(type) ? (segmentOf(type)?.longLabel ?? "") : "";

function SymbolCell({ symbol }: { symbol: Instrument }) {
  const name = symbol.name || "SYMBOL";
  return (
    <span className="flex items-center gap-2">
      <ByTrend symbolId={symbol.symbolId}>
        <TrendingUp aria-hidden="true" className="size-4" />
      </ByTrend>
      {/* The strike of a long option name wraps, and takes the place of the segment label. */}
      <span className="max-h-8 min-w-0 overflow-hidden leading-4">
        <SymbolName name={name} className="flex-wrap font-semibold" />
        <span className="block truncate text-3xs text-muted leading-3">{segmentLabel(symbol.type)}</span>
      </span>
    </span>
  );
}

/** A symbol's decimals; without any its prices are whole numbers. */
const digitOf = ({ digits }: Instrument): number => digits ?? 0;

const price = (title: string, field: "Open" | "High" | "Low" | "Previous_Close"): Column<Instrument> => ({
  key: title,
  title,
  width: 74,
  align: "right",
  cell: (symbol) => (
    <LivePrice
      symbolId={symbol.symbolId}
      price={field}
      digit={digitOf(symbol)}
      className="text-muted text-xs"
    />
  ),
});

const SYMBOL: Column<Instrument> = {
  key: "Symbol",
  title: "Symbol",
  width: 158,
  pinned: true,
  cell: (symbol) => <SymbolCell symbol={symbol} />,
};

/** A bid or ask whose box flashes when it moves. An empty side of the market reads 0. */
export const PriceBox = ({ symbol, price }: { symbol: Instrument; price: "Bid" | "Ask" }) => (
  <QuoteFigure
    symbolId={symbol.symbolId}
    only={price}
    select={(tick) => tick[price]}
    format={(value) => formatPrice(value, digitOf(symbol))}
    flash="box"
    className="min-w-20 text-center font-medium"
  />
);

/** The columns from last price to previous close. */
const DAY_FIGURES: readonly Column<Instrument>[] = [
  {
    key: "LTP",
    title: "LTP",
    width: 82,
    align: "right",
    cell: (symbol) => (
      <ByTrend symbolId={symbol.symbolId}>
        <LivePrice symbolId={symbol.symbolId} digit={digitOf(symbol)} className="font-semibold" />
      </ByTrend>
    ),
  },
  {
    key: "Change",
    title: "Change",
    width: 78,
    align: "right",
    cell: (symbol) => (
      <span className="grid leading-4">
        <LiveChange symbolId={symbol.symbolId} digit={digitOf(symbol)} />
        <LiveChange percent plus={false} symbolId={symbol.symbolId} className="text-2xs leading-3" />
      </span>
    ),
  },
  price("Open", "Open"),
  price("High", "High"),
  price("Low", "Low"),
  price("Close", "Previous_Close"),
];

/** Tight padding keeps all columns in view beside an open side panel on a small desktop. */
export const QUOTE_TABLE = "flex-1 [&_td]:px-2 [&_th]:px-2";

/** Keeps the first column of a table without drag handles clear of the drawer's handle. */
export const FIRST_COLUMN_CLEAR = "[&_:is(td,th):first-child]:pl-5";

/**
 * The columns of a quote table, without the time. `spot` replaces the expiry for equities; `Price` renders the bid
 * and the ask.
 */
export const quoteColumns = (
  spot: string,
  Price: ComponentType<{ symbol: Instrument; price: "Bid" | "Ask" }>,
): readonly Column<Instrument>[] => [
  SYMBOL,
  {
    key: "Expiry",
    title: "Expiry",
    width: 62,
    cell: (symbol) => (
      <span className="block whitespace-normal text-muted text-xs leading-4">
        {termText(symbol, "DD MMM", spot)}
      </span>
    ),
  },
  {
    key: "Bid/Ask",
    title: "Bid/Ask",
    width: 184,
    align: "center",
    cell: (symbol) => (
      <span className="inline-flex gap-1.5">
        <Price symbol={symbol} price="Bid" />
        <Price symbol={symbol} price="Ask" />
      </span>
    ),
  },
  ...DAY_FIGURES,
];

interface StampProps {
  symbol: Instrument;
  /** Takes its part of the timestamp: a date, a blank and the time of day. */
  part: (stamp: string) => string;
  className?: string;
}

/** A part of the last tick's timestamp. It updates its text node directly, like the prices beside it. */
function Stamp({ symbol: { symbolId, record }, part, className }: StampProps) {
  const { Timestamp: listed } = record;
  const element = useRef<HTMLSpanElement>(null);
  useLayoutEffect(() => {
    const span = element.current as HTMLSpanElement;
    const node = (span.firstChild ?? span.appendChild(new Text())) as Text;
    const write = () => {
      const shown = part(lastQuote(symbolId)?.Timestamp || text(listed));
      if (node.data !== shown) node.data = shown;
    };
    write();
    return watchQuote(symbolId, write);
  }, [symbolId, listed, part]);
  return <span ref={element} data-figures="" className={className} />;
}

const timeOf = (stamp: string): string => stamp.slice(stamp.indexOf(" ") + 1) || "--:--:--";
const dateOf = (stamp: string): string => stamp.split(" ").slice(0, -1).join(" ");

export const QuoteTime = ({ symbol }: { symbol: Instrument }) => <Stamp symbol={symbol} part={timeOf} />;

/** The time of day over the date. */
export const QuoteMoment = ({ symbol }: { symbol: Instrument }) => (
  <span className="grid leading-4">
    <QuoteTime symbol={symbol} />
    <Stamp symbol={symbol} part={dateOf} className="text-3xs text-muted leading-3" />
  </span>
);
