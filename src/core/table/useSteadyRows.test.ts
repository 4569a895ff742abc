import { act, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { useSteadyRows } from "./useSteadyRows";

interface Row {
  id: string;
  figure?: number;
}
const rowsOf = (ids: string, figure?: number): Row[] => [...ids].map((id) => ({ id, figure }));
const idOf = ({ id }: Row) => id;

let list: HTMLElement;
beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  vi.spyOn(performance, "now").mockImplementation(() => Date.now());
  list = document.createElement("ul");
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

function show(ids: string) {
  const { result, rerender } = renderHook(
    ({ rows, arrangement }) => useSteadyRows(rows, idOf, { current: list }, arrangement),
    { initialProps: { rows: rowsOf(ids), arrangement: "by time" } },
  );
  return {
    load: (next: string, arrangement = "by time") => rerender({ rows: rowsOf(next, 2), arrangement }),
    shown: () => result.current.rows.map(idOf).join(""),
    gone: () => [...result.current.gone].map(idOf).join(""),
    rows: () => result.current.rows,
  };
}

function touch(): void {
  const event = new Event("pointermove");
  Object.defineProperty(event, "timeStamp", { value: Date.now() });
  list.dispatchEvent(event);
}

test.each([
  ["another order of the same rows", "cab", "abc"],
  ["a new row, behind the one that precedes it", "cnab", "abcn"],
  ["a new first row", "nabc", "nabc"],
  ["two new rows behind each other", "anmbc", "anmbc"],
  ["a row that is gone", "ca", "ac"],
  ["other rows altogether", "yx", "yx"],
  ["none", "", ""],
])("known rows keep their places when the list loads %s", (_, next, shown) => {
  const steady = show("abc");
  steady.load(next);
  expect(steady.shown()).toBe(shown);
  expect(steady.rows().every(({ figure }) => figure === 2)).toBe(true);
});

test("after a search or another sorting the rows stand as they are given", () => {
  const steady = show("abc");
  steady.load("cab");
  steady.load("cab", "by name");
  expect(steady.shown()).toBe("cab");
});

test("while a hand is in the list every row keeps its place, and a removed one stays", () => {
  const steady = show("abc");
  vi.advanceTimersByTime(5000);
  touch();
  steady.load("nca");
  expect([steady.shown(), steady.gone()]).toEqual(["abcn", "b"]);
  expect(steady.rows()[0]?.figure).toBe(2);
  act(() => void vi.advanceTimersByTime(1000));
  touch();
  act(() => void vi.advanceTimersByTime(1400));
  expect(steady.shown()).toBe("abcn");
  act(() => void vi.advanceTimersByTime(400));
  expect([steady.shown(), steady.gone()]).toEqual(["nac", ""]);
});

test("whoever types a search has left the list, wherever the pointer rests", () => {
  const steady = show("abc");
  vi.advanceTimersByTime(5000);
  touch();
  vi.advanceTimersByTime(100);
  const typing = new Event("beforeinput");
  Object.defineProperty(typing, "timeStamp", { value: Date.now() });
  window.dispatchEvent(typing);
  steady.load("ac");
  expect([steady.shown(), steady.gone()]).toEqual(["ac", ""]);
});
