import { lazy, Suspense } from "react";
import { importWithRetry } from "@/core/fetching";
import { useSignal } from "@/core/signals";
import { toast } from "@/core/toast";
import { EditUserHost } from "@/workspace";
import { CrashBoundary } from "./CrashBoundary";

const trading = () => importWithRetry(() => import("@/trading"));
const OrderPanelHost = lazy(async () => ({ default: (await trading()).OrderPanelHost }));
const TradeAlertPopup = lazy(async () => ({ default: (await trading()).TradeAlertPopup }));

/** Placeholders for overlays that are not built yet. */
function ComingHosts() {
  const showToast = () => toast.info("Not available yet. This comes with a later version.");
  useSignal("open_admin_global_alert", showToast);
  return null;
}

/** Overlays that are mounted on every screen of the frame. */
export const Hosts = () => (
  <CrashBoundary overPage>
    <Suspense fallback={null}>
      <OrderPanelHost />
      <ComingHosts />
    </Suspense>
    <CrashBoundary overPage>
      <Suspense fallback={null}>
        <EditUserHost />
      </Suspense>
    </CrashBoundary>
  </CrashBoundary>
);

/** Pop-ups that are mounted for the whole session, also at the gates and without the frame. */
export const Alerts = () => (
  <CrashBoundary overPage>
    <Suspense fallback={null}>
      <TradeAlertPopup />
    </Suspense>
  </CrashBoundary>
);
