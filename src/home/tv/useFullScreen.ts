import { useEffect, useState } from "react";
import { useBackHandler } from "@/core/overlay/back-button";

const ignore = () => undefined;

/** Whether the screen covers the window. The browser's own full screen is asked for too, but may be refused. */
export function useFullScreen(): [isOn: boolean, toggle: () => void] {
  const [isOn, setOn] = useState(false);
  useEffect(() => {
    if (!isOn) return;
    const follow = () => setOn(Boolean(document.fullscreenElement));
    document.addEventListener("fullscreenchange", follow);
    return () => {
      document.removeEventListener("fullscreenchange", follow);
      if (document.fullscreenElement) document.exitFullscreen().catch(ignore);
    };
  }, [isOn]);
  useBackHandler(isOn, () => setOn(false));

  function toggle() {
    if (isOn) setOn(false);
    else if (document.fullscreenElement) document.exitFullscreen().catch(ignore);
    else {
      document.documentElement.requestFullscreen?.().catch(ignore);
      setOn(true);
    }
  }
  return [isOn, toggle];
}
