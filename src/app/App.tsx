import { useEffect } from "react";
import { HashRouter } from "react-router";
import { useBrandConfig } from "@/core/brand/brand";
import { openChannel } from "@/core/channel/channel";
import { findPosition, startPresence } from "@/core/device/presence";
import { MobileViewButton } from "@/core/device/ViewModeToggle";
import { initializeNotificationService } from "@/core/notifications/push";
import { OverlayHost } from "@/core/overlay/OverlayHost";
import { useSession } from "@/core/session/session";
import { SafeAreaTint } from "@/core/theme/SafeAreaTint";
import { ThemeProvider } from "@/core/theme/ThemeProvider";
import { ToastProvider } from "@/core/theme/Toasts";
import { BrandGlobals, DocumentHead, SessionGate } from "@/shell";
import { ScreenRoutes } from "./ScreenRoutes";
import { SignedOutRoutes } from "./SignedOutRoutes";

export function App() {
  const { SERVER, WEB_SOCKET } = useBrandConfig();
  const isLoggedIn = useSession((session) => session.isLoggedIn);
  useEffect(() => openChannel(WEB_SOCKET), [WEB_SOCKET]);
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
          <div className="h-(--app-height,100dvh) overflow-hidden">
            {isLoggedIn ? <SessionGate screens={<ScreenRoutes />} /> : <SignedOutRoutes />}
          </div>
          <OverlayHost />
          <MobileViewButton />
        </HashRouter>
      </ToastProvider>
    </ThemeProvider>
  );
}
