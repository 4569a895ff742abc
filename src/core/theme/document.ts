import { getPlatform } from "../platform/platform";
import { deviceStore } from "../platform/storage";
import type { Palette } from "./palette";

/** Styles the native status and navigation bars; failures are ignored. */
function styleNativeBars({ background }: Palette, isDark: boolean): void {
  const { system, statusBar, navigationBar } = getPlatform();
  const ignore = () => {};
  if (system === "android") {
    const bars = { statusBarColor: background, navigationBarColor: background, isDark };
    navigationBar?.setSystemBars(bars).catch(ignore);
    statusBar?.setBackgroundColor({ color: background }).catch(ignore);
    navigationBar?.setBackgroundColor({ color: background, darkButtons: !isDark }).catch(ignore);
  }
  statusBar?.setStyle({ style: isDark ? "DARK" : "LIGHT" }).catch(ignore);
}

let transitionsTimer: ReturnType<typeof setTimeout> | undefined;

/** Stores the theme and applies it to the document with transitions off, so that colours don't fade. */
export function applyThemeToDocument(name: string, palette: Palette, shades: Record<string, string>): void {
  const root = document.documentElement;
  const isDark = name === "dark";
  root.classList.add("no-transitions");
  deviceStore.set("themeType", name);
  root.classList.toggle("dark", isDark);
  root.classList.toggle("light", !isDark);
  for (const [key, value] of Object.entries({ ...palette, ...shades })) {
    root.style.setProperty(`--${key}`, value);
  }
  try {
    styleNativeBars(palette, isDark);
  } catch {
    console.warn("Failed to set native status/navigation bar styles");
  }
  clearTimeout(transitionsTimer);
  transitionsTimer = setTimeout(() => root.classList.remove("no-transitions"), 60);
}

export const FONT_SIZES = [
  { value: "small", label: "Small" },
  { value: "normal", label: "Normal" },
  { value: "big", label: "Big" },
] as const;
export type FontSize = (typeof FONT_SIZES)[number]["value"];

/** Sets the text size on the document; "regular" is the value that the inline script in index.html writes. */
export function applyFontSize(size: FontSize): void {
  const root = document.documentElement;
  root.classList.remove("font-size-small", "font-size-regular", "font-size-normal", "font-size-big");
  root.classList.add(`font-size-${size}`);
  root.dataset.fontSize = size;
}

export interface Point {
  clientX: number;
  clientY: number;
}

/**
 * Animates a change as a circle growing from the press. It is instant without view transitions, and in the Android
 * app, which is too slow for them.
 */
export function reveal(change: () => void, from?: Point): void {
  if (getPlatform().system === "android" || !document.startViewTransition) {
    change();
    return;
  }
  const { innerWidth: width, innerHeight: height } = window;
  const x = from?.clientX ?? width / 2;
  const y = from?.clientY ?? height / 2;
  const radius = Math.hypot(Math.max(x, width - x), Math.max(y, height - y));
  const circle = (size: number) => `circle(${size}px at ${x}px ${y}px)`;
  document.startViewTransition(change).ready.then(
    () =>
      document.documentElement.animate(
        { clipPath: [circle(0), circle(radius)] },
        {
          duration: 400,
          easing: "cubic-bezier(0.4, 0, 0.2, 1)",
          pseudoElement: "::view-transition-new(root)",
        },
      ),
    // A skipped transition rejects, but the change itself was applied.
    () => {},
  );
}
