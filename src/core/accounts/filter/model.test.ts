/*
 * Pins down how the level filter collects options, narrows rows and carries choices from level to
 * level. The tests share four rows built through `readChain`, and the expected values rest on the
 * order and spelling of those rows. A test that needs another row puts it in a new array, so the
 * shared ones stay as they are.
 */
import { expect, test } from "vitest";
import { readChain } from "../chain";
import { LEVEL } from "../levels";
import { buildLevelOptions, chooseLevel, filterByLevels } from "./model";

const row = (master: [number, string], broker: [number, string], id: string, username: string) => ({
  chain: readChain({
    master_id: master[0],
    master_username: master[1],
    broker_id: broker[0],
    broker_username: broker[1],
  }),
  client: { id, username, name: "" },
});

/**
 * "ravi" and "RAVI " must merge into one master, and the broker names "0" and "" must yield no
 * option. "dev" and "Dev" both become DEV; the first row wins, so id 12 is offered and 99 is not.
 */
const rows = [
  row([2, "ravi"], [5, "kiran"], "10", "zoya"),
  row([2, "RAVI "], [0, "0"], "11", "asha"),
  row([3, "meera"], [0, ""], "12", "dev"),
  row([3, "meera"], [0, ""], "99", "Dev"),
];
const RAVI = { name: "RAVI", id: "2" };
const KIRAN = { name: "KIRAN", id: "5" };

test.each([
  ["master", {}, ["MEERA 3", "RAVI 2"]],
  ["master", { master: RAVI }, ["MEERA 3", "RAVI 2"]],
  ["broker", {}, ["KIRAN 5"]],
  ["user", {}, ["ASHA 11", "DEV 12", "ZOYA 10"]],
  ["user", { master: RAVI }, ["ASHA 11", "ZOYA 10"]],
  ["user", { master: RAVI, broker: KIRAN }, ["ZOYA 10"]],
] as const)("the %s options under %o", (key, choices, expected) => {
  expect(buildLevelOptions(rows, LEVEL[key], choices).map(({ name, id }) => `${name} ${id}`)).toEqual(
    expected,
  );
});

test("a choice without an id does not match the rows that lack the level", () => {
  // Only the name can match here. Without the check for an empty id, a row whose broker id is ""
  // would pass too.
  expect(filterByLevels(rows, { broker: { name: "KIRAN", id: "" } })).toEqual([rows[0]]);
});

test("a choice clears the levels below it unless they are to be kept", () => {
  const choices = { master: RAVI, broker: KIRAN };
  // `toStrictEqual` also fails on a key that holds `undefined`, so an emptied level has to be
  // absent.
  expect(chooseLevel(choices, "master", undefined)).toStrictEqual({});
  expect(chooseLevel(choices, "master", undefined, true)).toStrictEqual({ broker: KIRAN });
  expect(chooseLevel({ master: RAVI }, "broker", KIRAN)).toStrictEqual(choices);
});

test("code order puts names with a capital first", () => {
  const mixed = [...rows, row([3, "meera"], [0, ""], "13", "Tara")];
  const names = buildLevelOptions(mixed, LEVEL.user, {}, { inCodeOrder: true }).map(({ name }) => name);
  // The sort compares the names as the rows write them: "Tara" starts with code 84, "asha" with
  // 97.
  expect(names).toEqual(["TARA", "ASHA", "DEV", "ZOYA"]);
});

test("a client without a user name can be offered by its id, and is then found by it", () => {
  const nameless = row([3, "meera"], [0, ""], "42", "");
  expect(buildLevelOptions([nameless], LEVEL.user)).toEqual([]);
  const [user] = buildLevelOptions([nameless], LEVEL.user, {}, { idAsName: true });
  expect(user?.name).toBe("42");
  // The row's own name is blank, so it is the id "42" that matches.
  expect(filterByLevels([...rows, nameless], { user })).toEqual([nameless]);
});
