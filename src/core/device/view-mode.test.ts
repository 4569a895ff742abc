/*
 * Checks the viewport and style properties that show the desktop page on a touch screen, and when
 * that view is dropped or not offered. The device is simulated through screen size, window
 * proportions and touch points.
 */
import { afterEach, expect, test, vi } from "vitest";
import { setPlatform } from "../platform/platform";
import { deviceStore } from "../platform/storage";
import { emptyDevice, storeSession } from "../session/testing";
import { applyViewportMode, installViewMode, isViewSwitchDevice } from "./view-mode";

afterEach(() => {
  emptyDevice();
  setPlatform();
  vi.unstubAllGlobals();
});

function holdDevice(width: number, height: number, isLandscape: boolean) {
  vi.stubGlobal("screen", { width, height });
  // Only the proportion of these two tells the orientation; the lengths come from `screen`.
  vi.stubGlobal("innerWidth", isLandscape ? 2 : 1);
  vi.stubGlobal("innerHeight", isLandscape ? 1 : 2);
  vi.spyOn(navigator, "maxTouchPoints", "get").mockReturnValue(5);
}

const root = document.documentElement;
const viewport = () => document.querySelector<HTMLMetaElement>('meta[name="viewport"]')?.content;

// The scale is the screen's current width divided by 1280: 390 gives 0.305. Its inverse is 3.279,
// and the height of 844 divided by it gives 2767px. In landscape the longer side is the width, so
// 844 gives 0.659 and 390 becomes 592px.
test.each([
  [390, 844, false, "0.305", "3.279", "2767px"],
  [390, 844, true, "0.659", "1.517", "592px"],
  [768, 1024, false, "0.600", "1.667", "1707px"],
  [1024, 768, true, "0.800", "1.250", "960px"],
])(
  "fits the desk's page on a screen of %d × %d (landscape: %s)",
  (width, height, isLandscape, scale, k, high) => {
    holdDevice(width, height, isLandscape);
    deviceStore.set("desktopView", "1");
    applyViewportMode();
    expect(viewport()).toContain(
      `width=1280, initial-scale=${scale}, minimum-scale=${scale}, maximum-scale=3`,
    );
    expect(root.style.getPropertyValue("--dv-k")).toBe(k);
    expect(root.style.getPropertyValue("--dv-height")).toBe(high);
  },
);

test("a client gets the phone's own layout at the login, whatever is stored", () => {
  holdDevice(390, 844, false);
  deviceStore.set("desktopView", "1");
  installViewMode();
  expect(viewport()).toContain("width=1280");
  // The stored choice is still "1" here; the login alone switches the layout back.
  storeSession();
  expect(viewport()).toContain("width=device-width");
  expect(root.classList.contains("desktop-view")).toBe(false);
  expect(root.style.getPropertyValue("--dv-k")).toBe("");
});

test("the desktop shell on a touch laptop offers no other view", () => {
  holdDevice(390, 844, false);
  expect(isViewSwitchDevice()).toBe(true);
  // Screen and touch points stay the same, so the platform kind alone changes the answer.
  setPlatform({ kind: "desktop" });
  expect(isViewSwitchDevice()).toBe(false);
});
