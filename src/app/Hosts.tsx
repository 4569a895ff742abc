import { lazy, Suspense } from "react";
import { openAccount, useEntryPoint } from "@/core/entry-points";
import { importWithRetry } from "@/core/fetching";
import { useSignal } from "@/core/signals";
import { toast } from "@/core/toast";
import { CrashBoundary } from "./CrashBoundary";

const trading = () => importWithRetry(() => import("@/trading"));
const OrderPanelHost = lazy(async () => ({ default: (await trading()).OrderPanelHost }));
const TradeAlertPopup = lazy(async () => ({ default: (await trading()).TradeAlertPopup }));

/** Answers for what menus open over the page and this version does not have yet. */
function ComingHosts() {
  const tell = () => toast.info("Not available yet. This comes with a later version.");
  useSignal("open_admin_global_alert", tell);
  useEntryPoint(openAccount, (_id) => tell());
  return null;
}

/** What stands ready over every screen of the frame. */
export const Hosts = () => (
  <CrashBoundary overPage>
    <Suspense fallback={null}>
      <OrderPanelHost />
      <ComingHosts />
    </Suspense>
  </CrashBoundary>
);

/** What a login hears of wherever it stands, also before the frame and without it. */
export const Alerts = () => (
  <CrashBoundary overPage>
    <Suspense fallback={null}>
      <TradeAlertPopup />
    </Suspense>
  </CrashBoundary>
);
