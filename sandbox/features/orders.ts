/*
 * Places, changes and cancels orders, enters manual trades, and reads the pending list, the order
 * log and the terms of a symbol. Orders and manual trades share one path: settle the client, find
 * the instrument, build an Order from the request, then run it inside logged, which records
 * success and refusal alike. A refusal raised before logged is reached leaves no entry in the log.
 * Cancelling takes a shorter way and hands the waiting order straight to cancelOrder.
 */
import type { OrderFields } from "../../src/core/api/records.ts";
import { type Fields, num } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { requirePermission } from "../accounts/permissions.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import type { Instrument } from "../market/catalogue.ts";
import { marketOf } from "../market/market-of.ts";
import { requireTransactionPassword } from "../security/transaction-password.ts";
import { Refused, success } from "../server/answers.ts";
import { withinDays } from "../server/days.ts";
import { book, heldIn } from "../trading/books.ts";
import { requireClient } from "../trading/clients.ts";
import { priceFor } from "../trading/figures.ts";
import { chosenClients, clientFields } from "../trading/list-scope.ts";
import { units } from "../trading/money.ts";
import {
  cancelOrder,
  changeOrder,
  logOrder,
  type Order,
  placeOrder,
  trade,
  waitingOrder,
} from "../trading/orders.ts";
import { valuationFields } from "../trading/position-rows.ts";
import { termsFor } from "../trading/symbol-terms.ts";

function symbolOf(broker: Broker, id: unknown): Instrument {
  const instrument = marketOf(broker).find(id);
  if (!instrument) throw new Refused("This symbol is not traded.");
  return instrument;
}

/** An order's quantity is in lots or in units, depending on the segment. */
function unitsOf(broker: Broker, account: Account, instrument: Instrument, quantity: unknown): number {
  // With a lot size of 50, a typed 2 becomes 100 in a segment that is sent as lots and stays 2 in
  // the others. The result goes through units in both cases.
  const typed = num(quantity);
  const lot = termsFor(broker, account, instrument).lot_size;
  return units(instrument.segment.sentAs === "lots" ? typed * lot : typed);
}

/**
 * The position in this list is the number that the request sends: 0 for market, 1 for limit, 2 for
 * stop. Reordering the list would change the meaning of incoming orders.
 */
const kinds: Order["kind"][] = ["market", "limit", "stop"];

/** In the request, `type` is the side and `buy_sell` is the order kind. */
function orderOf(
  broker: Broker,
  account: Account,
  instrument: Instrument,
  record: Fields<"buy_sell" | "type" | "qty_order" | "price">,
): Order {
  // The fallback of -1 matches no kind and no side. With a fallback of 0, an unreadable request
  // would pass as a market order on side 0.
  const kind = kinds[num(record.buy_sell, -1)];
  const buy_sell = num(record.type, -1);
  if (!kind || (buy_sell !== 0 && buy_sell !== 1)) throw new Refused("This order cannot be read.");
  return {
    kind,
    buy_sell,
    qty: unitsOf(broker, account, instrument, record.qty_order),
    price: num(record.price),
  };
}

/** Runs an order and writes its outcome to the account's order log, refusals included. */
function logged(broker: Broker, account: Account, instrument: Instrument, order: Order, run: () => string) {
  const { buy_sell, qty, price } = order;
  // The log needs a rate even when no price was typed, so a price of 0 is replaced by the current
  // quote for that side. This happens before run, so an error while quoting stops the order before
  // anything is carried out or logged.
  const rate = price || priceFor(buy_sell, marketOf(broker).quote(instrument));
  const log = (msg: string, refused?: boolean) =>
    logOrder(broker, account, instrument, { buy_sell, qty, rate }, msg, refused);
  try {
    const message = run();
    log(message);
    return success(message);
  } catch (error) {
    // Only refusals are written to the log. Every error is thrown again, because the caller must
    // still see the order fail.
    if (error instanceof Refused) log(error.message, true);
    throw error;
  }
}

export default {
  operations: {
    symbol_qty({ caller, record }, broker) {
      const { symbol_id } = record;
      const terms = termsFor(broker, broker.target(caller, record.user_id), symbolOf(broker, symbol_id));
      const { lot_size, min_qty, qty_per_order, total_quantity, block, allow } = terms;
      const { margin, margin_buy, margin_sell } = terms;
      return success("", {
        data: {
          lot_size,
          min_qty,
          qty_per_order,
          total_quantity,
          block,
          allow,
          margin,
          margin_buy,
          margin_sell,
          intraday: num(caller.intraday_sq),
        },
      });
    },

    load_symbol_position({ caller, record }, broker) {
      const position = heldIn(broker, caller, num(record.symbol_id));
      return success("", { position: position ? valuationFields(caller, position) : null });
    },

    load_pending({ caller, record }, broker) {
      // A set of ids, so that each order in the book is tested by one lookup instead of a search
      // through the clients.
      const clients = new Set(chosenClients(broker, caller, record).map(({ id }) => id));
      const fieldsOf = clientFields(broker);
      const inPeriod = withinDays(record.start_date, record.end_date);
      const pending = [...book(broker, "pending_orders").values()].filter(
        // An order that still waits is listed whatever its date.
        ({ user_id, status, date_created }) =>
          clients.has(user_id) && (status === 0 || inPeriod(date_created)),
      );
      // Counts run over the filtered list, so the totals agree with the rows that are sent. The
      // limit and stop-loss totals include orders of every status, not just those that wait.
      const count = (meets: (order: (typeof pending)[number]) => boolean) => pending.filter(meets).length;
      return success("", {
        pending: pending.map((order): OrderFields => ({ ...order, ...fieldsOf(order.user_id) })).reverse(),
        total_pending: count(({ status }) => status === 0),
        total_pending_active: count(({ status }) => status === 0),
        total_success: count(({ status }) => status === 1),
        total_cancel: count(({ status }) => status === 2),
        totallimit: count(({ limit_sl }) => limit_sl === 0),
        totalstopLoss: count(({ limit_sl }) => limit_sl === 1),
      });
    },

    trade_logs({ caller, record }, broker) {
      const { id } = broker.target(caller, record.user_id);
      const logs = [...book(broker, "order_logs").values()].filter(({ user_id }) => user_id === id);
      // Newest first. The sort is stable, so reversing beforehand keeps the later entry on top
      // when two carry the same date.
      return success("", {
        data: logs.reverse().sort((a, b) => b.date_created.localeCompare(a.date_created)),
      });
    },
  },

  changes: {
    buy_sell({ caller, record }, broker) {
      // With pending_edit at 1 the request changes a waiting order. The client and the symbol then
      // come from that order, and a different symbol_id in the request has no effect.
      const changed = num(record.pending_edit) === 1 ? waitingOrder(broker, record.pending_id) : undefined;
      // An upline changes the waiting orders of its clients, but places none for them.
      const client = changed ? broker.target(caller, changed.user_id) : caller;
      // Tests the account that the order belongs to, not the sender. An upline can therefore pass
      // with a client's waiting order, while a new order is tested against the upline itself.
      requireClient(client);
      const instrument = symbolOf(broker, changed?.symbol_id ?? record.symbol_id);
      const order = orderOf(broker, client, instrument, record);
      return logged(broker, client, instrument, order, () =>
        changed
          ? changeOrder(broker, client, instrument, changed, order)
          : placeOrder(broker, client, instrument, order),
      );
    },

    cancel_pending({ caller, record }, broker) {
      const order = waitingOrder(broker, record.pending_id);
      const client = broker.target(caller, order.user_id);
      // Clients cancel their own orders without further checks. Anybody else needs the
      // delete_pending permission and the transaction password, and is named in the reason given
      // to cancelOrder.
      if (client !== caller) {
        requirePermission(broker, caller, "delete_pending");
        requireTransactionPassword(broker, caller, record.tpassword);
      }
      cancelOrder(broker, order, client === caller ? "Cancelled." : `Cancelled by ${caller.username}.`);
      return success("Pending order cancelled.");
    },

    /** A manual trade that an upline enters for a client, at the given price or at the market. */
    mtrade({ caller, record }, broker) {
      const client = broker.target(caller, record.user_id);
      if (client === caller || client.type !== UserRole.client) throw new Refused("Please choose a client.");
      // Two separate gates: the mtrade switch on the caller's account and the mtrade permission.
      // Both must be open.
      if (num(caller.mtrade) !== 1) throw new Refused("Manual trades are switched off for your account.");
      requirePermission(broker, caller, "mtrade");
      requireTransactionPassword(broker, caller, record.password);
      const instrument = symbolOf(broker, record.symbol_id);
      // Overwriting buy_sell with 0 makes orderOf read a market order, whatever kind the request
      // names. The side still comes from type, and a typed price is kept for the rate below.
      const order = orderOf(broker, client, instrument, { ...record, buy_sell: 0 });
      // Written as a negation so that a quantity that is not a number is refused together with
      // zero and negative ones.
      if (!(order.qty > 0)) throw new Refused("Please enter a valid quantity.");
      const { buy_sell, qty, price } = order;
      const rate = price > 0 ? price : priceFor(buy_sell, marketOf(broker).quote(instrument));
      // The text returned by this function becomes both the log entry and the answer. A refusal
      // thrown by trade is logged under the client, not under the upline that entered it.
      return logged(broker, client, instrument, order, () => {
        trade(
          broker,
          client,
          instrument,
          { buy_sell, qty, rate },
          { remark: `Entered by ${caller.username}` },
        );
        return "Trade placed successfully.";
      });
    },
  },
} satisfies Feature;
