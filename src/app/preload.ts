import { lazyView } from "@/core/lazy";
import { getSession } from "@/core/session/session";

/** The signed-in application, which the sign-in page does without. */
export const SignedIn = lazyView(async () => {
  const signedIn = await import("./SignedIn");
  await signedIn.preloadFrame();
  return signedIn;
});

/** Loads the scripts that follow a login, in the order in which they are needed. What fails is loaded when it renders. */
async function preload(): Promise<void> {
  await SignedIn.preload();
  const { preloadHome } = await import("./SignedIn");
  if (!getSession().isLoggedIn) await preloadHome();
}

export function preloadWhenIdle(): void {
  if (navigator.connection?.saveData) return;
  const start = () => void preload().catch(() => undefined);
  // Safari has no idle callbacks.
  if ("requestIdleCallback" in window) requestIdleCallback(start);
  else setTimeout(start, 500);
}
