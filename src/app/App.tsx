import { lazy, Suspense, useEffect } from "react";
import { HashRouter, useLocation, useNavigate } from "react-router";
import { useBrandConfig } from "@/core/brand/brand";
import { openChannel } from "@/core/channel/channel";
import { findPosition, startPresence } from "@/core/device/presence";
import { MobileViewButton } from "@/core/device/ViewModeButtons";
import { importWithRetry } from "@/core/lazy";
import { initializeNotificationService } from "@/core/notifications/push";
import { BackButtonManager } from "@/core/overlay/back-button";
import { OverlayHost } from "@/core/overlay/OverlayHost";
import { useSession } from "@/core/session/session";
import { SafeAreaTint } from "@/core/theme/SafeAreaTint";
import { ThemeProvider } from "@/core/theme/ThemeProvider";
import { Toasts } from "@/core/theme/Toasts";
import { Loading } from "@/core/ui/states/Loading";
import { AppFrame, BiometricLock, BrandGlobals, BrandSplash, ConfigErrorScreen, DocumentHead } from "@/shell";
import { CrashBoundary } from "./CrashBoundary";
import { Host } from "./Host";
import { SignedIn } from "./preload";
import { SignedOutRoutes } from "./SignedOutRoutes";

const TradeAlertPopup = lazy(async () => {
  const { TradeAlertPopup } = await importWithRetry(() => import("@/trading"));
  return { default: TradeAlertPopup };
});

export function App() {
  const { API_BASE_URL, WEB_SOCKET } = useBrandConfig();
  const isLoggedIn = useSession((session) => session.isLoggedIn);
  useEffect(() => openChannel(WEB_SOCKET), [WEB_SOCKET]);
  useEffect(() => {
    initializeNotificationService();
    findPosition();
    return startPresence();
  }, []);
  if (!API_BASE_URL) {
    return (
      <Suspense>
        <ConfigErrorScreen />
      </Suspense>
    );
  }
  return (
    <ThemeProvider>
      <BrandSplash />
      <SafeAreaTint />
      <DocumentHead />
      <BrandGlobals />
      {/* Every price update interrupts a transition: in a busy market a navigation would take seconds. */}
      <HashRouter useTransitions={false}>
        <BackButton />
        <BiometricLock />
        {/* Trade alerts also appear at the gates and over a layout without the frame. */}
        {isLoggedIn && (
          <Host>
            <TradeAlertPopup />
          </Host>
        )}
        <AppFrame>
          <CrashBoundary>
            <Suspense fallback={<Loading label="Loading page" />}>
              {isLoggedIn ? <SignedIn /> : <SignedOutRoutes />}
            </Suspense>
          </CrashBoundary>
        </AppFrame>
        <CrashBoundary overPage>
          <OverlayHost />
        </CrashBoundary>
        <MobileViewButton />
      </HashRouter>
      <Toasts />
    </ThemeProvider>
  );
}

/** The device's back button and the browser's back close the top overlay first. */
function BackButton() {
  const navigate = useNavigate();
  const location = useLocation();
  useEffect(() => BackButtonManager.init(navigate, location), [navigate, location]);
  return null;
}
