import { priceDigits } from "@/chart";
import type { QuoteTick } from "@/core/channel/quotes";
import { flag, num, text } from "@/core/read";
import { symbolName } from "@/core/symbols/names";
import type { SymbolFields } from "@/core/symbols/record";
import { findSymbol } from "@/core/symbols/symbols";
import { type Deal, symbolRecordOf } from "@/portfolio";

/** A symbol with its contract terms. Limits that are not set are 0. */
export interface Instrument {
  id: string;
  name: string;
  description: string;
  /** Where it is listed: "Watchlist" or a segment's label. */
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
  record: SymbolFields;
}

/** `listing` says where the symbol was found; a search or a deal does not. */
export function readInstrument(
  record: SymbolFields,
  { group = "", isWatched = false }: Partial<Pick<Instrument, "group" | "isWatched">> = {},
): Instrument {
  const lotSize = num(record.lot_size ?? record.lotSize);
  return {
    id: text(record.symbol_id),
    name: symbolName(record),
    description: text(record.name) || text(record.symbol_name),
    group,
    type: text(record.type),
    expiry: text(record.expiry_date).slice(0, 10).replace("0000-00-00", ""),
    lotSize: lotSize > 0 ? lotSize : 1,
    minQty: num(record.min_qty),
    maxPerOrder: num(record.qty_per_order),
    maxTotal: num(record.total_quantity),
    margin: num(record.margin),
    isCloseOnly: flag(record.only_sq),
    isWatched,
    record,
  };
}

export const instrumentKey = ({ id }: Instrument): string => id;

/** A deal's symbol. A trade does not name its segment, which an order needs, so the symbol lists fill it in. */
export const instrumentOf = (deal: Deal, market: readonly Instrument[]): Instrument =>
  market.find(({ id }) => id === String(deal.symbolId)) ??
  readInstrument({ ...symbolRecordOf(deal), ...findSymbol(deal.symbolId), symbol_display: deal.symbol });

export const quoteDigits = ({ record }: Instrument, { Bid, LTP }: QuoteTick, sample?: number): number =>
  priceDigits(record, Bid || LTP || sample);

export const contains = (name: string, search: string): boolean =>
  name.toLowerCase().includes(search.trim().toLowerCase());
