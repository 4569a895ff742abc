/*
 * Checks what a chain of picks leaves on the filter bar and what goes into the request, since the
 * two may differ. The cases run the real screen descriptors through `afterPick`, `withoutIds` and
 * `lowerIds`, so a changed flag in a descriptor shows up here.
 */
import { expect, test } from "vitest";
import { chooseLevel } from "@/core/accounts/filter/model";
import type { LevelKey } from "@/core/accounts/levels";
import { LEVEL_SCREENS } from "./descriptors";
import { afterPick, lowerIds, NO_FILTERS, withoutIds } from "./filters";
import { readLevelBook } from "./level-book";

/**
 * A name that is not listed gets an empty id, as NOID does below, and is then sent by its name.
 */
const IDS: Record<string, string> = { RAVI: "3", KIRAN: "5", ASHA: "9" };

/**
 * Replays picks such as "master RAVI" from an empty bar, each building on what the one before left
 * in `shown`. The name "all" clears that level.
 */
function pick(screen: LevelKey, picks: readonly string[]) {
  return picks.reduce((filters, entry) => {
    const [key, name] = entry.split(" ") as [LevelKey, string];
    const option = name === "all" ? undefined : { name, id: IDS[name] ?? "" };
    return afterPick(LEVEL_SCREENS[screen], filters, chooseLevel(filters.shown, key, option), key);
  }, NO_FILTERS);
}

// In the second row, picking RAVI again keeps ASHA on the bar but sends only "3". The master
// screen drops the lower choice in the same situation.
test.each([
  ["admin", ["master RAVI", "user ASHA"], ["master", "user"], [null, "3", null, "9"]],
  ["super", ["master RAVI", "user ASHA", "master RAVI"], ["master", "user"], ["3", null, null]],
  ["super", ["master RAVI", "user ASHA", "master all"], [], [null, null, null]],
  ["admin", ["user ASHA", "super all"], [], [null, null, null, null]],
  ["master", ["broker KIRAN", "user ASHA", "broker KIRAN"], ["broker"], ["5", null]],
  ["broker", ["user NOID"], ["user"], ["NOID"]],
  ["user", [], [], []],
] as const)("on the %s screen, %j shows %j and sends %j", (screen, picks, shown, sent) => {
  const filters = pick(screen, picks);
  expect(Object.keys(filters.shown)).toEqual(shown);
  expect(Object.values(lowerIds(LEVEL_SCREENS[screen], filters))).toEqual(sent);
});

// The picked id is always the text "9"; only `numericIds` tells that it arrived as a number.
test.each([
  ["broker", 9, 9],
  ["broker", "9", "9"],
  ["admin", 9, 9],
  ["master", 9, "9"],
] as const)("on the %s screen, a client id received as %j is sent as %j", (screen, user_id, sent) => {
  const { numericIds } = readLevelBook({ error: "False", standing: [{ user_id }] });
  const filters = { ...pick(screen, ["user ASHA"]), numericIds };
  expect(lowerIds(LEVEL_SCREENS[screen], filters).client_id).toBe(sent);
});

// `withoutIds` looks only at the screen's `resetsFilters`, so the same filters can serve both
// cases.
test("only the super screen keeps its choices for another account, and it does not send them", () => {
  const filters = pick("super", ["broker KIRAN"]);
  expect(withoutIds(LEVEL_SCREENS.super, filters)).toEqual({ shown: filters.shown, sent: {} });
  expect(withoutIds(LEVEL_SCREENS.master, filters)).toEqual(NO_FILTERS);
});
