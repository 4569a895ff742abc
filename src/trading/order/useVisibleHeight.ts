/*
 * Gives the height of the visual viewport and renders again when that resizes. Without that API it
 * gives window.innerHeight and subscribes to nothing.
 */
import { useSyncExternalStore } from "react";

function subscribe(listener: () => void): () => void {
  window.visualViewport?.addEventListener("resize", listener);
  return () => window.visualViewport?.removeEventListener("resize", listener);
}

/** The window's height above a phone's on-screen keyboard. */
export const useVisibleHeight = (): number =>
  useSyncExternalStore(subscribe, () => window.visualViewport?.height ?? window.innerHeight);
