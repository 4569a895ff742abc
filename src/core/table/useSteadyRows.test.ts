/*
 * Checks the order in which useSteadyRows shows its rows when a list loads again under a hand. The
 * helper show renders the hook and returns functions that replace its props, while NONE, move,
 * REST and LEFT put the pointer into the state a case needs before the load. Rows are written as
 * one-letter ids, so "a(b)cn" means a, the removed b, c and the new n.
 */
import { act, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { useSteadyRows } from "./useSteadyRows";

interface Row {
  id: string;
  figure: number;
}
const rowsOf = (ids: string, figure: number): Row[] => [...ids].map((id) => ({ id, figure }));
const idOf = ({ id }: Row) => id;

let list: HTMLElement;
beforeEach(() => {
  vi.useFakeTimers();
  // The hook measures its holds with performance.now and ends them with setTimeout, so both must
  // follow the same faked clock.
  vi.spyOn(performance, "now").mockImplementation(() => Date.now());
  list = document.body.appendChild(document.createElement("ul"));
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
  list.remove();
});

const wait = (time: number) => act(() => void vi.advanceTimersByTime(time));
const move = () => list.dispatchEvent(new PointerEvent("pointermove", { pointerType: "mouse" }));
const leave = () => list.dispatchEvent(new PointerEvent("pointerleave", { pointerType: "mouse" }));

function show(ids: string) {
  let props = { rows: rowsOf(ids, 1), load: { asked: "this week", receivedAt: 1 } };
  const { result, rerender } = renderHook(
    ({ rows, load }) => useSteadyRows(rows, idOf, { current: list }, load),
    { initialProps: props },
  );
  // Keeping the old load by default leaves receivedAt as it is, which the hook takes for a change
  // by the user.
  const render = (rows: Row[], load = props.load) => {
    props = { rows, load };
    rerender(props);
  };
  return {
    load: (next: string, asked = "this week") =>
      render(rowsOf(next, 2), { asked, receivedAt: props.load.receivedAt + 1 }),
    /** What the user does himself needs no answer. */
    sort: (next: string) => render(rowsOf(next, 2)),
    renderAgain: () => render([...props.rows]),
    /** Removed rows are in brackets. */
    shown: () => {
      const { rows, gone } = result.current;
      return rows.map((row) => (gone.has(row) ? `(${row.id})` : row.id)).join("");
    },
    rows: () => result.current.rows,
  };
}

const NONE = () => {};
/**
 * Two seconds exceed the 1500 ms for which a hand counts as on its way, so only the mouse's
 * presence still holds the order.
 */
const REST = () => {
  move();
  wait(2000);
};
const LEFT = () => {
  REST();
  leave();
};

// With a resting mouse, "cnab" over "abc" ties n to c, and the known order a, b, c then gives
// "abcn".
test.each([
  ["without a hand, another order", NONE, "cab", "cab"],
  ["without a hand, a new and a removed row", NONE, "nca", "nca"],
  ["a moving hand, another order", move, "cab", "abc"],
  ["a moving hand, a new and a removed row", move, "nca", "a(b)cn"],
  ["a resting mouse, another order", REST, "cab", "abc"],
  ["a resting mouse, a new first row", REST, "nabc", "nabc"],
  ["a resting mouse, a new row behind the one that precedes it", REST, "cnab", "abcn"],
  ["a resting mouse, a removed row", REST, "ca", "ac"],
  ["a mouse that has left", LEFT, "cab", "cab"],
])("%s", (_, prepare, next, shown) => {
  const steady = show("abc");
  prepare();
  steady.load(next);
  expect(steady.shown()).toBe(shown);
  expect(steady.rows().find(({ id }) => id === "a")?.figure).toBe(next.includes("a") ? 2 : undefined);
});

test("rows hold still for five seconds at most, then they stand as they are given", () => {
  // After 1500 ms the hand counts as resting and b goes, which gives "nac"; after 5000 ms the
  // given "nca" appears. The later load starts a hold of its own against that order.
  const steady = show("abc");
  move();
  steady.load("nca");
  expect(steady.shown()).toBe("a(b)cn");
  wait(2000);
  expect(steady.shown()).toBe("nac");
  wait(3100);
  expect(steady.shown()).toBe("nca");
  // The next change is another one.
  steady.load("anc");
  expect(steady.shown()).toBe("nca");
});

test("a hand that never rests holds them no longer", () => {
  const steady = show("abc");
  move();
  steady.load("cab");
  // Thirteen steps of 400 ms pass the limit of 5000 ms, while no pause reaches 1500 ms.
  for (let time = 0; time < 5200; time += 400) {
    move();
    wait(400);
  }
  expect(steady.shown()).toBe("cab");
});

test("the same rows in a new array end no hold, and a mouse that leaves does", () => {
  const steady = show("abc");
  move();
  steady.load("nca");
  steady.renderAgain();
  expect(steady.shown()).toBe("a(b)cn");
  act(() => void leave());
  expect(steady.shown()).toBe("nca");
});

test("what the user does himself shows at once, and so does the answer for another period", () => {
  const steady = show("abc");
  move();
  steady.load("nca");
  steady.sort("can");
  expect(steady.shown()).toBe("can");
  steady.load("ca", "last week");
  expect(steady.shown()).toBe("ca");
});
