import { render, screen } from "@testing-library/react";
import { createRoot } from "react-dom/client";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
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
  expect(load).toHaveBeenCalledTimes(asked + 2);
});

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
  vi.useRealTimers();
  // React's test mode shows everything at once.
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", false);
  let arrive = () => {};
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
  await vi.waitFor(() => expect(container.textContent).toBe("FrameLoading"));
  arrive();
  // A few turns of the event loop, where React alone would wait for 300 ms.
  for (let turn = 0; turn < 10; turn++) await new Promise(setImmediate);
  expect(container.textContent).toBe("FramePrices");
  root.unmount();
  vi.unstubAllGlobals();
});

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
  render(
    <LazyBoundary>
      <View />
    </LazyBoundary>,
  );
  await vi.advanceTimersByTimeAsync(1000);
  expect(reload).toHaveBeenCalledTimes(reloads);
  reload.mockRestore();
});
