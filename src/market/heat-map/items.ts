import type { QuoteTick, SymbolId } from "@/core/channel/quotes";
import { dayPercent } from "@/core/live/day-change";
import type { Instrument } from "@/core/symbols/instruments";
import { recordedQuote } from "../figures";

/** What the map needs of a symbol. */
export interface MapSymbol {
  /** The id used to subscribe to its quotes. */
  sid: SymbolId;
  instrument: Instrument;
  name: string;
  /** The part of its weight that follows from its name. */
  tier: number;
  /** The record's figures, updated with the last tick seen. */
  known: QuoteTick;
}

export interface MapItem {
  symbol: MapSymbol;
  percent: number;
  /** Its share of the map. */
  weight: number;
}

/** The first row with a word that the name contains: BANKNIFTY also contains NIFTY. */
const TIERS: readonly (readonly [tier: number, ...words: string[]])[] = [
  [65, "BANKNIFTY"],
  [40, "FINNIFTY", "MIDCPNIFTY"],
  [80, "BTC", "BITCOIN", "NIFTY"],
  [65, "ETH"],
  [50, "GOLD", "CRUDE"],
  [40, "SILVER"],
  [30, "SOL", "RELIANCE"],
];

const tierOf = (name: string): number =>
  TIERS.find(([, ...words]) => words.some((word) => name.includes(word)))?.[0] ?? 20;

/** Cached per instrument, so that the last tick survives a change of the search. */
const symbolsRead = new WeakMap<Instrument, MapSymbol>();

function mapSymbol(instrument: Instrument): MapSymbol {
  let symbol = symbolsRead.get(instrument);
  if (!symbol) {
    const sid = instrument.symbolId ?? instrument.code;
    const name = (instrument.name || "SYMBOL").toUpperCase();
    symbol = { sid, instrument, name, tier: tierOf(name), known: recordedQuote(instrument) };
    symbolsRead.set(instrument, symbol);
  }
  return symbol;
}

/** The symbols that have an id, without duplicates. */
export function mapSymbols(instruments: readonly Instrument[]): MapSymbol[] {
  const symbols = new Map<string, MapSymbol>();
  for (const symbol of instruments.map(mapSymbol)) {
    const key = String(symbol.sid);
    if (key && !symbols.has(key)) symbols.set(key, symbol);
  }
  return [...symbols.values()];
}

/** The symbol's known figures merged with the latest tick. */
export const quoteOf = ({ known }: MapSymbol, tick?: QuoteTick): QuoteTick =>
  tick ? { ...known, ...tick } : known;

/** 0 without a price or a previous close. */
export const percentOf = (symbol: MapSymbol, tick?: QuoteTick): number =>
  dayPercent(quoteOf(symbol, tick)) ?? 0;

/** The weight used for an unknown volume; it is never shown. */
const USUAL_VOLUME = 1000;

/** The symbols with their current figures, biggest move first. */
export function rankByMove(
  symbols: readonly MapSymbol[],
  lastTick: (id: SymbolId) => QuoteTick | undefined,
): MapItem[] {
  return symbols
    .map((symbol) => {
      const tick = lastTick(symbol.sid);
      const volume = quoteOf(symbol, tick).TotalVolume || USUAL_VOLUME;
      return {
        symbol,
        percent: percentOf(symbol, tick),
        weight: symbol.tier + Math.min(30, volume / 10_000),
      };
    })
    .sort((one, other) => Math.abs(other.percent) - Math.abs(one.percent));
}

export type Band =
  "strong-gain" | "gain" | "slight-gain" | "neutral" | "slight-loss" | "loss" | "strong-loss";

const STILL = 0.05;

export function bandOf(percent: number): Band {
  const size = Math.abs(percent);
  if (!(size > STILL)) return "neutral";
  const way = percent > 0 ? "gain" : "loss";
  return size >= 3 ? `strong-${way}` : size >= 1 ? way : `slight-${way}`;
}

export interface Breadth {
  gainers: number;
  losers: number;
  gainerPct: number;
  loserPct: number;
}

/** How many rise and how many fall; an empty list counts as half and half. */
export function breadthOf(items: readonly MapItem[]): Breadth {
  const gainers = items.filter(({ percent }) => percent > STILL).length;
  const losers = items.filter(({ percent }) => percent < -STILL).length;
  const share = (count: number) => (items.length ? Math.round((count / items.length) * 100) : 50);
  return { gainers, losers, gainerPct: share(gainers), loserPct: share(losers) };
}

/** Symbol types that have another label on the map. */
const SEGMENT_LABELS = new Map([
  ["nse", "NSE-FUTURE"],
  ["nse_future", "NSE-FUTURE"],
  ["mcx", "MCX-FUTURE"],
  ["mcx_future", "MCX-FUTURE"],
  ["nse_cash", "NSE-EQUITY"],
  ["equity", "NSE-EQUITY"],
  ["cash", "NSE-EQUITY"],
  ["fo", "NSE-OPTIONS"],
  ["nse_options", "NSE-OPTIONS"],
  ["mcx_options", "MCX-OPTIONS"],
]);

export function segmentLabel(type: string): string {
  const name = type.trim().toLowerCase();
  return SEGMENT_LABELS.get(name) ?? (name.toUpperCase() || "FUTURE");
}
