/*
 * Checks the theme colour and the content box found in tiny pictures written as rows of letters.
 */
import { expect, test } from "vitest";
import { contentBounds, dominantColour } from "./pixels";

/**
 * Alpha 199 in `f` is just under the 200 that a pixel needs to count towards the colour.
 */
const PALETTE: Record<string, number[]> = {
  ".": [0, 0, 0, 0],
  w: [250, 250, 250, 255],
  g: [120, 120, 130, 255],
  r: [255, 0, 0, 255],
  f: [255, 0, 0, 199],
  y: [255, 255, 0, 255],
  b: [67, 90, 189, 255],
};

const picture = (...rows: string[]) => ({
  data: new Uint8ClampedArray([...rows.join("")].flatMap((letter) => PALETTE[letter] ?? [])),
  width: rows[0]?.length ?? 0,
  height: rows.length,
});

// In `bbr` each blue weighs 189 - 67 = 122, so two give 244 and lose to one red of 255. `ry` is a
// tie that the first pixel wins.
test.each([
  ["y", "#aaaa00"],
  ["bwwggg", "#435abd"],
  ["bbr", "#ff0000"],
  ["ry", "#ff0000"],
  ["wgf.", undefined],
])("the theme colour of %s is %s", (row, colour) => {
  expect(dominantColour(picture(row))).toBe(colour);
});

test("transparent and white margins are not content", () => {
  expect(contentBounds(picture("w...", "..gw", ".r..", "wwww"))).toEqual({
    left: 1,
    top: 1,
    width: 2,
    height: 2,
  });
  expect(contentBounds(picture("w.", ".w"))).toBeUndefined();
});
