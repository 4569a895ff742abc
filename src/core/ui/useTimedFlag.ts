import { useEffect, useState } from "react";

/** A flag that turns itself off after `duration` milliseconds. */
export function useTimedFlag(duration: number, initial: boolean) {
  const [isOn, setOn] = useState(initial);
  useEffect(() => {
    if (!isOn) return;
    const timer = setTimeout(setOn, duration, false);
    return () => clearTimeout(timer);
  }, [isOn, duration]);
  return [isOn, setOn] as const;
}
