import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Instrument } from "./catalogue.ts";
import { marketOf } from "./market-of.ts";
import { popularSymbols } from "./names.ts";

interface WatchRow {
  /** Id of the row, not of the symbol. */
  id: number;
  symbol_id: number;
  /** With `name`, finds the next contract after this one has expired. */
  type: string;
  name: string;
}

const tableOf = (broker: Broker) => broker.table<WatchRow[]>("watchlists");

export interface Watched {
  row: WatchRow;
  instrument: Instrument;
}

const newRow = (id: number, { record }: Instrument): WatchRow => ({
  id,
  symbol_id: record.symbol_id,
  type: record.type,
  name: record.symbol_display,
});

/** The account's watchlist in its saved order. An expired contract rolls over to the next one. */
export function watchlistOf(broker: Broker, account: Account): Watched[] {
  const market = marketOf(broker);
  const rows = tableOf(broker).get(account.id);
  if (!rows) {
    return popularSymbols.flatMap(([type, name], place) => {
      const instrument = market.named(type, name);
      return instrument ? { row: newRow(place + 1, instrument), instrument } : [];
    });
  }
  return rows.flatMap((row) => {
    const instrument = market.find(row.symbol_id) ?? market.named(row.type, row.name);
    return instrument ? { row: newRow(row.id, instrument), instrument } : [];
  });
}

const save = (broker: Broker, account: Account, list: Watched[]) =>
  tableOf(broker).set(
    account.id,
    list.map(({ row }) => row),
  );

/** False when the symbol is in the list already. */
export function watch(broker: Broker, account: Account, instrument: Instrument): boolean {
  const list = watchlistOf(broker, account);
  if (list.some((watched) => watched.instrument === instrument)) return false;
  const id = Math.max(0, ...list.map(({ row }) => row.id)) + 1;
  save(broker, account, [...list, { row: newRow(id, instrument), instrument }]);
  return true;
}

export function unwatch(broker: Broker, account: Account, rowId: number): boolean {
  const list = watchlistOf(broker, account);
  const left = list.filter(({ row }) => row.id !== rowId);
  if (left.length === list.length) return false;
  save(broker, account, left);
  return true;
}

/** Sorts the rows by `rowIds`; any others keep their order at the end. */
export function reorder(broker: Broker, account: Account, rowIds: number[]): Watched[] {
  const place = new Map(rowIds.map((id, index) => [id, index]));
  const placeOf = ({ row }: Watched) => place.get(row.id) ?? rowIds.length;
  const list = watchlistOf(broker, account).sort((one, other) => placeOf(one) - placeOf(other));
  save(broker, account, list);
  return list;
}
