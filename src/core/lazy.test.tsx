/*
 * Tests lazy views together with their boundary: retries, preloading, the moment a view appears,
 * and what happens when its script is missing. The last table combines the page the server
 * returns, the kind of view and what the user is doing, and expects a reload, a notice or another
 * try. Timers are fake except in the one test that depends on React's own scheduling.
 */
import { act, render, screen } from "@testing-library/react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { whileBusy } from "./api/busy";
import { importWithRetry, LazyBoundary, lazyView } from "./lazy";

// Scripts do not load in this test environment; silence its warning about that.
Reflect.get(window, "happyDOM").settings.handleDisabledFileLoadingAsSuccess = true;
const isOnline = vi.spyOn(navigator, "onLine", "get");
beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

test("retries while offline, and gives up on a missing chunk", async () => {
  const load = vi.fn().mockRejectedValue(new Error("Not found"));
  isOnline.mockReturnValue(false);
  const fetched = importWithRetry(load, 2);
  const failed = expect(fetched).rejects.toThrow("Not found");
  await vi.advanceTimersByTimeAsync(60_000);
  isOnline.mockReturnValue(true);
  const asked = load.mock.calls.length;
  await vi.advanceTimersByTimeAsync(60_000);
  await failed;
  // Counting from `asked` leaves out the offline calls, however many there were.
  expect(load).toHaveBeenCalledTimes(asked + 2);
});

// The text is looked up right after the render without waiting, so the preloaded view must resolve
// synchronously.
test("a preloaded view is there from the first render", async () => {
  const View = lazyView(async () => ({ default: () => "Prices" }));
  await View.preload();
  render(
    <LazyBoundary fallback="Loading">
      <View />
    </LazyBoundary>,
  );
  expect(screen.getByText("Prices")).toBeTruthy();
});

test("a view shows as soon as its script is there, also right after another one", async () => {
  // The loop below awaits `setImmediate`, which would not fire by itself under fake timers.
  vi.useRealTimers();
  // React's test mode shows everything at once.
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", false);
  let arrive = () => {};
  // The promise runs its function at once, so `arrive` is already the real resolver when it is
  // called.
  const arrival = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  const First = lazyView(async () => ({ default: () => "Frame" }));
  const Second = lazyView(() => arrival.then(() => ({ default: () => "Prices" })));
  const container = document.createElement("main");
  const root = createRoot(container);
  root.render(
    <>
      <LazyBoundary>
        <First />
      </LazyBoundary>
      <LazyBoundary fallback="Loading">
        <Second />
      </LazyBoundary>
    </>,
  );
  // The first view must have replaced its fallback by now, because React's delay counts from that
  // change.
  await vi.waitFor(() => expect(container.textContent).toBe("FrameLoading"));
  arrive();
  // A few turns of the event loop, where React alone would wait for 300 ms.
  for (let turn = 0; turn < 10; turn++) await new Promise(setImmediate);
  expect(container.textContent).toBe("FramePrices");
  root.unmount();
  vi.unstubAllGlobals();
});

const SAME = '<script type="module" src="old.js"></script>';
const NEXT = '<script type="module" src="new.js"></script>';
/**
 * Leaves a filled field in the page and returns its removal. The environment computes no layout,
 * so the field is given one rectangle by hand.
 */
const toType = () => {
  const field = document.body.appendChild(document.createElement("input"));
  vi.spyOn(field, "getClientRects").mockReturnValue([new DOMRect()] as unknown as DOMRectList);
  field.value = "UTR 4711";
  field.dispatchEvent(new Event("input", { bubbles: true }));
  return () => field.remove();
};
/**
 * Keeps a task pending until the returned function is called. That function reads `end` only then,
 * so it also works if the task starts later.
 */
const toSend = () => {
  let end = () => {};
  void whileBusy(() => new Promise<void>((resolve) => (end = resolve)));
  return () => end();
};
/**
 * Returns itself, so it serves both as the start and as the end of a case without any activity.
 */
const nothing = () => nothing;

test.each([
  ["a screen of the last release", NEXT, { isScreen: true }, nothing, "reloads"],
  ["a screen, while something is sent", NEXT, { isScreen: true }, toSend, "offers"],
  ["a screen, while a form holds typed text", NEXT, { isScreen: true }, toType, "offers"],
  ["a dialog of the last release", NEXT, {}, nothing, "offers"],
  ["a screen of this release", SAME, { isScreen: true }, nothing, "tries again"],
  ["a screen behind a proxy that failed", "<h1>Bad gateway</h1>", { isScreen: true }, nothing, "tries again"],
])("the script of %s is missing", async (_, page, options, begin, outcome) => {
  isOnline.mockReturnValue(true);
  document.head.innerHTML = SAME;
  vi.stubGlobal("fetch", async () => new Response(page));
  const reload = vi.spyOn(location, "reload").mockImplementation(() => undefined);
  const end = begin();
  const load = vi.fn().mockRejectedValue(new Error("Not found"));
  const View = lazyView(load, options);
  const { unmount } = render(
    <LazyBoundary fallback="Loading">
      <View />
    </LazyBoundary>,
  );
  // Six seconds cover one pause of five: a second try fits in, a third would come only after ten.
  await act(() => vi.advanceTimersByTimeAsync(6000));
  expect(reload).toHaveBeenCalledTimes(outcome === "reloads" ? 1 : 0);
  expect(screen.queryAllByText("There is a new version.")).toHaveLength(outcome === "offers" ? 1 : 0);
  // An outdated release is not retried, so reloading and offering both stop after the first call.
  expect(load).toHaveBeenCalledTimes(outcome === "tries again" ? 2 : 1);
  unmount();
  // Ends the pending task or removes the field, which would otherwise still count in the next
  // case.
  end();
  reload.mockRestore();
});
