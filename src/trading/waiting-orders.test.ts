/*
 * Runs one list of pending orders through readWaitingOrders, ordersLeft and stayingText and checks
 * the sentence that comes out. The cases vary the positions to be closed, whose symbol and client
 * decide which orders count; with more than two, only the first is named. The type of the stored
 * session decides whether the owners are named too.
 */
import { beforeEach, expect, test } from "vitest";
import { storeSession } from "@/core/session/testing";
import { ordersLeft, readWaitingOrders, stayingText } from "./waiting-orders";

const GOLD = { symbol_id: 1, symbol: "GOLD", expiry_date: "2026-08-05", buy_sell: 1, limit_sl: 1, status: 0 };
/**
 * The row with status 2 is dropped on reading, so five of the six wait. The COPPER row names no
 * user, so a closing matches it by symbol alone.
 */
const pending = [
  { ...GOLD, user_id: 7, username: "asha", qty: 30, price: 71000 },
  { ...GOLD, user_id: 8, username: "meera", qty: 10, price: 72000 },
  { ...GOLD, user_id: 8, username: "meera", limit_sl: 0, qty: 20, price: 99000 },
  { ...GOLD, user_id: 7, username: "asha", qty: 40, price: 71000, status: 2 },
  { ...GOLD, user_id: 7, username: "asha", symbol_id: 2, symbol: "SILVER", qty: 5, price: 90000 },
  { ...GOLD, limit_sl: 0, symbol_id: 3, symbol: "COPPER", qty: 1, price: 900 },
];

beforeEach(() => storeSession({ userType: "3" }));

const of = (id: string, symbolId: string | number = 1) => ({ symbolId, client: { id } });
const ASHAS = "SELL STOP LOSS GOLD 05 Aug (30 at 71000) of asha";
const MEERAS =
  "SELL STOP LOSS GOLD 05 Aug (10 at 72000) of meera, SELL LIMIT GOLD 05 Aug (20 at 99000) of meera";

test.each([
  [
    "the client's own in that symbol",
    [of("7")],
    `1 waiting order stays and can open a new position: ${ASHAS}.`,
  ],
  ["those of another client", [of("8", "1")], `2 waiting orders stay and can open new positions: ${MEERAS}.`],
  ["none in another symbol", [of("8", 2)], ""],
  ["those that name no client", [of("7", 3)], /^1 waiting order stays .*: SELL LIMIT COPPER /],
  [
    "those of all clients, the first by name",
    [of("7"), of("7", 2), of("8")],
    /^4 waiting orders stay .*: .* of asha and 3 more\.$/,
  ],
  ["all, while the positions are not known", undefined, /^5 waiting orders stay/],
])("before a closing stand %s", (_, closing, text) => {
  expect(stayingText(ordersLeft(readWaitingOrders({ pending }), closing))).toEqual(
    typeof text === "string" ? text : expect.stringMatching(text),
  );
});

test("a client reads no name with his own orders", () => {
  storeSession({ userType: "4" });
  // A closing without a client adds the key "2 " with nothing after the space, which matches the
  // SILVER order although that one names user 7.
  expect(stayingText(ordersLeft(readWaitingOrders({ pending }), [{ symbolId: "2" }]))).toMatch(
    /: SELL STOP LOSS SILVER 05 Aug \(5 at 90000\)\.$/,
  );
});
