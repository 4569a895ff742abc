import { SupportButton } from "@/home";
import { SessionGate } from "@/shell";
import { Host } from "./Host";
import { Hosts } from "./Hosts";
import { ScreenRoutes } from "./ScreenRoutes";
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
