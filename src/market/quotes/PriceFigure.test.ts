/*
 * Checks which way a price moved and whether the move is large enough to last.
 */
import { expect, test } from "vitest";
import { moveOf } from "./PriceFigure";

// A rise of 0.1 does not last, one of 0.15 does.
test.each([
  ["the first price", undefined, 100, undefined, false],
  ["a price after none", 0, 100, undefined, false],
  ["the same price", 100, 100, undefined, false],
  ["a small rise", 100, 100.1, "up", false],
  ["a rise of 0.15, which binary holds a hair low", 100.15, 100.3, "up", true],
  ["a large fall", 100, 99, "down", true],
])("%s", (_, before, now, move, lasts) => {
  expect(moveOf(before, now)).toEqual({ move, lasts });
});
