import { Suspense, useEffect } from "react";
import { HashRouter, useLocation, useNavigate } from "react-router";
import { useBrandConfig } from "@/core/brand/brand";
import { openChannel } from "@/core/channel/channel";
import { findPosition, startPresence } from "@/core/device/presence";
import { MobileViewButton } from "@/core/device/ViewModeToggle";
import { initializeNotificationService } from "@/core/notifications/push";
import { BackButtonManager } from "@/core/overlay/back-button";
import { OverlayHost } from "@/core/overlay/OverlayHost";
import { useSession } from "@/core/session/session";
import { SafeAreaTint } from "@/core/theme/SafeAreaTint";
import { ThemeProvider } from "@/core/theme/ThemeProvider";
import { ToastProvider } from "@/core/theme/Toasts";
import { Loader } from "@/core/ui/Loader";
import { BrandGlobals, DocumentHead, loadSession, SessionGate } from "@/shell";
import { CrashBoundary } from "./CrashBoundary";
import { ScreenRoutes } from "./ScreenRoutes";
import { SignedOutRoutes } from "./SignedOutRoutes";

export function App() {
  const { SERVER, WEB_SOCKET } = useBrandConfig();
  const isLoggedIn = useSession((session) => session.isLoggedIn);
  const channel = isLoggedIn ? WEB_SOCKET : "";
  useEffect(() => openChannel(channel), [channel]);
  // The frame is fetched while the first login is on its way.
  useEffect(() => {
    const fetchAhead = () => loadSession().catch(() => undefined);
    document.addEventListener("submit", fetchAhead, { once: true });
    return () => document.removeEventListener("submit", fetchAhead);
  }, []);
  useEffect(() => {
    initializeNotificationService();
    findPosition();
    return startPresence();
  }, []);
  return (
    <ThemeProvider>
      <SafeAreaTint server={SERVER} />
      <DocumentHead />
      <BrandGlobals />
      <ToastProvider position="top-right">
        <HashRouter>
          <BackButton />
          <div className="h-(--app-height,100dvh) overflow-hidden">
            <CrashBoundary>
              <Suspense fallback={<Loader />}>
                {isLoggedIn ? <SessionGate screens={<ScreenRoutes />} /> : <SignedOutRoutes />}
              </Suspense>
            </CrashBoundary>
          </div>
          <OverlayHost />
          <MobileViewButton />
        </HashRouter>
      </ToastProvider>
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
