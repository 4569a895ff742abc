import { expect, test } from "vitest";
import { findBrokers } from "./search";

test.each([
  ["VELMORA_LIVE", ["VELMORA"]],
  ["velmora demo", ["VELMORA"]],
  ["halv22.example", ["HALV22", "Q4HALV"]],
  ["Velm", []],
  [" .-_ ", []],
])("a broker is found only by the full name: %s", (typed, found) => {
  expect(findBrokers(typed).map(({ SERVER }) => SERVER)).toEqual(found);
});
