import { useEffect, useEffectEvent } from "react";

/** Calls the latest `listener` when the window regains the focus. */
export function useWindowFocus(listener: () => void): void {
  const latest = useEffectEvent(listener);
  useEffect(() => {
    const onFocus = () => latest();
    window.addEventListener("focus", onFocus);
    return () => window.removeEventListener("focus", onFocus);
  }, []);
}
