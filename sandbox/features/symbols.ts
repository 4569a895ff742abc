/*
 * Answers with the instruments of the market, grouped into one list per segment and completed with
 * their current figures, plus the caller's segment flags.
 */
import type { SymbolFields } from "../../src/core/api/records.ts";
import type { SymbolList } from "../../src/core/segments.ts";
import type { Feature } from "../feature.ts";
import { segmentFlags } from "../market/flags.ts";
import { marketOf } from "../market/market-of.ts";
import { withFigures } from "../market/records.ts";
import { segments } from "../market/segments.ts";
import { success } from "../server/answers.ts";

const symbols: Feature = {
  operations: {
    symbols({ caller }, broker) {
      const market = marketOf(broker);
      const lists: { [List in SymbolList]?: SymbolFields[] } = {};
      // Lists are created up front because the optional `push` below would silently drop
      // instruments without one. A segment with no instruments thus answers with an empty list.
      for (const { storeList } of segments) lists[storeList] = [];
      for (const instrument of market.instruments) {
        lists[instrument.segment.storeList]?.push(withFigures(market, instrument));
      }
      return success("", {
        ...lists,
        indexArray: lists.live_symbol_nse?.slice(0, 3),
        userdata: segmentFlags(caller),
      });
    },
  },
};

export default symbols;
