/*
 * Gathers what other features import from the shell, and puts two of its screens behind dynamic
 * imports.
 */
import { lazyView } from "@/core/lazy";

export { changePassword } from "./actions";
export { AppFrame } from "./device/AppFrame";
export { BiometricLock } from "./device/BiometricLock";
export { BrandSplash } from "./device/BrandSplash";
export { BrandGlobals } from "./frame/BrandGlobals";
export { DocumentHead } from "./frame/DocumentHead";
export { NotFound } from "./frame/NotFound";

/** Loaded on demand, so that the sign-in page stays small. */
export const SessionGate = lazyView(
  () => import("./gates/SessionGate").then((gate) => ({ default: gate.SessionGate })),
  { isScreen: true },
);

/**
 * Needs no mapping like the one above, because the module itself has a default export.
 */
export const ConfigErrorScreen = lazyView(() => import("./device/ConfigErrorScreen"));
