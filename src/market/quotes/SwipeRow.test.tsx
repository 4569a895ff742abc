/*
 * Drives SwipeRow with simulated touches and checks which action a swipe uncovers, and what a tap
 * or a new subject does to an open row. Each test renders through `swipe`, which hands back the
 * uncovered button, the tap spy and a way to reuse the row.
 */
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { SwipeRow } from "./SwipeRow";

afterEach(cleanup);

const trade = { label: "Trade", icon: null, run: vi.fn() };
const remove = { label: "Delete", icon: null, run: vi.fn() };

/** Swipes across the row and returns the action that is revealed. */
function swipe(x: number, y: number, actions: { left?: typeof trade; right?: typeof remove }) {
  const tap = vi.fn();
  const rowOf = (subject: number) => (
    <SwipeRow {...actions} subject={subject} width={80}>
      <button type="button" onClick={tap}>
        GOLD
      </button>
    </SwipeRow>
  );
  const { rerender } = render(rowOf(1));
  const row = screen.getByText("GOLD");
  fireEvent.touchStart(row, { touches: [{ clientX: 100, clientY: 100 }] });
  // Two moves per swipe: for x = 90 the offset goes to 45, then 90, and settles at the width of 80
  // on release.
  for (const part of [0.5, 1])
    fireEvent.touchMove(row, { touches: [{ clientX: 100 + part * x, clientY: 100 + part * y }] });
  fireEvent.touchEnd(row);
  return {
    tap,
    // Rerendering keeps the component's state, so only the changed subject can close the row.
    reuse: () => rerender(rowOf(2)),
    open: screen.queryByTitle("Trade") ?? screen.queryByTitle("Delete"),
  };
}

test.each([
  ["to the right", 90, 10, { left: trade, right: remove }, "Trade"],
  ["to the left", -35, 0, { left: trade, right: remove }, "Delete"],
  ["too short a way", -25, 0, { left: trade, right: remove }, undefined],
  ["down the list", 40, 90, { left: trade, right: remove }, undefined],
  ["to the right, where nobody trades", 90, 0, { right: remove }, undefined],
])("a finger that moves %s", (_, x, y, actions, uncovered) => {
  expect(swipe(x, y, actions).open?.title).toBe(uncovered);
});

test("a tap on an open row only closes it; one on the action runs it", () => {
  const { tap } = swipe(90, 0, { left: trade });
  fireEvent.click(screen.getByText("GOLD"));
  expect([tap.mock.calls.length, screen.queryByTitle("Trade")]).toEqual([0, null]);
  // Without this a second GOLD row would be on the page, and `getByText` throws on two matches.
  cleanup();
  fireEvent.click(swipe(90, 0, { left: trade }).open as HTMLElement);
  // The spy is shared by the whole file and never reset, so this counts every run so far.
  expect(trade.run).toHaveBeenCalledOnce();
});

test("an uncovered action does not pass to the symbol that the row is reused for", () => {
  swipe(-90, 0, { right: remove }).reuse();
  expect(screen.queryByTitle("Delete")).toBeNull();
});
