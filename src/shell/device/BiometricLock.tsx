import { LazyBoundary, lazyView } from "@/core/lazy";
import { isPhoneApp } from "@/core/platform/platform";

const BiometricLockScreen = lazyView(() => import("./BiometricLockScreen"));

/** In the phone app nothing is shown until it is known whether the app is locked. */
export function BiometricLock() {
  if (!isPhoneApp()) return null;
  return (
    <LazyBoundary fallback={<div className="fixed inset-0 z-[2999999] bg-[#0B0E14]" />}>
      <BiometricLockScreen />
    </LazyBoundary>
  );
}
