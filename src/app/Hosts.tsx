import { lazy, type ReactNode, Suspense } from "react";
import { NoticeHosts } from "@/admin";
import { importWithRetry } from "@/core/lazy";
import { isStaff } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { HelpGuideHost, SupportButton } from "@/home";
import { EditUserHost } from "@/workspace";
import { CrashBoundary } from "./CrashBoundary";
import { TerminalLayout } from "./terminal-layout";

const trading = () => importWithRetry(() => import("@/trading"));
const OrderPanelHost = lazy(async () => ({ default: (await trading()).OrderPanelHost }));
const TradeAlertPopup = lazy(async () => ({ default: (await trading()).TradeAlertPopup }));

// A static import of `@/finance` would add its ledger posting to the sign-in page's script.
const BillDownloadProgress = lazy(async () => {
  const finance = await importWithRetry(() => import("@/finance"));
  return { default: () => <finance.BillDownloadProgress /> };
});

/** One overlay's download or crash does not affect the others. */
const Host = ({ children }: { children: ReactNode }) => (
  <CrashBoundary overPage>
    <Suspense fallback={null}>{children}</Suspense>
  </CrashBoundary>
);

/** Overlays that are mounted on every screen of the frame. */
export function Hosts() {
  const role = useSession((session) => session.role);
  return (
    <>
      <Host>
        <OrderPanelHost />
      </Host>
      <Host>
        <EditUserHost />
      </Host>
      <Host>
        <NoticeHosts />
      </Host>
      <Host>{isStaff(role) && <BillDownloadProgress />}</Host>
      <Host>
        {/* The guides point at the frame's menus and screens, which a trading layout does not have. */}
        <HelpGuideHost autoStarts={!TerminalLayout} />
      </Host>
    </>
  );
}

/** Pop-ups that are mounted for the whole session, also at the gates and without the frame. */
export const Alerts = () => (
  <Host>
    <TradeAlertPopup />
  </Host>
);

export const SupportCorner = () => (
  <Host>
    <SupportButton />
  </Host>
);
