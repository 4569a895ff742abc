import { RulesGate } from "@/admin";
import { preloadForms } from "@/auth";
import { requestAhead } from "@/core/api/ahead";
import { lazyView } from "@/core/lazy";
import { isStaff, UserRole } from "@/core/roles";
import { mustAcceptRules } from "@/core/session/rules";
import { getSession } from "@/core/session/session";
import { needsTransactionPassword } from "@/core/session/transaction-password";
import { isStartRoute } from "@/core/start-route";
import { WATCHLIST } from "@/core/symbols/instruments";
import { preloadDashboard } from "@/home";

/** On a slow line, what the start page needs is loaded beside the frame's script, not after it. */
function loadAhead(role: UserRole): void {
  if (role === UserRole.client) requestAhead("watchlist", WATCHLIST);
  if (!isStaff(role)) return;
  void preloadDashboard();
  // Nothing is requested before the transaction password, which the owner always has to enter.
  if (role !== UserRole.owner && !needsTransactionPassword()) requestAhead("home", {});
}

/** The signed-in application, which the sign-in page does without. */
export const SignedIn = lazyView(
  async () => {
    const { isLoggedIn, role = UserRole.client } = getSession();
    if (isLoggedIn && isStartRoute()) loadAhead(role);
    // The frame waits for this gate, which follows most logins.
    const gate = mustAcceptRules() && RulesGate.preload();
    const signedIn = await import("./SignedIn");
    await gate;
    await signedIn.preloadFrame(role);
    return signedIn;
  },
  { isScreen: true },
);

/**
 * Loads the scripts that follow a login, in the order in which they are needed, and between them what the sign-in page
 * opens. What fails is loaded when it renders.
 */
async function preload(): Promise<void> {
  await SignedIn.preload();
  if (getSession().isLoggedIn) return;
  await preloadForms();
  const { preloadFrame, preloadOrderPanel } = await import("./SignedIn");
  await preloadOrderPanel();
  await preloadFrame(UserRole.master);
}

export function preloadWhenIdle(): void {
  if (navigator.connection?.saveData) return;
  const start = () => void preload().catch(() => undefined);
  // Safari has no idle callbacks.
  if ("requestIdleCallback" in window) requestIdleCallback(start);
  else setTimeout(start, 500);
}
