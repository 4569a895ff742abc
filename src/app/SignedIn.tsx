import { UserRole } from "@/core/roles";
import { SupportButton } from "@/home";
import { SessionGate } from "@/shell";
import { Host } from "./Host";
import { Hosts, OrderPanelHost } from "./Hosts";
import { preloadStart, ScreenRoutes } from "./ScreenRoutes";
import { TerminalLayout } from "./terminal-layout";

const corner = (
  <Host>
    <SupportButton />
  </Host>
);

/** The signed-in application. Loaded on demand, so that the sign-in page stays small. */
export default function SignedIn() {
  return (
    <SessionGate
      screens={<ScreenRoutes />}
      hosts={<Hosts />}
      corner={corner}
      layout={TerminalLayout && <TerminalLayout />}
    />
  );
}

/** The frame, a client's first screen and the panel that its prices open. The build puts them into two files. */
export const preloadFrame = () =>
  Promise.all([SessionGate.preload(), preloadStart(UserRole.client), OrderPanelHost.preload()]);

export const preloadHome = () => preloadStart(UserRole.master);
