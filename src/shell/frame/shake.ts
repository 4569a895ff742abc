import { useEffect, useEffectEvent } from "react";
import { isPhoneApp } from "@/core/platform/platform";

/** The smallest change of acceleration between two samples, gravity included, that counts as a jolt. */
const JOLT = 28;
/** One movement of the hand gives several jolts. */
const SPACING = 250;
const WINDOW = 2000;
const SHAKES = 3;

interface Acceleration {
  x: number | null;
  y: number | null;
  z: number | null;
}

/** Consumes motion samples; true when the last one completes a deliberate shake. */
export function shakeCounter(): (sample: Acceleration, now: number) => boolean {
  let last: [number, number, number] | undefined;
  let shakes: number[] = [];
  return ({ x, y, z }, now) => {
    if (x === null) return false;
    const before = last;
    last = [x, y ?? 0, z ?? 0];
    if (!before) return false;
    const change = Math.hypot(last[0] - before[0], last[1] - before[1], last[2] - before[2]);
    if (change < JOLT) return false;
    shakes = shakes.filter((time) => now - time <= WINDOW);
    if (now - (shakes.at(-1) ?? Number.NEGATIVE_INFINITY) < SPACING) return false;
    shakes.push(now);
    if (shakes.length < SHAKES) return false;
    shakes = [];
    return true;
  };
}

/** Some systems deliver motion events only after a permission prompt, which needs a user gesture. */
function requestMotionPermission(): void {
  const { requestPermission } = DeviceMotionEvent as unknown as {
    requestPermission?: () => Promise<unknown>;
  };
  requestPermission?.call(DeviceMotionEvent).catch(() => undefined);
}

/** Calls the listener when the device is shaken. */
export function useShake(listener: () => void): void {
  const latest = useEffectEvent(listener);
  useEffect(() => {
    if (!("DeviceMotionEvent" in window) || !(isPhoneApp() || navigator.maxTouchPoints > 0)) return;
    const isShaken = shakeCounter();
    const onMotion = ({ accelerationIncludingGravity, acceleration }: DeviceMotionEvent) => {
      const sample = accelerationIncludingGravity ?? acceleration;
      if (sample && isShaken(sample, Date.now())) latest();
    };
    window.addEventListener("devicemotion", onMotion);
    document.addEventListener("touchend", requestMotionPermission, { once: true });
    return () => {
      window.removeEventListener("devicemotion", onMotion);
      document.removeEventListener("touchend", requestMotionPermission);
    };
  }, []);
}
