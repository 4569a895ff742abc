import type { ReactNode } from "react";
import { LazyBoundary } from "@/core/lazy";
import { CrashBoundary } from "./CrashBoundary";

/** One overlay's download or crash does not affect the others. */
export const Host = ({ children }: { children: ReactNode }) => (
  <CrashBoundary overPage>
    <LazyBoundary fallback={null}>{children}</LazyBoundary>
  </CrashBoundary>
);
