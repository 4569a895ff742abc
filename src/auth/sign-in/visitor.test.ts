/*
 * Checks that a position from the IP lookup that arrives after the device's own fix leaves the
 * stored fix alone.
 */
import { afterEach, expect, test, vi } from "vitest";
import { storedLocation } from "@/core/device/location";
import { findPosition } from "@/core/device/presence";
import { setPlatform } from "@/core/platform/platform";
import { findPlace } from "./visitor";

afterEach(() => {
  setPlatform();
  vi.unstubAllGlobals();
});

test("a late position from the IP lookup does not replace the fix of the sign-in screen", async () => {
  // Keeps the resolver of the pending lookup, so the test decides when it answers.
  let answerLookup = (_: Response) => {};
  vi.stubGlobal(
    "fetch",
    () =>
      new Promise((resolve) => {
        answerLookup = resolve;
      }),
  );
  setPlatform({
    location: {
      checkPermissions: async () => ({ location: "prompt" }),
      requestPermissions: async () => ({ location: "granted" }),
      getCurrentPosition: async () => ({ coords: { latitude: 23, longitude: 72, accuracy: 10 } }),
    },
  });
  const searches = [findPosition(), findPlace(() => {})];
  // The lookup is released only once the fix is stored, which makes 19 arrive after 23.
  await vi.waitFor(() => expect(storedLocation()?.latitude).toBe(23));
  answerLookup(Response.json({ latitude: 19, longitude: 73 }));
  await Promise.all(searches);
  expect(storedLocation()?.latitude).toBe(23);
});
