/*
 * Covers the three sources of a position: the device, the stored one and the IP lookup. The
 * platform, the store and the clock are shared between tests and put back after each one. The
 * device cases count permission prompts as well as results, since a prompt at the wrong moment is
 * a failure even when the position is right.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { Location } from "../platform/bridge";
import { setPlatform } from "../platform/platform";
import { deviceStore } from "../platform/storage";
import { ipLocation, locate, storedLocation, storeLocation } from "./location";

afterEach(() => {
  vi.useRealTimers();
  setPlatform();
  deviceStore.clear();
});

const coords = { latitude: 23, longitude: 72.5, accuracy: 12.4 };
/**
 * Takes the permission held at first and the user's answer if asked. Each call makes new spies, so
 * the prompt counts of the cases stay apart.
 */
function location(permission: "prompt" | "granted" | "denied", answer: "granted" | "denied" = "denied") {
  return {
    checkPermissions: vi.fn(async () => ({ location: permission })),
    requestPermissions: vi.fn(async () => ({ location: answer })),
    getCurrentPosition: vi.fn(async () => ({ coords })),
  } satisfies Location;
}

// The second case would be granted if asked, but without "ask" no prompt may appear. A permission
// already denied is not asked for again, even with "ask".
test.each([
  [location("granted"), false, coords, 0],
  [location("prompt", "granted"), false, undefined, 0],
  [location("prompt", "granted"), true, coords, 1],
  [location("prompt", "denied"), true, undefined, 1],
  [location("denied"), true, undefined, 0],
])(
  "locates only with permission, and asks for it only when told to (%#)",
  async (native, ask, found, asked) => {
    setPlatform({ kind: "phone", location: native });
    expect(await locate({ ask })).toEqual(found);
    expect(native.requestPermissions).toHaveBeenCalledTimes(asked);
  },
);

test("no geolocation and a failing one are no position", async () => {
  setPlatform({});
  expect(await locate({ ask: true })).toBeUndefined();
  setPlatform({
    location: { ...location("granted"), getCurrentPosition: () => Promise.reject(new Error()) },
  });
  expect(await locate({ ask: true })).toBeUndefined();
});

test("the old placeholder position counts as none and is removed", () => {
  // Both coordinates are within 0.01 of the placeholder: 27.1833 - 27.18 = 0.0033, and 78.02 -
  // 78.0167 = 0.0033. With longitude 72 below, only the latitude is near, so that position counts.
  storeLocation({ latitude: 27.18, longitude: 78.02 });
  expect(storedLocation()).toBeUndefined();
  // Reading is what removes the entry, so this has to follow storedLocation.
  expect(deviceStore.get("user_location")).toBeNull();
  storeLocation({ latitude: 27.18, longitude: 72 });
  expect(storedLocation()).toMatchObject({ latitude: 27.18, accuracy: 0, source: "gps" });
});

test("the address is looked up again after a minute, for the device may have moved", async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  setPlatform({});
  const addresses = ["1.1.1.1", "2.2.2.2"];
  vi.stubGlobal("fetch", async () => Response.json({ ip: addresses.shift() }));
  const found = [];
  // The waits add up to 0, 59 and 60 seconds. The second call still shares the first answer; the
  // third falls exactly on the end of the minute, which already counts as expired.
  for (const wait of [0, 59_000, 1000]) {
    vi.setSystemTime(Date.now() + wait);
    found.push((await ipLocation())?.ip);
  }
  expect(found).toEqual(["1.1.1.1", "1.1.1.1", "2.2.2.2"]);
});
