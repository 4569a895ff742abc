/*
 * Checks that an empty position in any form counts as none, while a symbol id of 0 still counts as
 * a held position.
 */
import { expect, test } from "vitest";
import type { PositionFields } from "@/core/api/records";
import { readInstrument } from "@/core/symbols/instruments";
import { standingOf } from "./figures";

test.each([
  [null, false],
  ["", false],
  [[], false],
  [{}, false],
  [{ symbol_id: 0, qty: "5" }, true],
])("a row with the position %j", (standing, isHeld) => {
  expect(standingOf(readInstrument({ standing: standing as PositionFields })) !== undefined).toBe(isHeld);
});
