/*
 * Checks what ThemeProvider makes of stored settings, system changes and choices by the user. The
 * helper start fills the storage and renders Reader inside the provider, and Reader copies the
 * context into the shared variable theme at every render. A test therefore reads theme anew after
 * each act, as the setters of an older value still close over the older state. The stubbed
 * matchMedia follows prefersDark, and notifySystemChange plays the system's change event.
 */
import { act, cleanup, render } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { setPlatform } from "../platform/platform";
import { type Theme, ThemeProvider, useTheme } from "./ThemeProvider";

let theme: Theme;
function Reader() {
  theme = useTheme() as Theme;
  return null;
}

function start(stored: Record<string, string> = {}) {
  // The provider reads its settings when it first renders, so they must be stored before.
  for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value);
  render(<Reader />, { wrapper: ThemeProvider });
}

let prefersDark = false;
let notifySystemChange: () => void = () => {};
beforeEach(() => {
  localStorage.clear();
  prefersDark = false;
  vi.stubGlobal("matchMedia", () => ({
    // A getter, so that a later change of prefersDark also reaches a media query already handed
    // out.
    get matches() {
      return prefersDark;
    },
    addEventListener: (_: string, listener: () => void) => {
      notifySystemChange = listener;
    },
    removeEventListener: () => {
      notifySystemChange = () => {};
    },
  }));
});
afterEach(() => {
  cleanup();
  setPlatform();
  vi.unstubAllGlobals();
});

// A stored mode of "?" is ignored and the theme's name decides, while a name such as sepia is kept
// and counts as not dark.
test.each([
  [{}, { themeName: "light", themeMode: "light", fontSize: "normal", navStyle: "drawer" }],
  [{ themeType: "dark" }, { themeName: "dark", themeMode: "dark" }],
  [{ themeType: "dark", themeMode: "?" }, { themeMode: "dark" }],
  [{ themeType: "halloween" }, { themeName: "light", isDark: false }],
  [{ themeType: "sepia" }, { themeName: "sepia", isDark: false }],
  [
    { fontSize: "regular", navStyle: "side" },
    { fontSize: "normal", navStyle: "drawer" },
  ],
  [
    { fontSize: "big", navStyle: "topbar" },
    { fontSize: "big", navStyle: "topbar" },
  ],
])("starts %j as %j", (stored, expected) => {
  start(stored);
  expect(theme).toMatchObject(expected);
  expect(localStorage.getItem("themeType")).toBe(theme.themeName);
});

test("the document carries the theme, its style values and the text size", () => {
  start({ themeType: "dark", fontSize: "small" });
  const root = document.documentElement;
  expect(root.classList.contains("dark")).toBe(true);
  expect(root.style.getPropertyValue("--background")).toBe("#0B0E14");
  expect(root.style.getPropertyValue("--brand-rgb")).toBe("37 99 235");
  expect(root.dataset.fontSize).toBe("small");
  act(() => theme.setThemeMode("light"));
  expect(root.className).toContain("light");
  expect(root.className).not.toContain("dark");
});

test("follows the system until the user chooses", () => {
  start({ themeMode: "auto" });
  prefersDark = true;
  act(() => notifySystemChange());
  expect(theme.themeName).toBe("dark");
  act(() => theme.toggleTheme());
  expect(theme).toMatchObject({ themeName: "light", themeMode: "light" });
  expect(localStorage.getItem("themeMode")).toBe("light");
  // The system still prefers dark here, so the light theme stays only because the user's choice
  // has removed the listener.
  act(() => notifySystemChange());
  expect(theme.themeName).toBe("light");
});

test("an unknown navigation style falls back to the drawer and emits the event", () => {
  start({ navStyle: "topbar" });
  const listener = vi.fn();
  window.addEventListener("nav_style_changed", listener);
  act(() => theme.setNavStyle("?"));
  expect(localStorage.getItem("navStyle")).toBe("drawer");
  expect(listener).toHaveBeenCalledOnce();
});

test("animates a theme change except in the Android app, and never an unchanged theme", () => {
  const startViewTransition = vi.fn((change: () => void) => {
    change();
    // The animation's promise rejects although the change itself has run; left unhandled, the
    // rejection would fail the test run.
    return { ready: Promise.reject(new Error("skipped")) };
  });
  Object.assign(document, { startViewTransition });
  start();
  act(() => theme.changeTheme("light"));
  expect(startViewTransition).not.toHaveBeenCalled();
  act(() => theme.changeTheme("dark"));
  expect(startViewTransition).toHaveBeenCalledOnce();
  setPlatform({ kind: "phone", system: "android" });
  act(() => theme.changeTheme("light"));
  expect(startViewTransition).toHaveBeenCalledOnce();
  expect(theme.themeName).toBe("light");
  // The function was assigned directly, so unstubAllGlobals does not remove it and later tests
  // would inherit it.
  Reflect.deleteProperty(document, "startViewTransition");
});
