/*
 * Drives a `ZoomArea` around one button with pointer, wheel and click events. The steps share one
 * view, so their order matters: each expected zoom builds on the one before.
 */
import { fireEvent, render, screen } from "@testing-library/react";
import { createRef } from "react";
import { expect, test, vi } from "vitest";
import { useViewport, ZoomArea } from "./ZoomArea";

test("a drag pans the view and selects nothing; a press that hardly moves is a click", () => {
  const choose = vi.fn();
  const Area = () => (
    <ZoomArea ref={createRef()} viewport={useViewport()}>
      <button type="button" onClick={choose}>
        GOLD
      </button>
    </ZoomArea>
  );
  render(<Area />);
  const tile = screen.getByText("GOLD");
  // `fireEvent` does not derive a click from the pointer events, so it is sent too. With a
  // `detail` of 0 it would count as a keyboard click and get through even after a drag.
  const press = (by: number) => {
    fireEvent.pointerDown(tile, { button: 0, isPrimary: true, clientX: 100, clientY: 100 });
    fireEvent.pointerMove(tile, { clientX: 100, clientY: 100 + by });
    fireEvent.pointerUp(tile);
    fireEvent.click(tile, { detail: 1 });
  };
  press(5);
  expect(choose).not.toHaveBeenCalled();
  expect(tile.parentElement?.style.transform).toContain("translate(0px, 5px)");
  press(4);
  expect(choose).toHaveBeenCalledOnce();

  const wheel = (move: WheelEventInit, times: number) => {
    for (let turn = 0; turn < times; turn++) fireEvent.wheel(tile, move);
  };
  // 1 + 4 * 0.12 = 1.48.
  wheel({ deltaY: -100 }, 4);
  screen.getByText("148%");
  // Fifty moves of 2 add up to one turn of 100: 1.48 + 0.12 = 1.60.
  wheel({ deltaY: -2 }, 50);
  screen.getByText("160%");
  // A mostly sideways move must not zoom.
  wheel({ deltaX: 40, deltaY: 2 }, 50);
  screen.getByText("160%");
  // 1.60 + 15 * 0.12 would be 3.40, but the zoom stops at 3.
  wheel({ deltaY: -100 }, 15);
  screen.getByText("300%");
  wheel({ deltaY: 100 }, 25);
  screen.getByText("50%");
  // Otherwise a pinch would zoom the page.
  expect(fireEvent.wheel(tile, { deltaY: -2, ctrlKey: true })).toBe(false);
  fireEvent.click(screen.getByTitle("Reset Zoom (100%)"));
  expect(tile.parentElement?.style.transform).toBe("translate(0px, 0px) scale(1)");
});
