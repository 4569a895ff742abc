/*
 * Gives a settings screen the state of the biometric lock and a switch for it. Turning the lock on
 * goes through a biometric check first, and both directions end in `store`.
 */
import { useEffect, useState } from "react";
import { BiometricService } from "@/core/device/biometrics";
import { emit } from "@/core/signals";
import { toast } from "@/core/toast";

export interface BiometricLock {
  isSupported: boolean;
  isEnabled: boolean;
  toggle: () => Promise<void>;
}

export function useBiometricLock(): BiometricLock {
  // Stays false until the availability check answers, and also where biometrics are available but
  // not native.
  const [isSupported, setSupported] = useState(false);
  const [isEnabled, setEnabled] = useState(BiometricService.isEnabled);
  useEffect(() => {
    BiometricService.checkAvailability().then(({ isAvailable, isNative }) =>
      setSupported(isAvailable && isNative),
    );
  }, []);

  // The service is written before the signal goes out, so a listener that reads the setting back
  // finds the new value.
  function store(on: boolean) {
    BiometricService.setEnabled(on);
    setEnabled(on);
    emit("biometric_status_changed");
  }

  async function toggle() {
    if (isEnabled) {
      store(false);
      toast.info("Biometric Lock Disabled");
      return;
    }
    // A cancelled or already running check ends silently, and other failures show a toast. The
    // lock stays off in all these cases.
    const result = await BiometricService.authenticate("Verify identity to enable Biometric Lock");
    if (result.success) {
      store(true);
      toast.success("Fingerprint / Face ID Lock Enabled!");
    } else if (result.reason !== "USER_CANCEL" && result.reason !== "ALREADY_AUTHENTICATING") {
      toast.error(result.message || "Biometric verification failed");
    }
  }

  return { isSupported, isEnabled, toggle };
}
