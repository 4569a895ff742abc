import { useEffect, useState, useSyncExternalStore } from "react";
import { useBackHandler } from "../overlay/back-button";

function onFullScreenChange(listener: () => void): () => void {
  document.addEventListener("fullscreenchange", listener);
  return () => document.removeEventListener("fullscreenchange", listener);
}

export const useIsPageFullScreen = (): boolean =>
  useSyncExternalStore(onFullScreenChange, () => Boolean(document.fullscreenElement));

/** Browsers may lack full screen or refuse it. */
export function setPageFullScreen(isOn: boolean): void {
  const request = isOn ? document.documentElement.requestFullscreen?.() : document.exitFullscreen?.();
  request?.catch(() => undefined);
}

/** Whether a screen covers the window: also where the browser refuses full screen, but no longer than the screen shows. */
export function useFullScreen(): [isOn: boolean, toggle: () => void] {
  const isPageFull = useIsPageFullScreen();
  const [isCovering, setCovering] = useState(false);
  const isOn = isPageFull || isCovering;
  // The browser's own way out ends both.
  useEffect(() => (isPageFull ? () => setCovering(false) : undefined), [isPageFull]);
  useEffect(() => () => setPageFullScreen(false), []);

  const toggle = () => {
    setPageFullScreen(!isOn);
    setCovering(!isOn);
  };
  useBackHandler(isOn, toggle);
  return [isOn, toggle];
}
