import { useEffect, useState } from "react";
import { onVisible } from "@/core/channel/channel";
import { BiometricService } from "@/core/device/biometrics";
import { getPlatform, hearNative } from "@/core/platform/platform";
import { getSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import { BiometricLockView } from "./BiometricLockView";

/** Who leaves the app for less than this after an unlock finds it open. */
const GRACE = 10_000;

const isDue = (): boolean =>
  BiometricService.isEnabled() &&
  !BiometricService.isAuthenticating &&
  Date.now() - BiometricService.lastAuthSuccessTime >= GRACE;

/** Covers the phone app at its start and whenever it comes back to the foreground, if its user wants that. */
export default function BiometricLockScreen() {
  const [isLocked, setLocked] = useState(BiometricService.isEnabled);
  useSignal("biometric_status_changed", () => setLocked(BiometricService.isEnabled()));
  useSignal("auth_state_changed", () => {
    if (!getSession().token || !BiometricService.isEnabled()) setLocked(false);
  });
  useEffect(() => {
    const lock = () => {
      if (isDue()) setLocked(true);
    };
    const stops = [
      hearNative(getPlatform().app, "appStateChange", ({ isActive }) => isActive && lock()),
      onVisible(lock),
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
