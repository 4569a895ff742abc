/*
 * Pins down how readColour parses CSS colours, which layer solidColour picks and where
 * isDarkColour draws its line.
 */
import { expect, test } from "vitest";
import { isDarkColour, readColour, solidColour } from "./SafeAreaTint";

test.each([
  ["rgb(1, 2, 3)", [1, 2, 3, 1]],
  ["rgba(1, 2, 3, 0.5)", [1, 2, 3, 0.5]],
  ["rgb(1 2 3 / 50%)", [1, 2, 3, 0.5]],
  ["linear-gradient(90deg, rgb(9, 8, 7) 0%, #ffffff 100%)", [9, 8, 7, 1]],
  ["#0b0E14", [11, 14, 20, 1]],
  ["#abc", undefined],
  ["none", undefined],
])("reads %s", (source, colour) => {
  expect(readColour(source)).toEqual(colour);
});

test("skips translucent layers", () => {
  // An alpha of 1 at half opacity counts as 0.5 and is passed over, while 0.99 at full opacity
  // clears the limit of 0.98.
  const half = { colour: [1, 1, 1, 1], opacity: 0.5 } as const;
  const solid = { colour: [2, 2, 2, 0.99], opacity: 1 } as const;
  expect(solidColour([half, solid])).toBe(solid.colour);
  expect(solidColour([half])).toBeUndefined();
});

test("a luminance below 140 gets light text", () => {
  expect(isDarkColour([139, 139, 139, 1])).toBe(true);
  expect(isDarkColour([140, 140, 140, 1])).toBe(false);
});
