import { priceDigits } from "@/chart";
import type { QuoteTick } from "@/core/channel/quotes";
import { flag, num, text } from "@/core/read";
import { type Instrument, readInstrument } from "@/core/symbols/instruments";
import { findSymbol } from "@/core/symbols/symbols";
import { type Deal, symbolOf } from "@/portfolio";

/** A symbol with its place in the market list and its contract terms. Limits that are not set are 0. */
export interface Listing extends Instrument {
  /** The symbol's id as text. */
  id: string;
  /** Where it is listed: "Watchlist" or a segment's label. */
  group: string;
  /** The expiry without a time of day. */
  lastDay: string;
  minQty: number;
  maxPerOrder: number;
  maxTotal: number;
  margin: number;
  isCloseOnly: boolean;
  isWatched: boolean;
}

/** The second argument says where the symbol was found; a search or a deal does not. */
export const toListing = (
  instrument: Instrument,
  { group = "", isWatched = false }: Partial<Pick<Listing, "group" | "isWatched">> = {},
): Listing => ({
  ...instrument,
  id: text(instrument.symbolId),
  group,
  lastDay: instrument.expiry.slice(0, 10),
  minQty: num(instrument.record.min_qty),
  maxPerOrder: num(instrument.record.qty_per_order),
  maxTotal: num(instrument.record.total_quantity),
  margin: num(instrument.record.margin),
  isCloseOnly: flag(instrument.record.only_sq),
  isWatched,
});

export const instrumentKey = ({ id }: Listing): string => id;

/** A deal's symbol. A trade does not name its segment, which an order needs, so the symbol lists fill it in. */
export const instrumentOf = (deal: Deal, market: readonly Listing[]): Listing =>
  market.find(({ id }) => id === String(deal.symbolId)) ??
  toListing(
    readInstrument({
      ...symbolOf(deal).record,
      ...findSymbol(deal.symbolId)?.record,
      symbol_display: deal.symbol,
    }),
  );

export const quoteDigits = (instrument: Listing, { Bid, LTP }: QuoteTick, sample?: number): number =>
  priceDigits(instrument, Bid || LTP || sample);

export const contains = (name: string, search: string): boolean =>
  name.toLowerCase().includes(search.trim().toLowerCase());
