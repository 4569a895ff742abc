import { useEffect } from "react";
import { HashRouter } from "react-router";
import { useBrandConfig } from "@/core/brand/brand";
import { openChannel } from "@/core/channel/channel";
import { findPosition, startPresence } from "@/core/device/presence";
import { MobileViewButton } from "@/core/device/ViewModeToggle";
import { initializeNotificationService } from "@/core/notifications/push";
import { OverlayHost } from "@/core/overlay/OverlayHost";
import { useSession } from "@/core/session/session";
import { ThemeProvider } from "@/core/theme/ThemeProvider";
import { ScreenRoutes } from "./ScreenRoutes";
import { SignedOutRoutes } from "./SignedOutRoutes";

export function App() {
  const { WEB_SOCKET } = useBrandConfig();
  const isLoggedIn = useSession((session) => session.isLoggedIn);
  useEffect(() => openChannel(WEB_SOCKET), [WEB_SOCKET]);
  useEffect(() => {
    initializeNotificationService();
    findPosition();
    return startPresence();
  }, []);
  return (
    <ThemeProvider>
      <HashRouter>
        <div className="h-(--app-height,100dvh) overflow-hidden">
          {isLoggedIn ? <ScreenRoutes /> : <SignedOutRoutes />}
        </div>
        <OverlayHost />
        <MobileViewButton />
      </HashRouter>
    </ThemeProvider>
  );
}
