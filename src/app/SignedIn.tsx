import { UserRole } from "@/core/roles";
import { SupportButton } from "@/home";
import { SessionGate } from "@/shell";
import { Host } from "./Host";
import { Hosts, preloadHosts } from "./Hosts";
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

/** What appears first after a client's login. The build puts it into two files. */
export const preloadFrame = () =>
  Promise.all([SessionGate.preload(), preloadHosts(), preloadStart(UserRole.client)]);

export const preloadHome = () => preloadStart(UserRole.master);
