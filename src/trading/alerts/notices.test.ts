/*
 * Checks the pure functions that decide whom a notice reaches and how it reads, without a socket
 * or a rendered component. Sessions are built by hand and passed in, so no login state is shared
 * between cases.
 */
import { expect, test } from "vitest";
import type { Session } from "@/core/session/session";
import { clientNoticeKind, isForMe, readTradeAlert } from "./notices";

/**
 * The id is a string while most notices below carry the number 17, so a match also proves the
 * conversion to text. An empty token stands for a logged-out session.
 */
const login = (role: number, token = "t") => ({ id: "17", token, role }) as Session;

test.each([
  ["its own admin", { admin: 17 }, 1, login(1), true],
  ["another admin", { admin: 18 }, 1, login(1), false],
  ["every admin when it names none", { admin: 0 }, 1, login(1), true],
  ["no super", { admin: 17 }, 1, login(2), false],
  ["a sharing broker", { sub_broker: "17" }, 6, login(6), true],
  ["nobody after the logout", { admin: 17 }, 1, login(1, ""), false],
] as const)("a trade notice reaches %s", (_, notice, role, session, isReached) => {
  expect(isForMe(notice, role, session)).toBe(isReached);
});

// The timestamp is left out of the expectations because it comes from the clock; toMatchObject
// ignores fields that are not listed.
test("a notice with little in it still says what was done", () => {
  expect(readTradeAlert({ username: "u7", buy_sell: 0, symbol: "GOLD", qty: 2, rate: 95 })).toMatchObject({
    server: "VELMORA",
    title: "ADDED",
    type: "TRADE ALERT",
    side: "buy",
    body: "u7 BUY GOLD QTY: 2 @ 95",
  });
  // A quantity of 0 counts as empty, and so do the missing symbol and rate, which leaves the
  // double spaces in the body. A missing side reads as a sell.
  expect(readTradeAlert({ qty: 0 })).toMatchObject({
    username: "Client",
    side: "sell",
    body: "Client SELL  QTY:  @ ",
  });
  expect(readTradeAlert({ buy_sell: "buy" }).side).toBe("buy");
});

// "Trade" is ignored because categories are compared with their case.
test.each([
  [{ id: 17, category: "settings" }, login(4), "settings"],
  [{ id: "17", category: "fsq" }, login(4), "notification"],
  [{ id: 17, category: "Trade" }, login(4), undefined],
  [{ id: 18, category: "trade" }, login(4), undefined],
  [{ id: 17, category: "trade" }, login(1), undefined],
] as const)("the client's notice %j asks for %s", (notice, session, kind) => {
  expect(clientNoticeKind(notice, session)).toBe(kind);
});
