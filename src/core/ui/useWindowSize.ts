import { useSyncExternalStore } from "react";
import { isDesktopShell } from "../platform/platform";

function onResize(hear: () => void): () => void {
  window.addEventListener("resize", hear);
  return () => window.removeEventListener("resize", hear);
}

const none = () => 0;

/** The window's inner size in pixels, kept current. */
export function useWindowSize(): [width: number, height: number] {
  const width = useSyncExternalStore(onResize, () => window.innerWidth, none);
  const height = useSyncExternalStore(onResize, () => window.innerHeight, none);
  return [width, height];
}

const isNarrow = (): boolean => window.innerWidth < 1024 && !isDesktopShell();

/** Whether a screen takes its phone form: in a narrow window, but never in the desktop shell. */
export const useIsNarrow = (): boolean => useSyncExternalStore(onResize, isNarrow, () => false);
