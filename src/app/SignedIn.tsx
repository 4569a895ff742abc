import { lazyView } from "@/core/lazy";
import type { UserRole } from "@/core/roles";
import { SupportButton } from "@/home";
import { SessionGate } from "@/shell";
import { Host } from "./Host";
import { Hosts } from "./Hosts";
import { preloadStart, ScreenRoutes } from "./ScreenRoutes";
import { TerminalLayout } from "./terminal-layout";

const corner = (
  <Host>
    <SupportButton />
  </Host>
);

const TradeAlertPopup = lazyView(
  () => import("@/trading").then((trading) => ({ default: trading.TradeAlertPopup })),
  { tries: Number.POSITIVE_INFINITY },
);

/** The signed-in application. Loaded on demand, so that the sign-in page stays small. */
export default function SignedIn() {
  return (
    <>
      <SessionGate
        screens={<ScreenRoutes />}
        hosts={<Hosts />}
        corner={corner}
        layout={TerminalLayout && <TerminalLayout />}
      />
      {/* Trade alerts also appear at the gates and over a layout without the frame. */}
      <Host>
        <TradeAlertPopup />
      </Host>
    </>
  );
}

export { preloadOrderPanel } from "./Hosts";

/** The frame and the first screen of a role. */
export const preloadFrame = (role: UserRole) => Promise.all([SessionGate.preload(), preloadStart(role)]);
