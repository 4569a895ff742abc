import { lazy, Suspense } from "react";
import { isPhoneApp } from "@/core/platform/platform";

const BiometricLockScreen = lazy(() => import("./BiometricLockScreen"));

/** In the phone app nothing is shown until it is known whether the app is locked. */
export function BiometricLock() {
  if (!isPhoneApp()) return null;
  return (
    <Suspense fallback={<div className="fixed inset-0 z-[2999999] bg-[#0B0E14]" />}>
      <BiometricLockScreen />
    </Suspense>
  );
}
