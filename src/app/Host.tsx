import { type ReactNode, Suspense } from "react";
import { CrashBoundary } from "./CrashBoundary";

/** One overlay's download or crash does not affect the others. */
export const Host = ({ children }: { children: ReactNode }) => (
  <CrashBoundary overPage>
    <Suspense fallback={null}>{children}</Suspense>
  </CrashBoundary>
);
