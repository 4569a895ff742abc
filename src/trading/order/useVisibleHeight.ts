import { useSyncExternalStore } from "react";

function onChange(hear: () => void): () => void {
  window.visualViewport?.addEventListener("resize", hear);
  return () => window.visualViewport?.removeEventListener("resize", hear);
}

/** The height that a phone's on-screen keyboard leaves of the window. */
export const useVisibleHeight = (): number =>
  useSyncExternalStore(onChange, () => window.visualViewport?.height ?? window.innerHeight);
