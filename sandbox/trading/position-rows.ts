/*
 * Builds the rows of a position list, joining each open position with its live valuation, its
 * client's names and the viewer's share. `positionRows` goes through the clients, then through the
 * positions of each, and starts every row from `valuationFields`. Amounts are worked out in cents
 * and converted only when they enter the row.
 */
import type { PositionFields } from "../../src/core/api/records.ts";
import { roundTo } from "../../src/core/format/numbers.ts";
import { num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { heldBy, type Position } from "./books.ts";
import { exitRate, liveResult, positionMargin } from "./figures.ts";
import { clientFields } from "./list-scope.ts";
import { fromCents, units } from "./money.ts";
import { shareOf } from "./sharing.ts";
import { dollarRateOf } from "./terms.ts";

/** A position with the fields needed to value it live. */
export function valuationFields(account: Account, { carry, user_id, ...position }: Position): PositionFields {
  // `carry` and `user_id` are left out of the copied fields. The lot count is derived: a quantity
  // of 150 with a lot size of 75 gives 2.
  return {
    ...position,
    token: position.symbol_id,
    lot: units(position.qty / position.lot_size),
    dollar_rate: dollarRateOf(account),
    rupee_dollar: num(account.isDollar) === 0 ? 0 : 1,
  };
}

/** The clients' open positions, with the viewer's share of each. */
export function positionRows(broker: Broker, viewer: Account, clients: readonly Account[]): PositionFields[] {
  const fieldsOf = clientFields(broker);
  return clients.flatMap((client) => {
    // The share depends on the client, not the position, so it is worked out once for all of the
    // client's rows.
    const admin_sharing = shareOf(broker, viewer, client);
    return heldBy(broker, client).map((position): PositionFields => {
      const ltp = exitRate(broker, position);
      const result = liveResult(broker, client, position, ltp);
      // The share is rounded to whole cents before conversion: 12,340 cents at 25 percent give
      // 3,085. It keeps the sign of the client's result.
      return {
        ...valuationFields(client, position),
        ...fieldsOf(client.id),
        admin_sharing,
        ltp,
        limit_block: fromCents(positionMargin(broker, client, position)),
        profit_loss: fromCents(result),
        self_pl: fromCents(roundTo((result * admin_sharing) / 100, 0)),
      };
    });
  });
}
