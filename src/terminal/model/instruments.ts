import { priceDigits } from "@/chart";
import type { QuoteTick } from "@/core/channel/quotes";
import { type Fields, flag, num, text } from "@/core/read";
import { symbolName } from "@/core/symbols/names";
import { findSymbol } from "@/core/symbols/symbols";
import { type Deal, symbolRecordOf } from "@/portfolio";

/** A symbol with its contract terms. Limits that are not set are 0. */
export interface Instrument {
  id: string;
  name: string;
  description: string;
  /** "Watchlist" or a segment's label. */
  group: string;
  type: string;
  expiry: string;
  lotSize: number;
  minQty: number;
  maxPerOrder: number;
  maxTotal: number;
  margin: number;
  isCloseOnly: boolean;
  isWatched: boolean;
  /** As the backend sent it: the chart, orders and watchlist changes take this. */
  record: Fields;
}

function readInstrument(record: Fields): Instrument {
  const lotSize = num(record.lot_size ?? record.lotSize);
  return {
    id: text(record.symbol_id),
    name: symbolName(record),
    description: text(record.name) || text(record.symbol_name),
    group: text(record.group),
    type: text(record.type),
    expiry: text(record.expiry_date).slice(0, 10).replace("0000-00-00", ""),
    lotSize: lotSize > 0 ? lotSize : 1,
    minQty: num(record.min_qty),
    maxPerOrder: num(record.qty_per_order),
    maxTotal: num(record.total_quantity),
    margin: num(record.margin),
    isCloseOnly: flag(record.only_sq),
    isWatched: record._wl === true,
    record,
  };
}

export const instrumentKey = ({ id }: Instrument): string => id;

/** A symbol that is listed twice is shown once. */
export const readMarket = (records: readonly Fields[]): Instrument[] => [
  ...new Map(records.map((record) => [text(record.symbol_id), readInstrument(record)])).values(),
];

/** A deal's symbol. A trade does not name its segment, which an order needs, so the symbol lists fill it in. */
export const instrumentOf = (deal: Deal, market: readonly Instrument[]): Instrument =>
  market.find(({ id }) => id === String(deal.symbolId)) ??
  readInstrument({ ...symbolRecordOf(deal), ...findSymbol(deal.symbolId), symbol_display: deal.symbol });

export const quoteDigits = ({ record }: Instrument, { Bid, LTP }: QuoteTick, sample?: number): number =>
  priceDigits(record, Bid || LTP || sample);

export const contains = (name: string, search: string): boolean =>
  name.toLowerCase().includes(search.trim().toLowerCase());
