import { useEffect, useEffectEvent } from "react";

/** Hears that the user comes back to the window; the latest `hear` is the one called. */
export function useWindowFocus(hear: () => void): void {
  const latest = useEffectEvent(hear);
  useEffect(() => {
    const heard = () => latest();
    window.addEventListener("focus", heard);
    return () => window.removeEventListener("focus", heard);
  }, []);
}
