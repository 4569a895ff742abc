/*
 * Checks the size that is written into the root tag of an SVG text, and which texts come back
 * unchanged.
 */
import { expect, test } from "vitest";
import { withSize } from "./canvas";

// In the first row the shorter side 20 scales by 512 / 20 = 25.6, so 40 becomes 1024.
test.each([
  ['<svg viewBox="0 0 40 20">', '<svg width="1024" height="512" viewBox="0 0 40 20">'],
  [
    `<?xml version="1.0"?><svg\nwidth = '100%' id="a>b" height="2em"><g width="3"/>`,
    `<?xml version="1.0"?><svg width="512" height="512" id="a>b"><g width="3"/>`,
  ],
  ['<svg stroke-width="2"/>', '<svg width="512" height="512" stroke-width="2"/>'],
  ['<svg width="40" height="30mm" viewBox="0 0 4 3">', '<svg width="40" height="30mm" viewBox="0 0 4 3">'],
  ["no picture", "no picture"],
])("a vector picture that states no size gets one: %s", (svg, expected) => {
  expect(withSize(svg)).toBe(expected);
});
