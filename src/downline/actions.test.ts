/*
 * Checks what the staff's actions on positions, orders and trades send for each role, and how a
 * batch reports its result. A stubbed backend records the fields of each request and answers by
 * password and position, so the tests can compare both the requests and the outcome. The session
 * stored before a call decides which level word goes out.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import type { Fields } from "@/core/read";
import { storeSession } from "@/core/session/testing";
import { shownToasts } from "@/core/toast";
import { type PendingOrder, type Position, readOrderBook, readPositions } from "@/portfolio";
import { deleteTrade, squareOffBatch } from "./actions";
import { CANCEL_IN_TABLE, CANCEL_ON_CARD, SQUARE_OFF_IN_TABLE, SQUARE_OFF_ON_CARD } from "./row-actions";

const positions = readPositions([{ id: 1 }, { id: 2 }, { id: 3 }]);
const position = positions[0] as Position;
const order = readOrderBook({ pending: [{ id: 9, status: 0 }] }).orders[0] as PendingOrder;

let sent: Fields[];

// The order of the checks matters: a wrong password is refused first, then position 1 fails even
// with the right one, and everything else succeeds. Fields are recorded before the answer, so
// refused requests count as sent.
beforeEach(() => {
  sent = [];
  stubBackend((_operation, fields) => {
    sent.push(fields);
    if ((fields.tpassword ?? fields.password) !== "right")
      return { error: "True", message: "Wrong password." };
    return fields.standing_id === 1 ? { error: "True", message: "Market closed." } : { error: "False" };
  });
  storeSession({ userType: "3", invester: "0" });
});
afterEach(() => vi.unstubAllGlobals());

/**
 * A function, not a list of promises, so that the calls start after the test has stored its
 * session. Its order is the order of the words expected below.
 */
const sendAll = () => [
  SQUARE_OFF_IN_TABLE.send(position, "right"),
  SQUARE_OFF_ON_CARD.send(position, "right"),
  CANCEL_IN_TABLE.send(order, "right"),
  CANCEL_ON_CARD.send(order, "right"),
  deleteTrade(4, "right"),
];

// Role 0 has no level, so its word varies by view. Role 2 yields four words instead of five
// because deleteTrade refuses it, and role 4 sends nothing.
test.each([
  ["0", "user master user master user"],
  ["1", "admin admin user admin admin"],
  ["2", "super super user super"],
  ["3", "master master master master"],
  ["5", "broker broker broker broker"],
  ["4", ""],
])("role %s sends the level words %j, and nothing that it may not", async (userType, words) => {
  storeSession({ userType });
  // Some calls must reject, through a refused role or the closed market of position 1, and
  // allSettled lets the rest finish.
  await Promise.allSettled(sendAll());
  // Level words are the fields equal to the text "1"; standing_id is the number 1 and so is not
  // picked up.
  const flags = sent.flatMap((fields) => Object.keys(fields).filter((name) => fields[name] === "1"));
  expect(flags.join(" ")).toBe(words);
  expect(sent.filter((fields) => "user_id" in fields)).toEqual([]);
});

test("a view-only login sends nothing", async () => {
  storeSession({ userType: "0", invester: "1" });
  await Promise.allSettled([...sendAll(), squareOffBatch(positions, "all", "right")]);
  expect(sent).toEqual([]);
});

// One recorded request for three positions shows that the batch stops at a wrong password.
test("a batch closes nothing with a wrong password", async () => {
  await expect(squareOffBatch(positions, "all", "wrong")).rejects.toThrow("Wrong password.");
  expect(sent).toMatchObject([{ tpassword: "wrong" }]);
});

// Position 1 fails and the batch still goes on to 2 and 3, hence both the toast for 2 and the
// rejection for 1 of 3. "profit" merely words the toast; it does not filter the positions.
test("a batch reports how many closed and how many did not", async () => {
  await expect(squareOffBatch(positions, "profit", "right")).rejects.toThrow(
    "1 of 3 position(s) not squared off. Market closed.",
  );
  expect(shownToasts.getState()).toMatchObject([
    { message: "Squared off 2 profit position(s) successfully" },
  ]);
});
