import { useEffect, useState } from "react";
import { useBackHandler } from "@/core/overlay/back-button";

/** A browser may lack full screen or refuse it; the screen then covers the window all the same. */
const ignoreRefusal = (request: Promise<void> | undefined) => void request?.catch(() => {});

export function useFullScreen(): [isFullScreen: boolean, toggle: () => void] {
  const [isFullScreen, setFullScreen] = useState(() => Boolean(document.fullscreenElement));
  useEffect(() => {
    const follow = () => setFullScreen(Boolean(document.fullscreenElement));
    document.addEventListener("fullscreenchange", follow);
    return () => document.removeEventListener("fullscreenchange", follow);
  }, []);

  const toggle = () => {
    ignoreRefusal(
      isFullScreen ? document.exitFullscreen?.() : document.documentElement.requestFullscreen?.(),
    );
    setFullScreen(!isFullScreen);
  };
  useBackHandler(isFullScreen, toggle);
  return [isFullScreen, toggle];
}
