import type { BrandConfig } from "@/core/brand/brands";
import { closeDrawer, toggleDrawer } from "@/core/entry-points";
import { getPushToken } from "@/core/notifications/push";
import { askToLogOut } from "@/core/overlay/LogoutConfirmDialog";
import { logOut } from "@/core/session/logout";
import { emit } from "@/core/signals";
import { playSound } from "@/core/sound/sound";

/**
 * The names under which the page offers its commands and the brand's settings to what surrounds it. They are aliases:
 * the application itself calls what stands behind them.
 */
interface WindowNames extends Partial<Omit<BrandConfig, "ICO" | "LOGO192" | "LOGO512">> {
  APP_LINK?: string;
  LogOut(): void;
  PlayLoginSound(server?: string): void;
  PlayLogoutSound(server?: string): void;
  getFcmToken(): string;
  FCM_TOKEN?: string;
  /** These are there while the frame is. */
  ToggleDrawer?: () => void;
  CloseDrawer?: () => void;
  ConfirmLogOut?: () => void;
  openAdminGlobalAlert?: () => void;
  isDrawerOpen?: boolean;
}

declare global {
  interface Window extends WindowNames {}
}

/** The command behind a name, while the frame answers for it. */
const framed = (command: () => void) => () => (toggleDrawer.isThere() ? command : undefined);

const NAMES: { [Name in keyof WindowNames]?: () => WindowNames[Name] } = {
  LogOut: () => logOut,
  PlayLoginSound: () => (server) => playSound("login", { server }),
  PlayLogoutSound: () => (server) => playSound("logout", { server }),
  getFcmToken: () => getPushToken,
  FCM_TOKEN: () => getPushToken() || undefined,
  ToggleDrawer: framed(toggleDrawer),
  CloseDrawer: framed(closeDrawer),
  ConfirmLogOut: framed(askToLogOut),
  openAdminGlobalAlert: framed(() => emit("open_admin_global_alert")),
  isDrawerOpen: () => {
    const drawer = document.querySelector<HTMLElement>("[data-drawer-open]");
    return drawer ? drawer.dataset.drawerOpen === "true" : undefined;
  },
};

for (const [name, get] of Object.entries(NAMES)) {
  Object.defineProperty(window, name, { get, configurable: true });
}

export function publishBrand(config: BrandConfig): void {
  const { ICO, LOGO192, LOGO512, ...settings } = config;
  Object.assign(window, settings, { APP_LINK: config.WEBSITE_LINK });
}
