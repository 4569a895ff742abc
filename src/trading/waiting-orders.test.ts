import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { storeSession } from "@/core/session/testing";
import { shownToasts } from "@/core/toast";
import { toValuedPosition } from "@/core/valuation/positions";
import { ordersLeft, readWaitingOrders, stayingText, tellOfStayingOrders } from "./waiting-orders";

const GOLD = { symbol_id: 1, symbol: "GOLD", expiry_date: "2026-08-05", buy_sell: 1, limit_sl: 1, status: 0 };
const pending = [
  { ...GOLD, user_id: 7, username: "asha", qty: 30, price: 71000 },
  { ...GOLD, user_id: 8, username: "meera", qty: 10, price: 72000 },
  { ...GOLD, user_id: 8, username: "meera", limit_sl: 0, qty: 20, price: 99000 },
  { ...GOLD, user_id: 7, username: "asha", qty: 40, price: 71000, status: 2 },
  { ...GOLD, user_id: 7, username: "asha", symbol_id: 2, symbol: "SILVER", qty: 5, price: 90000 },
  { ...GOLD, limit_sl: 0, symbol_id: 3, symbol: "COPPER", qty: 1, price: 900 },
];

beforeEach(() => storeSession({ userType: "3" }));
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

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
  expect(stayingText(ordersLeft(readWaitingOrders({ pending }), [{ symbolId: "2" }]))).toMatch(
    /: SELL STOP LOSS SILVER 05 Aug \(5 at 90000\)\.$/,
  );
});

test("one notice names the exits of ended positions for as long as they wait", async () => {
  vi.useFakeTimers();
  storeSession({ userType: "4" });
  const [BUY, SELL] = [0, 1];
  const rows = [
    { ...GOLD, id: 1, buy_sell: SELL, qty: 1, price: 71000 },
    { ...GOLD, id: 2, buy_sell: BUY, qty: 2, price: 72000 },
    { ...GOLD, id: 3, symbol_id: 2, symbol: "SILVER", buy_sell: BUY, qty: 3, price: 90000 },
  ];
  stubBackend(() => ({ error: "False", pending: rows }));
  let open: ReturnType<typeof toValuedPosition>[] = [];
  const shownAfter = async (...ended: typeof open) => {
    const telling = tellOfStayingOrders(ended, () => open);
    await vi.runAllTimersAsync();
    await telling;
    return shownToasts.getState().map(({ message }) => String(message).replace(/^.*position.?: /, ""));
  };
  const gold = toValuedPosition({ symbol_id: 1, buy_sell: BUY });
  const silver = toValuedPosition({ symbol_id: 2, buy_sell: SELL });
  const [GOLDS, SILVERS] = [
    "SELL STOP LOSS GOLD 05 Aug (1 at 71000)",
    "BUY STOP LOSS SILVER 05 Aug (3 at 90000)",
  ];
  expect(await shownAfter()).toEqual([]);
  expect(await shownAfter(gold)).toEqual([`${GOLDS}.`]);
  expect(await shownAfter(silver)).toEqual([`${GOLDS}, ${SILVERS}.`]);
  open = [silver];
  expect(await shownAfter()).toEqual([`${GOLDS}.`]);
  rows.shift();
  expect(await shownAfter()).toEqual([]);
});

test("an order that was cancelled while it was looked up does not stay in the notice", async () => {
  vi.useFakeTimers();
  storeSession({ userType: "4" });
  const answers: ((answer: object) => void)[] = [];
  stubBackend(() => new Promise((resolve) => answers.push(resolve)));
  const telling = tellOfStayingOrders([toValuedPosition({ symbol_id: 1, buy_sell: 0 })], () => []);
  await vi.advanceTimersByTimeAsync(3000);
  const checking = tellOfStayingOrders([], () => []);
  await vi.waitUntil(() => answers.length === 2);
  answers[0]?.({ error: "False", pending: [{ ...GOLD, id: 1, qty: 1, price: 71000 }] });
  await telling;
  expect(shownToasts.getState()).toHaveLength(1);
  answers[1]?.({ error: "False", pending: [] });
  await checking;
  expect(shownToasts.getState()).toEqual([]);
});
