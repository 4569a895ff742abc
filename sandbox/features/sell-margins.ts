/*
 * Keeps the sell margins of options per type and underlying, or for a single strike. At start the
 * owners get default margins; afterwards the operations read the caller's rows and search strikes,
 * and the change saves one margin under the caller's id. Throughout, a `symbol_id` of 0 stands for
 * the whole underlying. Which options exist is decided by the market's instruments, filtered by
 * type and then by underlying.
 */
import type { SellMarginFields } from "../../src/core/api/records.ts";
import { num, text } from "../../src/core/read.ts";
import { ABOVE_BROKER, UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { hasRole } from "../accounts/levels.ts";
import { requirePermission } from "../accounts/permissions.ts";
import type { Broker } from "../broker.ts";
import type { Feature, RowOf } from "../feature.ts";
import { marketOf } from "../market/market-of.ts";
import { searchSymbols } from "../market/records.ts";
import { segmentOf } from "../market/segments.ts";
import { Refused, success } from "../server/answers.ts";
import { hasSellMargins, sellMarginsOf, setSellMargin, underlyingOf } from "../trading/sell-margins.ts";

const MAX_STRIKES = 100;

const optionsOf = (broker: Broker, type: unknown) =>
  marketOf(broker).instruments.filter(({ option, record }) => option && record.type === type);

/**
 * A type or underlying that matches nothing gives an empty list, not an error. The save relies on
 * this to refuse options that are not listed.
 */
const strikesOf = (broker: Broker, type: unknown, underlying: unknown) =>
  optionsOf(broker, type).filter((option) => underlyingOf(option) === underlying);

/**
 * Many strikes share an underlying; the set leaves one of each, in the order of first appearance.
 */
const underlyingsOf = (broker: Broker, type: string) => [
  ...new Set(optionsOf(broker, type).map(underlyingOf)),
];

function requireEditor(caller: Account): void {
  if (!hasRole(caller, ABOVE_BROKER)) throw new Refused("Your upline sets the sell margins.");
}

export default {
  /** Each owner starts with about the margin of the future for every underlying. */
  start(broker) {
    // Any existing margins stop the defaults, so a later start does not overwrite what was edited.
    if (hasSellMargins(broker)) return;
    const owners = [...broker.accounts.values()].filter(({ type }) => type === UserRole.owner);
    for (const [type, future] of Object.entries({ fo: "nse", mcx_options: "mcx" })) {
      // A map keeps the last option for a repeated key, which leaves one sample per underlying to
      // supply the base price and lot size.
      const samples = new Map(optionsOf(broker, type).map((option) => [underlyingOf(option), option]));
      for (const [underlying, { base, record }] of samples) {
        // Rounded up to the next full 1000. A base of 20000, a lot of 50 and a leverage of 300
        // give 3333.3, which becomes 4000.
        const margin = Math.ceil((base * record.lot_size) / segmentOf(future).leverage / 1000) * 1000;
        for (const { id } of owners)
          setSellMargin(broker, { user_id: id, type, underlying, symbol_id: 0, margin });
      }
    }
  },

  operations: {
    option_sell_margin_get({ caller }, broker) {
      requireEditor(caller);
      const rows = sellMarginsOf(broker, caller).flatMap(
        ({ type, underlying, symbol_id, margin }): SellMarginFields[] => {
          // A row for a single strike needs the instrument for its symbol and expiry. If the
          // strike is no longer found, the row is left out, whereas a row with id 0 is returned
          // without those two fields.
          const strike = marketOf(broker).find(symbol_id)?.record;
          const row: SellMarginFields = { type, underlying, symbol_id: String(symbol_id), margin };
          if (strike) return [{ ...row, symbol: strike.symbol, expiry_date: strike.expiry_date }];
          return symbol_id === 0 ? [row] : [];
        },
      );
      return success("", {
        underlyings: {
          fo: underlyingsOf(broker, "fo"),
          mcx_options: underlyingsOf(broker, "mcx_options"),
        },
        rows,
      });
    },

    option_sell_strikes({ record: { type, underlying, q } }, broker) {
      const found = searchSymbols(strikesOf(broker, type, underlying), text(q), MAX_STRIKES);
      return success("", {
        strikes: found.map(
          ({
            record: { symbol_id, symbol, expiry_date, lot_size },
          }): RowOf<"option_sell_strikes", "strikes"> => ({ symbol_id, symbol, expiry_date, lot_size }),
        ),
      });
    },
  },

  changes: {
    option_sell_margin_set({ caller, record }, broker) {
      requireEditor(caller);
      requirePermission(broker, caller, "edit_margin");
      const [type, underlying] = [text(record.type), text(record.underlying)];
      // The fallback is -1 because 0 would turn an unreadable id into a margin for the whole
      // underlying.
      const symbol_id = num(record.symbol_id, -1);
      // With id 0, one listed strike of the underlying is enough; with another id, that strike
      // itself must be listed.
      const isListed = strikesOf(broker, type, underlying).some(
        (strike) => symbol_id === 0 || strike.record.symbol_id === symbol_id,
      );
      if (!isListed) throw new Refused("This option is not listed.");
      // An empty field counts as 0, which removes the margin, while the fallback of -1 leads to
      // the refusal below.
      const margin = num(text(record.margin) || 0, -1);
      if (margin < 0) throw new Refused("Please enter a valid margin.");
      setSellMargin(broker, { user_id: caller.id, type, underlying, symbol_id, margin });
      return success(margin > 0 ? "The sell margin is saved." : "The sell margin is removed.");
    },
  },
} satisfies Feature;
