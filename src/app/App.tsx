import { Suspense, useEffect } from "react";
import { HashRouter, useLocation, useNavigate } from "react-router";
import { useBrandConfig } from "@/core/brand/brand";
import { openChannel } from "@/core/channel/channel";
import { findPosition, startPresence } from "@/core/device/presence";
import { MobileViewButton } from "@/core/device/ViewModeButtons";
import { lazyView } from "@/core/fetching";
import { initializeNotificationService } from "@/core/notifications/push";
import { BackButtonManager } from "@/core/overlay/back-button";
import { OverlayHost } from "@/core/overlay/OverlayHost";
import { useSession } from "@/core/session/session";
import { SafeAreaTint } from "@/core/theme/SafeAreaTint";
import { ThemeProvider } from "@/core/theme/ThemeProvider";
import { Toasts } from "@/core/theme/Toasts";
import { Loader } from "@/core/ui/states/Loader";
import {
  AppFrame,
  BiometricLock,
  BrandGlobals,
  BrandSplash,
  ConfigErrorScreen,
  DocumentHead,
  loadSession,
  SessionGate,
} from "@/shell";
import { CrashBoundary } from "./CrashBoundary";
import { Alerts, Hosts } from "./Hosts";
import { SignedOutRoutes } from "./SignedOutRoutes";

const loadScreens = () => import("./ScreenRoutes");
const ScreenRoutes = lazyView(loadScreens);

/** A visitor's page does without the frame and the screens; what fails here is fetched again when it is drawn. */
const fetchSession = () => void Promise.all([loadSession(), loadScreens()]).catch(() => undefined);

export function App() {
  const { API_BASE_URL, WEB_SOCKET } = useBrandConfig();
  const isLoggedIn = useSession((session) => session.isLoggedIn);
  useEffect(() => openChannel(WEB_SOCKET), [WEB_SOCKET]);
  useEffect(() => {
    if (isLoggedIn) return fetchSession();
    // While the visitor types, or at the latest while his login is on its way.
    const signs = ["input", "submit"];
    for (const sign of signs) document.addEventListener(sign, fetchSession, { once: true });
    return () => {
      for (const sign of signs) document.removeEventListener(sign, fetchSession);
    };
  }, [isLoggedIn]);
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
      {/* A transition gives way to every price that moves: in a busy market the next screen would wait for seconds. */}
      <HashRouter useTransitions={false}>
        <BackButton />
        <BiometricLock />
        {isLoggedIn && <Alerts />}
        <AppFrame>
          <CrashBoundary>
            <Suspense fallback={<Loader label="Loading page" />}>
              {isLoggedIn ? (
                <SessionGate screens={<ScreenRoutes />} hosts={<Hosts />} />
              ) : (
                <SignedOutRoutes />
              )}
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

/** The device's back button and the browser's back first close what lies over the screen. */
function BackButton() {
  const navigate = useNavigate();
  const location = useLocation();
  useEffect(() => BackButtonManager.init(navigate, location), [navigate, location]);
  return null;
}
