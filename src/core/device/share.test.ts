/*
 * Checks the answer of `openShareSheet`: true when the link was shared or the user closed the
 * sheet, false when the caller has to offer another way.
 */
import { afterEach, expect, test, vi } from "vitest";
import { openShareSheet } from "./share";

afterEach(() => vi.unstubAllGlobals());

test.each([
  ["is missing", undefined, false],
  ["took the link", async () => undefined, true],
  ["was closed", () => Promise.reject(new DOMException("Share canceled", "AbortError")), true],
  ["refuses such a link", () => Promise.reject(new TypeError("Invalid URL")), false],
])("when the share sheet %s, the caller learns whether to copy instead", async (_, share, isHandled) => {
  // Without a `share` function the key is left out altogether, because the code tests for its
  // presence.
  vi.stubGlobal("navigator", { userAgent: "", ...(share && { share }) });
  expect(await openShareSheet({ title: "Pay", text: "Pay 500", url: "upi://pay" })).toBe(isHandled);
});
