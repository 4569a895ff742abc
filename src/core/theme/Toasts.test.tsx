/*
 * Renders the toast area and drives it through `toast` and a fake clock, then checks either the
 * cards on screen or the wider list in `shownToasts`. That store lives at module level and
 * outlasts a test, so each test has to leave it empty. Timed toasts go when the remaining timers
 * run after the test; one with an infinite duration has no timer, so its test must end it itself.
 */
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { adoptBrand } from "../brand/brand";
import { accountOf } from "../session/session";
import { emptyDevice, storeSession } from "../session/testing";
import { shownToasts, toast } from "../toast";
import { ToastNotice, Toasts } from "./Toasts";

beforeEach(() => {
  vi.useFakeTimers();
  render(<Toasts />);
});
// The timers run before the unmount and on the fake clock, since real timers would leave the
// pending toasts in the shared store for the next test.
afterEach(() => {
  act(() => vi.runAllTimers());
  cleanup();
  vi.useRealTimers();
});

/**
 * Counts rendered cards, of which there are two at most, while the store holds up to five.
 */
const cards = () => screen.queryAllByRole("alert");

test.each([
  ["success", 4000],
  ["error", 5000],
  ["warning", 4500],
  ["info", 4000],
] as const)("%s stays %d ms", (kind, duration) => {
  act(() => void toast[kind]("Told"));
  act(() => vi.advanceTimersByTime(duration - 1));
  expect(cards()).toHaveLength(1);
  act(() => vi.advanceTimersByTime(1));
  expect(cards()).toHaveLength(0);
});

test("a toast's time runs only while the window is in sight", () => {
  const visibility = vi.spyOn(document, "visibilityState", "get");
  const after = (state: DocumentVisibilityState, wait: number) => {
    visibility.mockReturnValue(state);
    document.dispatchEvent(new Event("visibilitychange"));
    act(() => vi.advanceTimersByTime(wait));
    return cards().map(({ textContent }) => /before|meanwhile/.exec(textContent ?? "")?.[0]);
  };
  act(() => void toast.success("before"));
  after("visible", 3000);
  after("hidden", 1000);
  // "before" has used 3000 of its 4000 ms and "meanwhile" none, as it starts out of sight. Back in
  // sight, "before" goes after 1000 ms. "meanwhile" outlives 2000 + 1500 ms and goes within the
  // last 1000.
  act(() => void toast.success("meanwhile"));
  expect(after("hidden", 3_600_000)).toEqual(["meanwhile", "before"]);
  expect(after("visible", 2000)).toEqual(["meanwhile"]);
  expect(after("visible", 1500)).toEqual(["meanwhile"]);
  expect(after("visible", 1000)).toEqual([]);
  visibility.mockRestore();
});

test("a loading toast stays until it is dismissed", () => {
  let id = 0;
  act(() => {
    id = toast.loading("Generating");
  });
  act(() => vi.advanceTimersByTime(3_600_000));
  expect(cards()).toHaveLength(1);
  act(() => toast.dismiss(id));
  expect(cards()).toHaveLength(0);
});

test("the newest toast is in sight with a refusal beside it, and up to three wait behind them", () => {
  const inSight = () =>
    cards().map(({ textContent }) => /zero|one|two|three|four|five/.exec(textContent)?.[0]);
  act(() => {
    toast.error("zero", { duration: Number.POSITIVE_INFINITY });
    for (const name of ["one", "two", "three", "four", "five"]) toast.info(name);
  });
  expect(inSight()).toEqual(["five", "zero"]);
  const notice = render(<ToastNotice>A trade</ToastNotice>);
  expect(inSight()).toEqual(["five", "zero"]);
  // The list is newest first, so the last entry is "zero". Without that refusal the notice takes
  // the second place, and "four" gets it only once the notice unmounts.
  act(() => toast.dismiss(shownToasts.getState().at(-1)?.id ?? 0));
  expect(inSight()).toEqual(["five"]);
  notice.unmount();
  expect(inSight()).toEqual(["five", "four"]);
  // The oldest timed one had to go.
  expect(shownToasts.getState().map(({ message }) => message)).toEqual(["five", "four", "three", "two"]);
});

test.each([
  ["VELMORA", true, false],
  ["HALV22", true, true],
  ["TORVANE", false, false],
  ["DUNMARK", false, false],
])("%s has a dismiss button: %s, a progress bar: %s", (brand, hasButton, hasBar) => {
  act(() => adoptBrand(brand));
  act(() => void toast("Told"));
  const dismiss = screen.queryByRole("button", { name: "Dismiss" });
  expect(dismiss !== null).toBe(hasButton);
  expect(document.querySelector("[data-progress]") !== null).toBe(hasBar);
  // The dismiss button has no handler of its own: its click bubbles to the card, which is pressed
  // directly where there is no button.
  fireEvent.click(dismiss ?? (cards()[0] as HTMLElement));
  expect(cards()).toHaveLength(0);
});

test("a repeated error replaces its duplicate, while every success is shown", () => {
  act(() => {
    for (const message of ["Closed", "Too large", "Closed"]) toast.error(message);
    for (const message of ["Bought", "Bought"]) toast.success(message);
  });
  // The third error removes the first "Closed" and goes in front of "Too large"; successes are
  // never compared.
  expect(shownToasts.getState().map(({ message }) => message)).toEqual([
    "Bought",
    "Bought",
    "Closed",
    "Too large",
  ]);
});

test("a lasting toast ends with its session, and is back behind newer ones after the next login", async () => {
  storeSession();
  const texts = () => shownToasts.getState().map(({ message }) => message);
  act(
    () => void toast.warning("No answer came.", { duration: Number.POSITIVE_INFINITY, account: accountOf() }),
  );
  act(() => storeSession({ id: "8" }));
  expect(texts()).toEqual([]);
  // Kept toasts return in a microtask, hence the awaited act. "You logged in." is shown by then,
  // but the kept toast still has its older, smaller id and is sorted behind it.
  await act(async () => {
    storeSession();
    toast("You logged in.");
  });
  expect(texts()).toEqual(["You logged in.", "No answer came."]);
  act(emptyDevice);
  expect(texts()).toEqual(["You logged in."]);
});
