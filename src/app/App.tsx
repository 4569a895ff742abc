/*
 * Starts the application-wide services and chooses what is rendered. The effects open the channel
 * and start notifications and presence whether or not the visitor is signed in. Without an API
 * address only the configuration error is shown. Otherwise the session decides between the
 * signed-in application and the signed-out routes, which share one router, frame and overlay host.
 */
import { useEffect } from "react";
import { HashRouter, useLocation, useNavigate } from "react-router";
import { useBrandConfig } from "@/core/brand/brand";
import { openChannel } from "@/core/channel/channel";
import { findPosition, startPresence } from "@/core/device/presence";
import { MobileViewButton } from "@/core/device/ViewModeButtons";
import { LazyBoundary } from "@/core/lazy";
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
import { SignedIn } from "./preload";
import { SignedOutRoutes } from "./SignedOutRoutes";

export function App() {
  const { API_BASE_URL, WEB_SOCKET } = useBrandConfig();
  const isLoggedIn = useSession((session) => session.isLoggedIn);
  // Whatever `openChannel` returns serves React as the cleanup that runs before a changed address
  // opens the channel again.
  useEffect(() => openChannel(WEB_SOCKET), [WEB_SOCKET]);
  useEffect(() => {
    initializeNotificationService();
    findPosition();
    return startPresence();
  }, []);
  // This return has to stay below the hooks: React needs the same hooks in the same order on each
  // render, also when the address changes between empty and set.
  if (!API_BASE_URL) {
    return (
      <LazyBoundary>
        <ConfigErrorScreen />
      </LazyBoundary>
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
        <AppFrame>
          <CrashBoundary>
            <LazyBoundary fallback={<Loading label="Loading page" />}>
              {isLoggedIn ? <SignedIn /> : <SignedOutRoutes />}
            </LazyBoundary>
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
  // Runs again after each navigation, so the manager does not go on working with an old location.
  useEffect(() => BackButtonManager.init(navigate, location), [navigate, location]);
  return null;
}
