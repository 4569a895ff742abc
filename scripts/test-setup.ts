import { configure } from "@testing-library/react";
import { afterAll, vi } from "vitest";

// Below the limit of a test, so that a failure names what was waited for.
const LONGEST_WAIT = 20_000;
configure({ asyncUtilTimeout: LONGEST_WAIT });
const { waitFor, waitUntil } = vi;
vi.waitFor = (callback, options = LONGEST_WAIT) => waitFor(callback, options);
vi.waitUntil = (callback, options = LONGEST_WAIT) => waitUntil(callback, options);

/** happy-dom loads no pictures. */
class LoadedImage {
  set onload(tell: () => void) {
    tell();
  }
}
Object.assign(globalThis, { Image: LoadedImage });

// Intervals can outlive the page, and must not take a fake clock for a machine that slept.
afterAll(() => {
  vi.useRealTimers();
});
