import { useEffect, useEffectEvent } from "react";
import { onVisible } from "../channel/channel";
import { today } from "../format/periods";

/** Calls `begin` once the exchanges' day has changed and the window is in sight. */
export function useNewDay(begin: () => void): void {
  const latest = useEffectEvent(begin);
  useEffect(() => {
    let day = today();
    const check = () => {
      if (document.visibilityState !== "visible" || today() === day) return;
      day = today();
      latest();
    };
    const timer = setInterval(check, 60_000);
    const stop = onVisible(check);
    return () => {
      clearInterval(timer);
      stop();
    };
  }, []);
}
