/*
 * Serves an account's watchlist and the symbol search that fills it. Entries are added, reordered
 * and removed through the helpers of the watchlist store, and `rowsOf` turns them into rows with
 * current figures and the account's open position. Viewing accepts another account's id, while
 * every edit applies to the caller's own list.
 */
import type { SymbolFields } from "../../src/core/api/records.ts";
import { record as fieldsOf, num, records } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { mayTradeSegment, segmentFlags } from "../market/flags.ts";
import { marketOf } from "../market/market-of.ts";
import { searchSymbols, withFigures } from "../market/records.ts";
import { reorder, unwatch, type Watched, watch, watchlistOf } from "../market/watchlists.ts";
import { Refused, success } from "../server/answers.ts";
import { heldBy } from "../trading/books.ts";
import { valuationFields } from "../trading/position-rows.ts";

const MAX_RESULTS = 60;

function rowsOf(broker: Broker, account: Account, list: Watched[]): SymbolFields[] {
  // Positions are indexed by symbol once, which spares a search through them for each row.
  const held = new Map(heldBy(broker, account).map((position) => [position.symbol_id, position]));
  return list.map(({ row, instrument }): SymbolFields => {
    const position = held.get(row.symbol_id);
    // The order matters: the watchlist entry's own `id` has to replace any `id` that comes with
    // the figures. Symbols without an open position get a `standing` of null.
    return {
      ...withFigures(marketOf(broker), instrument),
      id: row.id,
      allow_trade: instrument.record.status,
      standing: position ? valuationFields(account, position) : null,
    };
  });
}

const watchlist: Feature = {
  operations: {
    watchlist({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      return success("", {
        watchlist: rowsOf(broker, account, watchlistOf(broker, account)),
        status: segmentFlags(account),
      });
    },

    search_watchlist({ caller, record }, broker) {
      const market = marketOf(broker);
      // Only segments the caller may trade are searched, so a disabled segment yields no results.
      const open = market.instruments.filter(({ segment }) => mayTradeSegment(caller, segment));
      const search = String(record.search ?? "");
      // Spaces around the text do not count towards the minimum: " a " is one character and
      // answers with an empty list rather than a refusal.
      if (search.trim().length < 2) return success("", { symbol: [] });
      return success("", {
        symbol: searchSymbols(open, search, MAX_RESULTS).map((found) => withFigures(market, found)),
      });
    },

    /** Not under `changes`, because a view-only login may add and reorder symbols too. */
    add_watchlist({ caller, record }, broker) {
      const symbol = fieldsOf(record.symbol);
      // The sent symbol may carry its id under either name; `symbol_id` takes precedence.
      const instrument = marketOf(broker).find(symbol.symbol_id ?? symbol.id);
      if (!instrument) throw new Refused("This symbol is not traded any more.");
      // `watch` reports a duplicate by a falsy result, and the request is then refused before
      // anything is saved.
      if (!watch(broker, caller, instrument))
        throw new Refused("This symbol already exists in your watchlist.");
      broker.save();
      return success(`${instrument.record.symbol_display} was added.`);
    },

    edit_watchlist({ caller, record }, broker) {
      // The new order is given by the sequence of the sent ids; other fields of the rows are
      // ignored.
      const ids = records(record.watchlist).map(({ id }) => num(id));
      const reordered = reorder(broker, caller, ids);
      broker.save();
      return success("", { watchlist: rowsOf(broker, caller, reordered) });
    },
  },

  changes: {
    delete_watchlist({ caller, record }, broker) {
      // Takes the symbol's id, not the `id` of the watchlist row.
      if (!unwatch(broker, caller, num(record.symbol_id)))
        throw new Refused("This symbol is not in your watchlist.");
      return success("Removed from your watchlist.");
    },
  },
};

export default watchlist;
