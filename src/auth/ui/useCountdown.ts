/*
 * Counts down against a fixed end time, not by subtracting ticks.
 */
import { useEffect, useRef, useState } from "react";

/** Seconds that run down to 0. */
export function useCountdown(): [seconds: number, start: (seconds: number) => void] {
  const [seconds, setSeconds] = useState(0);
  const until = useRef(0);
  const isRunning = seconds > 0;
  useEffect(() => {
    if (!isRunning) return;
    // A late tick causes no drift: with 57.2 seconds left it shows 58, whatever was shown before.
    const left = () => setSeconds(Math.max(0, Math.ceil((until.current - Date.now()) / 1000)));
    const timer = setInterval(left, 1000);
    return () => clearInterval(timer);
  }, [isRunning]);
  const start = (from: number) => {
    until.current = Date.now() + from * 1000;
    setSeconds(from);
  };
  return [seconds, start];
}
