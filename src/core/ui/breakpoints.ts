import { useCallback, useSyncExternalStore } from "react";
import { isDesktopShell } from "../platform/platform";

/** The same steps as Tailwind's `sm:`, `md:`, `lg:` and `xl:`, in pixels. */
export const BREAKPOINTS = { sm: 640, md: 768, lg: 1024, xl: 1280 } as const;
export type Breakpoint = keyof typeof BREAKPOINTS;

function onResize(listener: () => void): () => void {
  window.addEventListener("resize", listener);
  return () => window.removeEventListener("resize", listener);
}

/** The window's inner size in pixels, kept current. */
export function useWindowSize(): [width: number, height: number] {
  const width = useSyncExternalStore(onResize, () => window.innerWidth);
  const height = useSyncExternalStore(onResize, () => window.innerHeight);
  return [width, height];
}

/** Whether the window is narrower than a breakpoint. */
export function useBelow(breakpoint: Breakpoint): boolean {
  const query = `(width < ${BREAKPOINTS[breakpoint]}px)`;
  const subscribe = useCallback(
    (listener: () => void) => {
      const media = window.matchMedia(query);
      media.addEventListener("change", listener);
      return () => media.removeEventListener("change", listener);
    },
    [query],
  );
  return useSyncExternalStore(subscribe, () => window.matchMedia(query).matches);
}

/** "Narrow" is about the window alone: below 1024 px, on any platform. */
export const useIsNarrow = (): boolean => useBelow("lg");

/** The "phone layout" is a narrow window outside the desktop shell. For the native app, see `isPhoneApp`. */
export const useIsPhoneLayout = (): boolean => useIsNarrow() && !isDesktopShell();
