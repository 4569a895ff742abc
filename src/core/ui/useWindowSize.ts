import { useCallback, useSyncExternalStore } from "react";
import { isDesktopShell } from "../platform/platform";

function onResize(hear: () => void): () => void {
  window.addEventListener("resize", hear);
  return () => window.removeEventListener("resize", hear);
}

/** The window's inner size in pixels, kept current. */
export function useWindowSize(): [width: number, height: number] {
  const width = useSyncExternalStore(onResize, () => window.innerWidth);
  const height = useSyncExternalStore(onResize, () => window.innerHeight);
  return [width, height];
}

/** Whether the window is narrower than so many pixels, by the same measure as the breakpoints of the styles. */
export function useBelow(width: number): boolean {
  const query = `(width < ${width}px)`;
  const subscribe = useCallback(
    (hear: () => void) => {
      const media = window.matchMedia(query);
      media.addEventListener("change", hear);
      return () => media.removeEventListener("change", hear);
    },
    [query],
  );
  return useSyncExternalStore(subscribe, () => window.matchMedia(query).matches);
}

/** Whether a screen takes its phone form: in a narrow window, but never in the desktop shell. */
export const useIsNarrow = (): boolean => useBelow(1024) && !isDesktopShell();
