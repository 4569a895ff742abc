import { lazy, Suspense } from "react";

const OrderPanelHost = lazy(() =>
  import("@/trading").then(({ OrderPanelHost }) => ({ default: OrderPanelHost })),
);
const TradeAlertPopup = lazy(() =>
  import("@/trading").then(({ TradeAlertPopup }) => ({ default: TradeAlertPopup })),
);

/** What stands ready over every screen of the frame. */
export const Hosts = () => (
  <Suspense fallback={null}>
    <OrderPanelHost />
  </Suspense>
);

/** What a login hears of wherever it stands, also before the frame and without it. */
export const Alerts = () => (
  <Suspense fallback={null}>
    <TradeAlertPopup />
  </Suspense>
);
