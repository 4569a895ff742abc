import { lazy, Suspense } from "react";

const OrderPanelHost = lazy(() =>
  import("@/trading").then(({ OrderPanelHost }) => ({ default: OrderPanelHost })),
);

/** What stands ready over every screen of the logged-in application. */
export function Hosts() {
  return (
    <Suspense fallback={null}>
      <OrderPanelHost />
    </Suspense>
  );
}
