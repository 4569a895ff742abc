/*
 * Checks how weighted items are laid out as tiles in a box. Small cases compare exact rectangles;
 * the larger ones test rules that hold for each layout: one tile per item, inside the box, with an
 * area in proportion to its weight and no overlap beyond rounding.
 */
import { expect, test } from "vitest";
import { type Placed, squarify } from "./squarify";

const weights = (...all: number[]) => all.map((weight) => ({ weight }));
const places = (tiles: readonly Placed<unknown>[]) => tiles.map(({ x, y, w, h }) => [x, y, w, h]);

// In the last case each tile is due 180,000 square pixels. Two in a row are 600 by 300 and one
// alone is 300 by 600, both with a ratio of 2, and the tie goes to the longer row.
test.each([
  ["nothing", [], 400, 400, []],
  ["no room", [20], 0, 400, []],
  ["one", [20], 300, 200, [[0, 0, 300, 200]]],
  [
    "four alike",
    [20, 20, 20, 20],
    400,
    400,
    [
      [0, 0, 200, 200],
      [0, 200, 200, 200],
      [200, 0, 200, 200],
      [200, 200, 200, 200],
    ],
  ],
  [
    "three alike, where a row of two is as good as a row of one",
    [7, 7, 7],
    900,
    600,
    [
      [0, 0, 600, 300],
      [0, 300, 600, 300],
      [600, 0, 300, 600],
    ],
  ],
])("places %s", (_, all, width, height, expected) => {
  expect(places(squarify(weights(...all), width, height))).toEqual(expected);
});

/**
 * Sixty different weights between 20 and 110, mixed but the same in each run.
 */
const many = Array.from({ length: 60 }, (_, index) => 20 + ((index * 37) % 91));

test.each([
  ["sixty of a market", many, 809, 627],
  ["a low, wide box", many, 1900, 300],
  ["a high, narrow box", many, 280, 1400],
  ["one giant among dwarfs", [100_000, ...many.map(() => 1)], 900, 600],
])("fills the box without overlaps: %s", (_, all, width, height) => {
  const tiles = squarify(weights(...all), width, height);
  expect(tiles).toHaveLength(all.length);
  // Square pixels per unit of weight.
  const scale = (width * height) / all.reduce((sum, weight) => sum + weight, 0);
  for (const { item, x, y, w, h } of tiles) {
    expect(Math.min(x, y)).toBeGreaterThanOrEqual(0);
    // Holds even for a dwarf, which is due only about 5.4 square pixels.
    expect(Math.min(w, h)).toBeGreaterThanOrEqual(1);
    // Whole pixels: each edge may be half a pixel off.
    expect(x + w).toBeLessThanOrEqual(width + 1);
    expect(y + h).toBeLessThanOrEqual(height + 1);
    // Half a pixel off in width changes the area by h / 2, and in height by w / 2; the 1 leaves
    // room for both together.
    expect(Math.abs(w * h - item.weight * scale)).toBeLessThanOrEqual((w + h) / 2 + 1);
  }
  for (const [index, one] of tiles.entries())
    for (const other of tiles.slice(index + 1)) {
      // Negative if there is a gap on this axis. Tiles overlap only where both values are
      // positive, so the smaller one decides.
      const overlapX = Math.min(one.x + one.w, other.x + other.w) - Math.max(one.x, other.x);
      const overlapY = Math.min(one.y + one.h, other.y + other.h) - Math.max(one.y, other.y);
      expect(Math.min(overlapX, overlapY)).toBeLessThanOrEqual(1);
    }
});
