/*
 * Tests how a back action is handed to open layers, to the router or to the platform. Small
 * components hold back handlers and log their names in `done`, while fake timers set the gap
 * between presses. Hardware presses are made by calling the manager, browser gestures by changing
 * the history state and dispatching `popstate`.
 */
import { cleanup, render } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { setPlatform } from "../platform/platform";
import { shownToasts } from "../toast";
import { BackButtonManager, useBackHandler } from "./back-button";

const done: string[] = [];
const navigate = vi.fn();

beforeEach(() => void vi.useFakeTimers({ now: 10_000 }));
// Unmounts the holders before the manager is destroyed, and only then gives back the real timers.
// `done` is emptied in place because the holders close over that same array.
afterEach(() => {
  cleanup();
  BackButtonManager.destroy();
  setPlatform();
  vi.useRealTimers();
  vi.clearAllMocks();
  done.length = 0;
});

interface Held {
  name: string;
  priority?: number;
  declines?: boolean;
}

function Holder({ name, priority, declines }: Held) {
  useBackHandler(
    true,
    () => {
      done.push(name);
      // Only `false` declines. The name is logged before that, so `done` shows who was asked, in
      // order, and not just who took the press.
      return declines ? false : undefined;
    },
    priority,
  );
  return null;
}

const open = (...held: Held[]) => render(held.map((one) => <Holder key={one.name} {...one} />));

/**
 * The default gap of 400 ms is just enough for a press not to be ignored as a repeat of the one
 * before.
 */
function press(after = 400, isHardware = true): boolean {
  vi.advanceTimersByTime(after);
  return BackButtonManager.executeBackAction(isHardware);
}

test.each<{ case: string; held: Held[]; taken: string[] }>([
  {
    case: "the higher band",
    held: [
      { name: "stacked", priority: 25 },
      { name: "sheet", priority: 20 },
    ],
    taken: ["stacked"],
  },
  { case: "the one opened last", held: [{ name: "first" }, { name: "second" }], taken: ["second"] },
  {
    case: "the next one when the top declines",
    held: [
      { name: "sheet", priority: 20 },
      { name: "busy", priority: 30, declines: true },
    ],
    taken: ["busy", "sheet"],
  },
])("back goes to $case", ({ held, taken }) => {
  open(...held);
  expect(press()).toBe(true);
  expect(done).toEqual(taken);
});

test("a second press within 400 ms is ignored, also when the device's clock is set back", () => {
  open({ name: "sheet" });
  press();
  // Only the wall clock jumps back; the time advanced still adds up. The press at 300 ms is
  // swallowed but reported as handled, and the one at 300 + 100 = 400 ms counts.
  vi.setSystemTime(0);
  expect(press(300)).toBe(true);
  expect(done).toEqual(["sheet"]);
  press(100);
  expect(done).toEqual(["sheet", "sheet"]);
});

test("with nothing open the device's button goes one route back, and leaves the app from its start at the second press", () => {
  const exitApp = vi.fn(async () => {});
  setPlatform({
    system: "android",
    kind: "phone",
    app: { exitApp, addListener: async () => ({ remove: async () => {} }) },
  });
  BackButtonManager.init(navigate, { pathname: "/Trade" });
  expect(press(400, false)).toBe(false);
  press();
  expect(navigate).toHaveBeenCalledExactlyOnceWith(-1);

  BackButtonManager.init(navigate, { pathname: "/Home" });
  press();
  expect(shownToasts.getState()[0]?.message).toBe("Press back again to exit");
  // 2500 ms after the warning is too late to leave, so this press counts as a first one again. The
  // next follows it by 1000 ms and exits.
  press(2500);
  expect(exitApp).not.toHaveBeenCalled();
  press(1000);
  expect(exitApp).toHaveBeenCalledOnce();
  expect(navigate).toHaveBeenCalledOnce();
});

// The page stands at `idx` 4, so the steps to return are 4 - 3 = 1, 4 - 2 = 2 and 4 - 5 = -1. An
// entry without a state counts as one step forward.
test.each([
  ["back", { idx: 3 }, 1],
  ["two entries back", { idx: 2 }, 2],
  ["forward", { idx: 5 }, -1],
  ["to a typed address", null, -1],
])("a gesture %s closes what is open and returns, and the router sees neither", (_, state, steps) => {
  const router = vi.fn();
  const add = vi.spyOn(window.history, "pushState");
  const go = vi.spyOn(window.history, "go").mockReturnValue();
  // The event carries no state, so the entry is written to `window.history` first. The 400 ms keep
  // the repeat guard from hiding a second close.
  const arriveAt = (entry: unknown) => {
    vi.advanceTimersByTime(400);
    window.history.replaceState(entry, "");
    window.dispatchEvent(new PopStateEvent("popstate"));
  };
  // Added before `init`, so the router must be kept out even when it listened first.
  window.addEventListener("popstate", router);
  window.history.replaceState({ idx: 4 }, "");
  BackButtonManager.init(navigate, { pathname: "/Trade" });
  const { unmount } = open({ name: "sheet" });
  arriveAt(state);
  expect(done).toEqual(["sheet"]);
  expect(go).toHaveBeenCalledExactlyOnceWith(steps);
  // `go` is mocked and moves nothing, so the arrival back at 4 is played by hand. It must neither
  // close a layer nor travel again.
  arriveAt({ idx: 4 });
  expect(done).toEqual(["sheet"]);
  expect(go).toHaveBeenCalledOnce();
  expect(add).not.toHaveBeenCalled();
  expect(router).not.toHaveBeenCalled();

  unmount();
  arriveAt(state);
  expect(go).toHaveBeenCalledOnce();
  expect(router).toHaveBeenCalledOnce();
  window.removeEventListener("popstate", router);
});

test("on the first screen every layer gets an entry behind it, also after the last one was left", () => {
  const add = vi.spyOn(window.history, "pushState");
  const go = vi.spyOn(window.history, "go").mockReturnValue();
  window.history.replaceState({ idx: 0 }, "");
  BackButtonManager.init(navigate, { pathname: "/" });
  // `add` counts over both rounds: the second opening must push a new entry, as the first one's
  // was left.
  for (const times of [1, 2]) {
    const { unmount } = open({ name: "sheet" });
    expect(add).toHaveBeenCalledTimes(times);
    unmount();
    // The router sees no change between two entries of one address.
    window.history.replaceState({ idx: 0 }, "");
    window.dispatchEvent(new PopStateEvent("popstate"));
  }
  expect(go).not.toHaveBeenCalled();
});
