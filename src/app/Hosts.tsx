import { lazy, Suspense } from "react";
import { NoticeHosts } from "@/admin";
import { importWithRetry } from "@/core/fetching";
import { SupportButton } from "@/home";
import { EditUserHost } from "@/workspace";
import { CrashBoundary } from "./CrashBoundary";

const trading = () => importWithRetry(() => import("@/trading"));
const OrderPanelHost = lazy(async () => ({ default: (await trading()).OrderPanelHost }));
const TradeAlertPopup = lazy(async () => ({ default: (await trading()).TradeAlertPopup }));

/** Overlays that are mounted on every screen of the frame. */
export const Hosts = () => (
  <CrashBoundary overPage>
    <Suspense fallback={null}>
      <OrderPanelHost />
    </Suspense>
    <CrashBoundary overPage>
      <Suspense fallback={null}>
        <EditUserHost />
      </Suspense>
    </CrashBoundary>
    <CrashBoundary overPage>
      <Suspense fallback={null}>
        <NoticeHosts />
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

export const SupportCorner = () => (
  <CrashBoundary overPage>
    <Suspense fallback={null}>
      <SupportButton />
    </Suspense>
  </CrashBoundary>
);
