/*
 * Feeds single wheel events to `wheelMove` and checks that each becomes either a turn in notches
 * or a sideways stroke in pixels.
 */
import { expect, test } from "vitest";
import { wheelMove } from "./wheel";

const still = { deltaX: 0, deltaY: 0, deltaMode: 0, ctrlKey: false };

// Three lines equal 100 pixels, one full notch; -120 pixels would be -1.2 and is clamped to -1.
test.each([
  ["a notch of a mouse wheel", { deltaY: 100 }, 1, 0],
  ["a notch on a system with larger ones", { deltaY: -120 }, -1, 0],
  ["a notch in lines", { deltaY: 3, deltaMode: 1 }, 1, 0],
  ["a trackpad", { deltaY: -4, deltaX: 1 }, -0.04, 0],
  ["a pinch", { deltaY: -2, ctrlKey: true }, -0.2, 0],
  ["a notch with the control key", { deltaY: 100, ctrlKey: true }, 1, 0],
  ["a sideways stroke", { deltaY: 3, deltaX: -12 }, 0, -12],
])("%s", (_, event, turn, sideways) => {
  expect(wheelMove({ ...still, ...event })).toEqual({ turn, sideways });
});
