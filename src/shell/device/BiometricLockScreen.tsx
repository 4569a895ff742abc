import { useEffect, useEffectEvent, useState } from "react";
import { onVisible } from "@/core/channel/channel";
import { BiometricService } from "@/core/device/biometrics";
import { getPlatform, onNativeEvent } from "@/core/platform/platform";
import { getSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import { BiometricLockView } from "./BiometricLockView";

/** The app does not lock again within this time after an unlock. */
const GRACE = 10_000;

const isDue = (): boolean =>
  BiometricService.isEnabled() &&
  !BiometricService.isAuthenticating &&
  // Whoever sets the clock back must not get in without the lock.
  Math.abs(Date.now() - BiometricService.lastAuthSuccessTime) >= GRACE;

/** Locks the phone app at start-up and on every return to the foreground, if the user has enabled that. */
export default function BiometricLockScreen() {
  const [isLocked, show] = useState(BiometricService.isEnabled);
  const setLocked = (on: boolean) => {
    BiometricService.isOpen = !on;
    show(on);
  };
  useSignal("biometric_status_changed", () => setLocked(BiometricService.isEnabled()));
  useSignal("auth_state_changed", () => {
    if (!getSession().token || !BiometricService.isEnabled()) setLocked(false);
  });
  const lock = useEffectEvent(() => {
    if (isDue()) setLocked(true);
  });
  useEffect(() => {
    const stops = [
      onNativeEvent(getPlatform().app, "appStateChange", ({ isActive }) => isActive && lock()),
      onVisible(() => lock()),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);
  const unlock = () => {
    BiometricService.lastAuthSuccessTime = Date.now();
    setLocked(false);
  };
  return isLocked && <BiometricLockView onUnlock={unlock} />;
}
