import type { ComponentType } from "react";
import { LEVELS } from "@/core/accounts/levels";
import { ABOVE_BROKER, BELOW_OWNER, CLIENT, EVERYBODY, OWNER, STAFF, UserRole } from "@/core/roles";
import { SEGMENTS } from "@/core/segments";
import type { StoredProfile } from "@/core/session/session";
import { isWalletEnabled } from "@/core/session/wallet";

/** A screen of the logged-in application: where it lives and who reaches it. */
export interface Screen {
  paths: readonly string[];
  roles: readonly UserRole[];
  /** The module's default export, loaded at the first visit. Missing while the screen is not there yet. */
  load?: () => Promise<{ default: ComponentType<never> }>;
  props?: object;
  /** What the account's profile must allow. */
  when?: (profile: StoredProfile) => boolean;
}

/** The accounts of a level, their money and their positions. */
const levelScreens = LEVELS.flatMap(({ word: level, viewers: roles }) =>
  [`/Create${level}`, `/${level}List`, `/${level}Pl`, `/${level}Bill`, `/${level}WisePosition`].map(
    (path): Screen => ({ paths: [path], roles }),
  ),
);

const watchlist = () => import("@/market/watchlist/Watchlist");

export const SCREENS: readonly Screen[] = [
  { paths: ["*"], roles: [UserRole.sharingBroker] },
  { paths: ["/", "/Home"], roles: STAFF },
  { paths: ["/"], roles: CLIENT, load: watchlist },
  { paths: ["/Watchlist"], roles: EVERYBODY, load: watchlist },
  ...SEGMENTS.map(({ route, type }) => ({
    paths: [route],
    roles: EVERYBODY,
    load: () => import("@/market/segments/SegmentWatchPage"),
    props: { type },
  })),
  { paths: ["/Chart"], roles: EVERYBODY },
  { paths: ["/LiveTv"], roles: EVERYBODY },
  { paths: ["/TopCards"], roles: STAFF },

  { paths: ["/Position"], roles: CLIENT, load: () => import("@/portfolio/positions/ClientPositions") },
  { paths: ["/Trade"], roles: CLIENT, load: () => import("@/portfolio/trades/ClientTradeHistory") },
  { paths: ["/Pending"], roles: CLIENT, load: () => import("@/portfolio/pending/ClientPendingOrders") },
  { paths: ["/Report"], roles: CLIENT },
  { paths: ["/Settlement"], roles: CLIENT },
  { paths: ["/Position"], roles: BELOW_OWNER },
  { paths: ["/PositionAll"], roles: STAFF },
  { paths: ["/Trade"], roles: BELOW_OWNER },
  { paths: ["/TradeAll"], roles: STAFF },
  { paths: ["/Pending"], roles: BELOW_OWNER },
  { paths: ["/PendingAll"], roles: STAFF },
  { paths: ["/Settlement"], roles: BELOW_OWNER },
  { paths: ["/Sharing"], roles: BELOW_OWNER },
  { paths: ["/Holding"], roles: EVERYBODY },
  { paths: ["/SortTrade"], roles: STAFF },
  { paths: ["/UserWiseTrade"], roles: STAFF },
  { paths: ["/UserWisePending"], roles: STAFF },
  { paths: ["/DailyPl"], roles: EVERYBODY },
  { paths: ["/UserReport"], roles: STAFF },
  { paths: ["/MTrade"], roles: STAFF, when: ({ mtrade }) => mtrade === 1 },

  ...levelScreens,
  { paths: ["/AppBrands"], roles: OWNER },
  { paths: ["/Accounts"], roles: STAFF },
  { paths: ["/UserMap"], roles: STAFF },
  { paths: ["/OnlineUser"], roles: STAFF },
  { paths: ["/IpCheck"], roles: STAFF },
  { paths: ["/LoginLogs"], roles: EVERYBODY },
  { paths: ["/TradeLogs"], roles: EVERYBODY },

  { paths: ["/Ledger"], roles: EVERYBODY },
  { paths: ["/AllLedger"], roles: EVERYBODY, props: { mode: "all" } },
  { paths: ["/UserWiseLedger"], roles: EVERYBODY, props: { mode: "userwise" } },
  { paths: ["/CashLedger", "/KhataBook"], roles: EVERYBODY },
  { paths: ["/AllCashLedger"], roles: EVERYBODY, props: { mode: "all" } },
  { paths: ["/UserWiseCashLedger"], roles: EVERYBODY, props: { mode: "userwise" } },
  { paths: ["/Interest"], roles: EVERYBODY, when: ({ nse_cash }) => nse_cash === 1 },

  ...["/Deposit", "/DepositList", "/Withdrawal", "/WithdrawalList"].map((path) => ({
    paths: [path],
    roles: CLIENT,
    when: isWalletEnabled,
  })),
  { paths: ["/Deposit"], roles: ABOVE_BROKER },
  { paths: ["/Withdrawal"], roles: ABOVE_BROKER },
  { paths: ["/DepositList"], roles: STAFF },
  { paths: ["/WithdrawalList"], roles: STAFF },
  { paths: ["/AccountWiseDeposit"], roles: ABOVE_BROKER },
  { paths: ["/AccountWiseWithdrawal"], roles: ABOVE_BROKER },
  { paths: ["/BankAccount"], roles: ABOVE_BROKER },
  { paths: ["/AddBankAccount"], roles: ABOVE_BROKER },

  { paths: ["/BanSymbols"], roles: EVERYBODY },
  { paths: ["/Symbols"], roles: EVERYBODY },
  { paths: ["/OptionSellMargin"], roles: ABOVE_BROKER },
  { paths: ["/Rules"], roles: EVERYBODY },
  { paths: ["/Time"], roles: EVERYBODY },

  { paths: ["/Profile"], roles: EVERYBODY },
  { paths: ["/UserProfile"], roles: EVERYBODY },
  { paths: ["/Appearance"], roles: EVERYBODY, load: () => import("@/shell/settings/Appearance") },
  { paths: ["/ChangePassword"], roles: EVERYBODY, load: () => import("@/shell/settings/ChangePassword") },
  { paths: ["/Support"], roles: EVERYBODY },
];

/** The screens an account reaches. */
export function screensOf(role: UserRole | undefined, profile: StoredProfile): Screen[] {
  return SCREENS.filter(({ roles, when }) => roles.some((one) => one === role) && (when?.(profile) ?? true));
}
