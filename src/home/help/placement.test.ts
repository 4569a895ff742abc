/*
 * Checks the placement arithmetic with fixed boxes, without a DOM: first the exact spot for each
 * side the bubble can take, then that it stays inside a small window wherever the target lies.
 */
import { expect, test } from "vitest";
import { placeBubble, spotlightAround } from "./placement";

const BUBBLE = { width: 340, height: 180 };
const VIEW = { width: 1000, height: 600 };
const box = (top: number, left: number, width: number, height: number) => ({ top, left, width, height });

// The bubble needs 180 + 14 + 8 = 202 pixels of height. A spotlight ending at 358 + 40 = 398
// leaves exactly 202 of 600; one pixel lower leaves 201, so the bubble goes above, at 359 - 14 -
// 180 = 165.
test.each([
  ["centred without a target", undefined, { top: 210, left: 330 }],
  [
    "below, when that just fits",
    box(358, 450, 100, 40),
    { top: 412, left: 330, pointer: { edge: "top", left: 163 } },
  ],
  [
    "above, with one pixel less",
    box(359, 450, 100, 40),
    { top: 165, left: 330, pointer: { edge: "bottom", left: 163 } },
  ],
  ["inside the left edge", box(0, 0, 20, 20), { top: 34, left: 12, pointer: { edge: "top", left: 16 } }],
  ["inside the right edge", box(0, 980, 20, 20), { top: 34, left: 648, pointer: { edge: "top", left: 310 } }],
  ["right of a tall target", box(100, 0, 300, 400), { top: 210, left: 314 }],
  ["left of a tall target", box(-900, 700, 300, 1400), { top: 12, left: 346 }],
  ["at the foot, over a target that fills the window", box(0, 0, 1000, 600), { top: 396, left: 330 }],
])("the bubble stands %s", (_, spotlight, placement) => {
  expect(placeBubble(spotlight, BUBBLE, VIEW)).toEqual(placement);
});

test.each([
  ["below the window", 2400, 20, false],
  ["above the window", -300, 20, false],
  ["beside the window", 200, 400, false],
  ["partly in the window", 550, 20, true],
])("the bubble stays within reach when its target is %s", (_, top, left, hasSpotlight) => {
  // The bubble's 296 is this width less a margin of 12 on either side.
  const phone = { width: 320, height: 568 };
  const spotlight = spotlightAround(box(top, left, 100, 40), phone);
  expect(spotlight !== undefined).toBe(hasSpotlight);
  const bubble = placeBubble(spotlight, { width: 296, height: 180 }, phone);
  expect(bubble.top).toBeGreaterThanOrEqual(0);
  expect(bubble.top + 180).toBeLessThanOrEqual(phone.height);
});
