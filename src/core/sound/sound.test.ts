/*
 * Exercises the switch, the volume limits, the choice of voice and blocked audio with `schedule`
 * mocked, so no notes are made. The stub `AudioContext` reports the shared `state`, which a test
 * sets before it plays. Stored values, recorded calls and the page address are reset after each
 * test, since the next one would otherwise start from them.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { deviceStore } from "../platform/storage";
import { isSoundEnabled, playSound, setSoundEnabled, soundFamily } from "./sound";
import { schedule } from "./tones";

// Only `schedule` is replaced: `soundFamily` looks brand keys up in the real `VOICES`.
vi.mock("./tones", async (original) => ({ ...(await original<object>()), schedule: vi.fn() }));

let state = "running";
beforeEach(() => {
  state = "running";
  vi.stubGlobal(
    "AudioContext",
    class {
      /**
       * A getter, because `sound.ts` keeps the first context it creates for all later tests; a
       * plain field would keep the old state.
       */
      get state() {
        return state;
      }
      /**
       * Never settles, so with blocked audio it is the 250 ms sleep in `openOutput` that ends the
       * wait.
       */
      resume = () => new Promise(() => undefined);
    },
  );
});
afterEach(() => {
  deviceStore.clear();
  vi.mocked(schedule).mockClear();
  window.history.replaceState(null, "", "/");
});

// Only an exact "0" turns sounds off; a missing value and even "false" leave them on.
test.each([
  [null, true],
  ["1", true],
  ["false", true],
  ["0", false],
])("`appSound` %s: sounds on is %s", async (stored, on) => {
  if (stored !== null) deviceStore.set("appSound", stored);
  expect(isSoundEnabled()).toBe(on);
  await playSound("buy");
  expect(schedule).toHaveBeenCalledTimes(on ? 1 : 0);
});

test("the switch is kept as 1 and 0", () => {
  setSoundEnabled(false);
  expect(deviceStore.get("appSound")).toBe("0");
  setSoundEnabled(true);
  expect(deviceStore.get("appSound")).toBe("1");
});

test.each([
  [1.5, 1],
  [-1, 0],
  [0.7, 0.7],
])("volume %d plays at %d", async (volume, played) => {
  await playSound("sell", { volume });
  expect(schedule).toHaveBeenCalledWith(expect.anything(), "sell", "VELMORA", played);
});

// A given key must equal a whole key of `VOICES` once in upper case, so "KIV" falls back to
// VELMORA, while in the page's address "kiv" is enough within a longer word.
test.each([
  ["kiventa", "", "KIVENTA"],
  ["KIV", "", "VELMORA"],
  ["constructor", "", "VELMORA"],
  [undefined, "?theme=my-kiv-app", "KIVENTA"],
  [undefined, "?server=q4halv22", "Q4HALV"],
  [undefined, "?theme=velmora-kiv", "VELMORA"],
  [undefined, "?theme=nothing", "VELMORA"],
])("brand key %s on the page %s sounds as %s", (server, query, family) => {
  window.history.replaceState(null, "", `/${query}`);
  expect(soundFamily(server)).toBe(family);
});

test("blocked audio stays silent and does not throw", async () => {
  const warn = vi.spyOn(console, "warn").mockReturnValue();
  state = "suspended";
  await playSound("login");
  expect(schedule).not.toHaveBeenCalled();
  expect(warn.mock.lastCall?.[0]).toBe("[SoundManager] login audio play prevented:");
});
