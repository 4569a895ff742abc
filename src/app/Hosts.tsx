import { lazy, Suspense } from "react";
import { openAccount, useEntryPoint } from "@/core/entry-points";
import { importWithRetry } from "@/core/fetching";
import { useSignal } from "@/core/signals";
import { toast } from "@/core/toast";
import { CrashBoundary } from "./CrashBoundary";

const trading = () => importWithRetry(() => import("@/trading"));
const OrderPanelHost = lazy(async () => ({ default: (await trading()).OrderPanelHost }));
const TradeAlertPopup = lazy(async () => ({ default: (await trading()).TradeAlertPopup }));

/** Placeholders for overlays that are not built yet. */
function ComingHosts() {
  const showToast = () => toast.info("Not available yet. This comes with a later version.");
  useSignal("open_admin_global_alert", showToast);
  useEntryPoint(openAccount, (_id) => showToast());
  return null;
}

/** Overlays that are mounted on every screen of the frame. */
export const Hosts = () => (
  <CrashBoundary overPage>
    <Suspense fallback={null}>
      <OrderPanelHost />
      <ComingHosts />
    </Suspense>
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
