import type { OrderFields, SymbolFields } from "@/core/api/records";
import type { BrandConfig } from "@/core/brand/brands";
import {
  closeAccount,
  closeDrawer,
  closeOrderPanel,
  openAccount,
  openHelp,
  openOrderPanel,
  startTour,
  toggleDrawer,
} from "@/core/entry-points";
import { getPushToken } from "@/core/notifications/push";
import { readPlacedOrder } from "@/core/placed-order";
import { type Fields, firstOf, flag, isRecord, text } from "@/core/read";
import { logOut } from "@/core/session/logout";
import { emit, type Signal } from "@/core/signals";
import { playSound } from "@/core/sound/sound";
import { readInstrument } from "@/core/symbols/instruments";
import { isDrawerOpen } from "@/core/ui/drawer-state";
import { sideOf } from "@/core/valuation/positions";

/**
 * The commands and brand settings exposed on `window` for host shells. They are only aliases: the application calls
 * the underlying functions directly.
 */
interface WindowNames extends Partial<Omit<BrandConfig, "ICO" | "LOGO192" | "LOGO512">> {
  APP_LINK?: string;
  LogOut(): void;
  PlayLoginSound(server?: string): void;
  PlayLogoutSound(server?: string): void;
  getFcmToken(): string;
  FCM_TOKEN?: string;
  /** Defined only while the frame is mounted. */
  ToggleDrawer?: () => void;
  CloseDrawer?: () => void;
  ConfirmLogOut?: () => void;
  openAdminGlobalAlert?: () => void;
  isDrawerOpen?: boolean;
  /**
   * The symbol of the order panel or the chart (with `pending_edit` "1", an order to modify), and the side as 0 or 1.
   * A host page may read and set both; closing the panel removes them.
   */
  symboldata?: SymbolFields & OrderFields & Fields<"pending_edit">;
  symboldata_buy_sell?: number | string;
  EditBuySellOpen?: () => void;
  EditBuySellClose?: () => void;
  isEditBuySellOpen?: boolean;
  /** The account that `EditUserOpen` opens. */
  user_id?: string | number;
  EditUserOpen?: () => void;
  EditUserClose?: () => void;
  OpenHelp?: () => void;
  StartTour?: (guideId: string) => void;
  refreshPositions(): void;
  /** Setting one of these flags reloads the matching lists. */
  positionRefreshCallback: boolean;
  pendingRefreshCallback: boolean;
}

declare global {
  interface Window extends WindowNames {}
}

/** Exposes a command only while the frame is mounted. */
const framed = (command: () => void) => () => (toggleDrawer.isProvided() ? command : undefined);

/** Imported on use, to keep the dialog out of the sign-in page's script. The frame has loaded it by then. */
const confirmLogOut = async () => (await import("@/core/overlay/ask-to-log-out")).askToLogOut();

function openOnHandedSymbol(): void {
  const { symboldata, symboldata_buy_sell } = window;
  const side = text(symboldata_buy_sell) && sideOf(symboldata_buy_sell);
  if (!isRecord(symboldata)) return;
  // In a handed order, `rate` takes precedence over `price`.
  const pending = flag(symboldata.pending_edit)
    ? readPlacedOrder({ ...symboldata, price: firstOf(symboldata, "rate", "price") })
    : undefined;
  openOrderPanel(readInstrument(symboldata), side || undefined, pending);
}

const NAMES: { [Name in keyof WindowNames]?: () => WindowNames[Name] } = {
  LogOut: () => logOut,
  PlayLoginSound: () => (server) => playSound("login", { server }),
  PlayLogoutSound: () => (server) => playSound("logout", { server }),
  getFcmToken: () => getPushToken,
  FCM_TOKEN: () => getPushToken() || undefined,
  ToggleDrawer: framed(toggleDrawer),
  CloseDrawer: framed(closeDrawer),
  ConfirmLogOut: framed(confirmLogOut),
  openAdminGlobalAlert: framed(() => emit("open_admin_global_alert")),
  isDrawerOpen,
  EditBuySellOpen: () => (openOrderPanel.isProvided() ? openOnHandedSymbol : undefined),
  EditBuySellClose: () => (openOrderPanel.isProvided() ? closeOrderPanel : undefined),
  isEditBuySellOpen: () => document.querySelector("[data-tour=order-qty]") !== null,
  EditUserOpen: () => (openAccount.isProvided() ? () => openAccount(text(window.user_id)) : undefined),
  EditUserClose: () => (openAccount.isProvided() ? closeAccount : undefined),
  OpenHelp: () => (openHelp.isProvided() ? openHelp : undefined),
  StartTour: () => (startTour.isProvided() ? startTour : undefined),
  refreshPositions: () => () => emit("positions_changed"),
};

const FLAGS: Record<string, Signal> = {
  positionRefreshCallback: "positions_changed",
  pendingRefreshCallback: "pending_changed",
};

for (const [name, get] of Object.entries(NAMES)) {
  Object.defineProperty(window, name, { get, configurable: true });
}
for (const [name, signal] of Object.entries(FLAGS)) {
  const set = (isRaised: unknown) => {
    if (isRaised) emit(signal);
  };
  Object.defineProperty(window, name, { get: () => false, set, configurable: true });
}

export function publishBrand(config: BrandConfig): void {
  const { ICO, LOGO192, LOGO512, ...settings } = config;
  Object.assign(window, settings, { APP_LINK: config.WEBSITE_LINK });
}
