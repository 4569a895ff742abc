/*
 * Runs the retrying import and the lazy view against loaders that fail or succeed at once. Fake
 * timers skip the pauses, while `navigator.onLine`, `fetch` and `location.reload` are replaced, so
 * each test decides what the browser reports.
 */
import { render, screen } from "@testing-library/react";
import { createElement, Suspense } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { importWithRetry, lazyView } from "./lazy";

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
  // The expectation is attached before the clock moves, so the rejection already has a handler
  // when it comes.
  const failed = expect(fetched).rejects.toThrow("Not found");
  await vi.advanceTimersByTimeAsync(60_000);
  isOnline.mockReturnValue(true);
  const asked = load.mock.calls.length;
  await vi.advanceTimersByTimeAsync(60_000);
  await failed;
  // Offline failures leave the 2 tries untouched. Online, the first failure leaves 1 and the
  // second leaves 0, which rejects.
  expect(load).toHaveBeenCalledTimes(asked + 2);
});

test("a preloaded view is there from the first render", async () => {
  const View = lazyView(async () => ({ default: () => "Prices" }));
  await View.preload();
  render(createElement(Suspense, { fallback: "Loading" }, createElement(View)));
  expect(screen.getByText("Prices")).toBeTruthy();
});

// A reload needs an entry script in the fetched page that differs from the document's; the gateway
// page has none.
test.each([
  ["the next release", '<script type="module" src="new.js"></script>', 1],
  ["the same release", '<script type="module" src="old.js"></script>', 0],
  ["a proxy that failed", "<h1>Bad gateway</h1>", 0],
])("a chunk is missing and the server has %s", async (_, page, reloads) => {
  isOnline.mockReturnValue(true);
  document.head.innerHTML = '<script type="module" src="old.js"></script>';
  vi.stubGlobal("fetch", async () => new Response(page));
  const reload = vi.spyOn(location, "reload").mockImplementation(() => undefined);
  const View = lazyView(() => Promise.reject(new Error("Not found")));
  render(createElement(Suspense, undefined, createElement(View)));
  // One second is shorter than the pause of five, so only the first failure has happened.
  await vi.advanceTimersByTimeAsync(1000);
  expect(reload).toHaveBeenCalledTimes(reloads);
  reload.mockRestore();
});
