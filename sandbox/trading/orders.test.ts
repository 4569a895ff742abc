/*
 * Tests trading from the outside: accounts log in to a running test broker, send requests and
 * check the replies, the books and the pushed notices. All tests after the first share that one
 * broker, so positions and orders left by one are still there for the next. Its prices do not
 * tick. Where a test needs a price to be reached, a contract to expire or a loss to grow, it edits
 * the books directly and lets the broker react.
 */
import { io } from "socket.io-client";
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { roundTo } from "../../src/core/format/numbers.ts";
import { record, records } from "../../src/core/read.ts";
import { computeLivePnl, toValuedPosition } from "../../src/core/valuation/positions.ts";
import { DAY } from "../market/calendar.ts";
import { buildCatalogue, type Instrument } from "../market/catalogue.ts";
import type { Quote } from "../market/market.ts";
import { marketOf } from "../market/market-of.ts";
import { startTestBroker, type TestBroker } from "../testing.ts";
import { book, contractOf, enter, heldBy, type PendingOrder } from "./books.ts";
import { enforceLossLimits, settleExpired } from "./closing.ts";
import { isDue } from "./orders.ts";

// `limit_sl` is 0 for a limit and 1 for a stop. Buys are judged by the ask and sells by the bid,
// and each pair of rows has that price exactly at 100, which is due, and then one point on the
// side where the order still waits.
test.each([
  ["buy limit", 98, 100, true, 0, 0],
  ["buy limit", 99, 101, false, 0, 0],
  ["sell limit", 100, 101, true, 1, 0],
  ["sell limit", 99, 100, false, 1, 0],
  ["buy stop", 99, 100, true, 0, 1],
  ["buy stop", 98, 99, false, 0, 1],
  ["sell stop", 100, 101, true, 1, 1],
  ["sell stop", 101, 102, false, 1, 1],
] as const)("a %s at 100 while the market is %d to %d: due is %s", (_, Bid, Ask, due, buy_sell, limit_sl) => {
  expect(isDue({ buy_sell, limit_sl, price: 100 } as PendingOrder, { Bid, Ask } as Quote)).toBe(due);
});

let broker: TestBroker;

beforeAll(async () => {
  // Without ticks, the quote that a test reads first is still the one its order fills at.
  broker = await startTestBroker(undefined, { ticksPerSecond: 0 });
});
afterAll(() => broker.close());

/** Logs in a client and returns helpers to trade one symbol. */
async function terminal(username: string, name: string) {
  const send = await broker.login(username);
  const { symbol } = await send("search_watchlist", { search: name });
  // A search may return several symbols, so the one with exactly this display name is picked.
  const found = record(records(symbol).find(({ symbol_display }) => symbol_display === name));
  // In this request `type` is the side and `buy_sell` the kind of order: 0 at the market, 1 a
  // limit, 2 a stop. On positions and trades `buy_sell` is the side. The quantity is given in
  // lots, while the books hold units.
  const order = (side: "0" | "1", kind: 0 | 1 | 2, qty_order: number, price?: unknown) =>
    send("buy_sell", {
      symbol_id: String(found.symbol_id),
      type: side,
      buy_sell: kind,
      qty_order: String(qty_order),
      ...(price !== undefined && { price: String(price) }),
    });
  // Asks the broker anew each time; undefined means that no position is open in the symbol.
  const held = async () =>
    records((await send("load_position")).standing).find(({ symbol_id }) => symbol_id === found.symbol_id);
  return { send, found, order, held };
}

test("an order over HTTP becomes a position, a trade, a changed balance and a notice, for the upline too", async () => {
  const channel = io(`http://127.0.0.1:${broker.channelPort}`);
  const notices: unknown[][] = [];
  channel.onAny((...notice) => notices.push(notice));
  // Waits for the connection before ordering, since notices sent earlier would not reach this
  // listener.
  await new Promise<void>((ready) => channel.on("connect", ready));
  const { send, found, order, held } = await terminal("client", "NATURALGAS");
  const before = await send("profit_loss_net");

  // Replies carry the error flag as text, so "False" means that the request succeeded.
  expect(await order("0", 0, 2)).toMatchObject({ error: "False" });

  const position = await held();
  // Two lots of 1250 units each, bought at the ask.
  expect(position).toMatchObject({ buy_sell: 0, qty: 2500, rate: found.ask, type: "mcx" });
  const [trade] = records((await send("load_trade")).trade);
  expect(trade).toMatchObject({ type: "NEW", qty: 2500, rate: found.ask, brokerage_user_amt: 80 });
  const after = await send("profit_loss_net");
  // Opening a position has no result yet, so the balance falls by the brokerage of 80 alone.
  expect(after.deposit_current).toBe(Number(before.deposit_current) - 80);
  expect(after.deposit_current).toBe(trade?.new_deposit);

  const upline = await broker.login("master");
  // The upline gets the same position, found by its id, with the names of the client and its
  // master added.
  const seen = records((await upline("load_position")).standing).find(({ id }) => id === position?.id);
  expect(seen).toMatchObject({ username: "client", qty: 2500, master_username: "master" });

  const { user_id: id, master_id } = seen ?? {};
  // Notices arrive on their own connection, possibly after the reply to the order, so the checks
  // are repeated until all three have come in.
  await vi.waitFor(() => {
    expect(notices).toContainEqual(["reload", expect.objectContaining({ id, master: master_id })]);
    expect(notices).toContainEqual(["client", expect.objectContaining({ id, category: "trade" })]);
    expect(notices).toContainEqual(["master", expect.objectContaining({ master: master_id, qty: 2500 })]);
  });
  channel.close();

  // Closes the position again, which also keeps it out of the tests that follow.
  expect(await send("sq_single", { standing_id: position?.id })).toMatchObject({ error: "False" });
  expect(await held()).toBeUndefined();
});

test("positions come to the same cent in the application and in the books", async () => {
  const { order } = await terminal("client", "SILVER");
  // The two orders send fractional lots through the netting before the figures are compared.
  await order("0", 0, 0.3);
  await order("1", 0, 0.1);
  const upline = await broker.login("owner");
  const standing = records((await upline("load_position")).standing);
  const market = marketOf(broker.broker);
  const valued = standing.map((position) => {
    const quote = market.quote(market.find(position.symbol_id) as Instrument);
    // A value that cannot be computed becomes NaN, which equals no booked amount and so fails the
    // comparison.
    return roundTo(computeLivePnl(toValuedPosition(position), quote) ?? Number.NaN);
  });
  expect(valued).toEqual(standing.map(({ profit_loss }) => profit_loss));
  // Guards against a hollow success: an empty list would pass the comparison above, so positions
  // of at least five types must have taken part.
  expect(new Set(standing.map(({ type }) => type)).size).toBeGreaterThan(4);
});

test("a waiting order can be changed and cancelled, and fills when its price is reached", async () => {
  const { send, found, order } = await terminal("client", "COPPER");
  // Returns the first listed order of this symbol. Filled orders stay in the list, so the later
  // steps rely on the newest coming first.
  const waiting = async () =>
    records((await send("load_pending")).pending).find(({ symbol_id }) => symbol_id === found.symbol_id);
  // A buy limit is due once the ask is at or below its price, so one that lies 5 under the bid has
  // to wait.
  const below = Number(found.bid) - 5;

  await order("0", 1, 1, below);
  const placed = await waiting();
  expect(placed).toMatchObject({ status: 0, limit_sl: 0, price: below, qty: 2500 });
  // `pending_edit` turns the request into a change of the order named by `pending_id`, so the
  // order keeps its id.
  const change = { pending_edit: "1", pending_id: placed?.id, symbol_id: found.symbol_id, type: "0" };
  await send("buy_sell", { ...change, buy_sell: 1, qty_order: "1", price: String(below - 1) });
  expect(await waiting()).toMatchObject({ id: placed?.id, price: below - 1, status: 0 });

  // A limit above the ask is due at once, so the change itself leads to the fill, shown as status
  // 1.
  await send("buy_sell", { ...change, buy_sell: 1, qty_order: "1", price: String(Number(found.ask) + 5) });
  expect(await waiting()).toMatchObject({ id: placed?.id, status: 1 });

  await order("1", 2, 1, below);
  const stop = await waiting();
  // The market stands still, so the order is moved instead: with its price above the market, the
  // sell stop is due. No request follows, and the broker has to notice this by itself, hence the
  // wait.
  const kept = book(broker.broker, "pending_orders").get(Number(stop?.id));
  if (kept) kept.price = Number(found.ask) + 5;
  await vi.waitFor(async () => expect(await waiting()).toMatchObject({ id: stop?.id, status: 1 }));

  // A sell limit above the market waits, so there is an order left to cancel. Cancelling it a
  // second time must fail.
  await order("1", 1, 1, Number(found.ask) + 5);
  const limit = await waiting();
  expect(await send("cancel_pending", { pending_id: limit?.id, user: "1" })).toMatchObject({
    error: "False",
  });
  expect(await send("cancel_pending", { pending_id: limit?.id, user: "1" })).toMatchObject({ error: "True" });
});

test("a trader is refused what a real broker would refuse", async () => {
  const { order, held, found } = await terminal("leela", "GOLD");
  // Matches part of the message, so the rest of the wording is free to change.
  const refused = (message: string) => ({ error: "True", message: expect.stringContaining(message) });
  expect(await order("0", 0, 0)).toMatchObject(refused("valid quantity"));
  // A lot is 100 units here, so 0.01 lots is 1 unit, below the minimum of 10, and 31 lots is 3100,
  // above the maximum of 3000.
  expect(await order("0", 0, 0.01)).toMatchObject(refused("minimum quantity is 10"));
  expect(await order("0", 0, 31)).toMatchObject(refused("maximum quantity of one order is 3000"));
  // Exactly 3000 units pass the quantity limit, so this order gets as far as the margin check.
  expect(await order("0", 0, 30)).toMatchObject(refused("Insufficient margin"));
  expect(await order("0", 1, 0.1, 0)).toMatchObject(refused("valid price"));
  // One hundredth above the bid is off the price grid of 0.05.
  expect(await order("0", 1, 0.1, Number(found.bid) + 0.01)).toMatchObject(refused("steps of 0.05"));
  expect(await order("0", 1, 0.1, 1)).toMatchObject(refused("must lie between"));
  // A buy stop waits for a rising price, so one below the market is refused.
  expect(await order("0", 2, 0.1, Number(found.bid) - 50)).toMatchObject(refused("above the market"));
  // None of the refused orders may have left a position behind.
  expect(await held()).toBeUndefined();

  expect(await (await terminal("imran", "GOLD")).order("0", 0, 0.1)).toMatchObject(refused("only close"));
  expect(await (await terminal("broker", "GOLD")).order("0", 0, 0.1)).toMatchObject(
    refused("client's own login"),
  );
  // A second password for the same account opens a login that can look but not trade.
  const viewer = await broker.login("client", "view123");
  expect(await viewer("buy_sell", { symbol_id: found.symbol_id })).toMatchObject(refused("view-only"));
  const stranger = await broker.login("master2");
  // The position exists, but it belongs to a client outside this master's tree.
  const theirs = records((await (await broker.login("client"))("load_position")).standing)[0];
  const take = { standing_id: theirs?.id, tpassword: "246810" };
  expect(await stranger("sq_off", take)).toMatchObject(refused("no access"));
});

test("a waiting order and its client are listed whatever its date, and an upline can change it", async () => {
  const { found, order } = await terminal("asha", "COPPER");
  // A buy limit 3% under the ask keeps waiting, and rounding gives it a whole-number price.
  await order("0", 1, 1, Math.round(Number(found.ask) * 0.97));
  const asMaster = await broker.login("master");
  // The order is placed now, far outside this range, and must be listed all the same.
  const lastYear = { start_date: "2020-01-01", end_date: "2020-01-31" };
  const { pending, total_pending } = await asMaster("load_pending", lastYear);
  const waiting = records(pending).find(({ symbol_id }) => symbol_id === found.symbol_id);
  expect(waiting).toMatchObject({ username: "asha", status: 0 });
  expect(total_pending).toBe(records(pending).length);
  const clients = await asMaster("load_users", { ...lastYear, list: "1", user: "1", pending: "1" });
  expect(records(clients.data).map(({ id }) => id)).toContain(waiting?.user_id);

  const price = Math.round(Number(found.ask) * 0.96);
  const change = { pending_edit: "1", pending_id: waiting?.id, type: "0", buy_sell: 1, qty_order: 1, price };
  expect(await asMaster("buy_sell", change)).toMatchObject({ error: "False" });
  const stranger = await broker.login("master2");
  // The other master sends the very same change, so only the account differs from the request that
  // succeeded.
  expect(await stranger("buy_sell", change)).toMatchObject({ error: "True" });
  const kept = book(broker.broker, "pending_orders").get(Number(waiting?.id));
  expect(kept).toMatchObject({ price, status: 0 });
});

test("terms that an upline sets for a symbol hold for the accounts below, until they are reset", async () => {
  const { order, held, send, found } = await terminal("client", "ZINC");
  const admin = await broker.login("admin");
  // With 5000 units to a lot and a minimum of 10,000, an order of one lot is too small.
  const terms = { symbol: "ZINC", type: "mcx", lot_size: 5000, min_qty: 10_000, qty_per_order: "N/A" };
  expect(await admin("edit_user_symbols", terms)).toMatchObject({ error: "False" });
  expect((await send("symbol_qty", { symbol_id: found.symbol_id })).data).toMatchObject({ min_qty: 10_000 });
  expect((await send("user_symbols")).usersymbol).toMatchObject([{ symbol: "ZINC", min_qty: 10_000 }]);
  expect(await order("0", 0, 1)).toMatchObject({ message: "The minimum quantity is 10000." });
  // Lifts the minimum and sets the block, so the next refusal can only come from the block.
  await admin("edit_user_symbols", { ...terms, min_qty: 0, block: 1 });
  expect(await order("0", 0, 1)).toMatchObject({ message: expect.stringContaining("blocked") });
  // The client cannot lift the block by setting terms of its own.
  expect(await send("edit_user_symbols", { ...terms, block: 0 })).toMatchObject({ error: "True" });

  const [rule] = records((await admin("user_symbols")).usersymbol);
  // Despite its name, `symbol_id` takes the id of the rule here, not that of the symbol.
  await admin("reset_user_symbol", { symbol_id: rule?.id });
  expect(await order("0", 0, 1)).toMatchObject({ error: "False" });
  expect(await held()).toMatchObject({ qty: 5000 });
});

test("expired positions are settled, and those of a client who has lost too much are closed", async () => {
  const account = broker.broker.find("VELMORA", "tara");
  if (!account) throw new Error("Tara has no account.");
  const tradesOfTara = () =>
    [...book(broker.broker, "trades").values()].filter(({ user_id }) => user_id === account.id);
  // A catalogue from a year ago supplies a contract that has since expired. No order can be placed
  // in it now, so the position is entered straight into the book.
  const lastYear = buildCatalogue(Date.now() - 365 * DAY).find(({ record }) => record.type === "nse");
  if (!lastYear) throw new Error("Nothing was listed last year.");
  const position = {
    ...contractOf(lastYear),
    buy_sell: 0,
    qty: 75,
    rate: 24_000,
    carry: 0,
  } as const;
  const expired = enter(broker.broker, "positions", {
    ...position,
    user_id: account.id,
    date_created: "2025-01-01 10:00:00",
  });
  settleExpired(broker.broker);
  expect(book(broker.broker, "positions").has(expired.id)).toBe(false);
  // The book keeps trades in the order they were entered, so the last one is the settlement.
  expect(tradesOfTara().at(-1)).toMatchObject({ standing_id: expired.id, other: "Expired", qty: 75 });

  // Shows that nobody is over the limit yet, so the next call closes positions only because of the
  // changed rate.
  expect(enforceLossLimits(broker.broker)).toBe(false);
  const [held] = heldBy(broker.broker, account);
  // Worsens the entry rate until the loss grows by the whole balance: with 1,000 in the account
  // and 10 units held long, the rate rises by 100. For a short position it falls instead.
  if (held) held.rate += ((held.buy_sell === 0 ? 1 : -1) * account.balance) / held.qty;
  expect(enforceLossLimits(broker.broker)).toBe(true);
  expect(heldBy(broker.broker, account)).toEqual([]);
  expect(tradesOfTara().at(-1)).toMatchObject({ other: "Forced square off" });

  const homeOf = async (username: string) => (await broker.login(username))("home");
  // The forced square-off appears on the home page of one master and must not appear on that of
  // the other.
  expect((await homeOf("master3")).recentfsq).toMatchObject([{ username: "tara", name: "Tara Bose" }]);
  expect((await homeOf("master")).recentfsq).toEqual([]);
});
