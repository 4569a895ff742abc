/*
 * Checks how a row's status becomes a state and which text stands for the time of execution.
 */
import { expect, test } from "vitest";
import { executedText, readPendingOrder } from "./orders";

// A missing status reads as -1, which is no index of STATES, so it ends as "cancel".
test.each([
  [0, "open"],
  ["0", "open"],
  [1, "done"],
  [2, "cancel"],
  [undefined, "cancel"],
])("an order of status %s is %s", (status, state) => {
  expect(readPendingOrder({ status }).state).toBe(state);
});

test.each([
  ["2026-02-05 09:30:01", "05-02-2026 09:30:01"],
  ["2 hours ago", "04-02-2026 08:00:00"],
  ["", "04-02-2026 08:00:00"],
  ["at the open", "at the open"],
])("executed %j reads %j", (time_buy, shown) => {
  expect(executedText(readPendingOrder({ time_buy, date_created: "2026-02-04 08:00:00" }))).toBe(shown);
});
