import { useState } from "react";
import { NoticeHosts, RulesGate } from "@/admin";
import { lazyView } from "@/core/lazy";
import { isStaff, UserRole } from "@/core/roles";
import { acceptRules, mustAcceptRules } from "@/core/session/rules";
import { useSession } from "@/core/session/session";
import { HelpGuideHost } from "@/home";
import { EditUserHost } from "@/workspace";
import { Host } from "./Host";
import { TerminalLayout } from "./terminal-layout";

const OrderPanelHost = lazyView(
  () => import("@/trading").then((trading) => ({ default: trading.OrderPanelHost })),
  { tries: Number.POSITIVE_INFINITY },
);

const StayingOrders = lazyView(
  () => import("@/trading").then((trading) => ({ default: trading.StayingOrders })),
  { tries: Number.POSITIVE_INFINITY },
);

/** The build puts its script into one file with the other overlays of every screen. */
export const preloadOrderPanel = () => OrderPanelHost.preload();

// A static import of `@/finance` would load its ledger posting for clients too.
const BillDownloadProgress = lazyView(
  () => import("@/finance").then(({ BillDownloadProgress }) => ({ default: () => <BillDownloadProgress /> })),
  { tries: Number.POSITIVE_INFINITY },
);

/** Overlays that are mounted on every screen of the frame. */
export function Hosts() {
  const role = useSession((session) => session.role);
  const [isGated, setGated] = useState(mustAcceptRules);
  const accept = () => {
    acceptRules();
    setGated(false);
  };
  return (
    <>
      {/* Without a `Host`, so the frame waits for the gate's script and never appears without the gate. */}
      {isGated && <RulesGate onAccept={accept} />}
      <Host>
        <OrderPanelHost />
      </Host>
      <Host>{!isGated && role === UserRole.client && <StayingOrders />}</Host>
      <Host>
        <EditUserHost />
      </Host>
      <Host>{!isGated && <NoticeHosts />}</Host>
      <Host>{isStaff(role) && <BillDownloadProgress />}</Host>
      <Host>
        {/* The guides point at the frame's menus and screens, which a trading layout does not have. */}
        <HelpGuideHost autoStarts={!TerminalLayout} />
      </Host>
    </>
  );
}
