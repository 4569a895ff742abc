import {
  ArrowLeftRight,
  BookOpen,
  ChartPie,
  CircleUserRound,
  Clock,
  FileChartColumn,
  Handshake,
  History,
  Hourglass,
  House,
  Layers,
  type LucideIcon,
  Megaphone,
  Package,
  Percent,
  Scale,
  ScrollText,
  Tags,
  UserRoundCheck,
  WalletCards,
} from "lucide-react";
import { LEVELS } from "./accounts/levels";
import { ABOVE_BROKER, BELOW_OWNER, CLIENT, EVERYBODY, OWNER, STAFF, type UserRole } from "./roles";
import { segmentsInOrder } from "./segments";
import type { StoredProfile } from "./session/session";

/** A menu target. Menus refer to destinations by their value and may override the label. */
interface Destination {
  label: string;
  /** The roles whose menus show it; the route may be open to more. */
  roles: readonly UserRole[];
  icon?: LucideIcon;
  /** What the account's profile must allow. Its flags count as the number 1 only, as they do for the routes. */
  when?: (profile: StoredProfile) => boolean;
  /** The screen creates or changes something, so it is hidden from view-only logins. */
  changes?: boolean;
  /** Worth a "New" badge in the top bar. */
  isNew?: boolean;
}

/** The entry that opens the composer of a global alert instead of a route. */
export const GLOBAL_ALERT = "GlobalAlert";

const hasFlag =
  (flag: keyof StoredProfile) =>
  (profile: StoredProfile): boolean =>
    profile[flag] === 1;

/** The segments that menus lead to, in their order. */
const menuSegments = segmentsInOrder([
  "nse",
  "nse_cash",
  "fo",
  "mcx",
  "mcx_options",
  "comex_future",
  "forex_future",
  "crypto_future",
  "sgx",
  "dgcx",
  "ncdex",
]).map((segment) => ({ ...segment, value: segment.route.slice(1) }));

export const SEGMENT_PAGES: readonly string[] = menuSegments.map(({ value }) => value);

const levelDestinations = LEVELS.flatMap(({ word: level, viewers: roles }): [string, Destination][] => [
  // A broker's menus don't offer "Create User".
  [
    `Create${level}`,
    { label: `Create ${level}`, roles: level === "User" ? ABOVE_BROKER : roles, changes: true },
  ],
  [`${level}List`, { label: `${level} List`, roles }],
  [`${level}Bill`, { label: `${level} Bill`, roles }],
  [`${level}WisePosition`, { label: `${level} Position`, roles }],
  [`${level}Pl`, { label: `${level}Pl`, roles }],
]);

export const DESTINATIONS: Readonly<Record<string, Destination>> = {
  Home: { label: "Home", roles: STAFF, icon: House },
  [GLOBAL_ALERT]: { label: "Global Alert", roles: STAFF, icon: Megaphone, changes: true },

  Watchlist: { label: "Watchlist", roles: EVERYBODY },
  ...Object.fromEntries(
    menuSegments.map(({ value, watchLabel, flag }) => [
      value,
      { label: watchLabel.replace("-", " "), roles: EVERYBODY, when: hasFlag(flag) },
    ]),
  ),
  LiveTv: { label: "Live TV", roles: EVERYBODY },

  MTrade: { label: "MTrade", roles: STAFF, icon: Handshake, when: hasFlag("mtrade"), changes: true },
  Position: { label: "Position", roles: CLIENT, icon: Layers },
  PositionAll: { label: "Position", roles: STAFF, icon: Layers },
  Trade: { label: "Trade", roles: CLIENT, icon: ArrowLeftRight },
  TradeAll: { label: "Trade", roles: STAFF, icon: ArrowLeftRight },
  Pending: { label: "Pending", roles: CLIENT, icon: Hourglass },
  PendingAll: { label: "Pending", roles: STAFF, icon: Hourglass },
  Holding: { label: "Holding", roles: STAFF, icon: Package },
  SortTrade: { label: "Sort Trade", roles: STAFF },

  ...Object.fromEntries(levelDestinations),
  AppBrands: { label: "Admin Apps", roles: OWNER },
  Accounts: { label: "Accounts", roles: STAFF },
  OnlineUser: { label: "Online User", roles: STAFF },
  UserMap: { label: "User Map", roles: STAFF, isNew: true },
  IpCheck: { label: "IP Check", roles: STAFF, isNew: true },
  UserWiseTrade: { label: "User Trade", roles: STAFF },
  UserWisePending: { label: "User Pending", roles: STAFF },

  AddBankAccount: { label: "Add Bank Account", roles: ABOVE_BROKER, changes: true },
  BankAccount: { label: "Bank Account", roles: ABOVE_BROKER },
  Deposit: { label: "Deposit", roles: [...ABOVE_BROKER, ...CLIENT], changes: true },
  DepositList: { label: "Deposit List", roles: EVERYBODY },
  Withdrawal: { label: "Withdrawal", roles: [...ABOVE_BROKER, ...CLIENT], changes: true },
  WithdrawalList: { label: "Withdrawal List", roles: EVERYBODY },

  Report: { label: "Report", roles: CLIENT, icon: FileChartColumn },
  DailyPl: { label: "Daily P&L", roles: CLIENT },
  Ledger: { label: "Ledger", roles: EVERYBODY, icon: BookOpen },
  CashLedger: { label: "CashLedger", roles: EVERYBODY, icon: WalletCards },
  KhataBook: { label: "KhataBook", roles: EVERYBODY },
  LoginLogs: { label: "Login Logs", roles: EVERYBODY, icon: UserRoundCheck },
  TradeLogs: { label: "Trade Logs", roles: EVERYBODY, icon: History },
  Interest: { label: "Interest Report", roles: EVERYBODY, icon: Percent, when: hasFlag("nse_cash") },
  Settlement: { label: "Settlement", roles: [...BELOW_OWNER, ...CLIENT], icon: Scale },
  Sharing: { label: "Sharing", roles: BELOW_OWNER, icon: ChartPie },

  Symbols: { label: "Symbols", roles: EVERYBODY, icon: Tags },
  OptionSellMargin: { label: "Option Sell Margin", roles: ABOVE_BROKER },
  Rules: { label: "Rules", roles: EVERYBODY, icon: ScrollText },
  Time: { label: "Time", roles: EVERYBODY, icon: Clock },
  Profile: { label: "Profile", roles: EVERYBODY, icon: CircleUserRound },
  UserProfile: { label: "Personal Details", roles: EVERYBODY },
  Appearance: { label: "Appearance", roles: EVERYBODY },
  Support: { label: "Help & Support", roles: EVERYBODY },
  ChangePassword: { label: "Change Password", roles: EVERYBODY, changes: true },
};

/** The account that the menus are built for. */
export interface Viewer {
  role: UserRole;
  viewOnly: boolean;
  profile: StoredProfile;
}

export function isOffered({ roles, when }: Partial<Destination>, { role, profile }: Viewer): boolean {
  return (roles?.includes(role) ?? true) && (when?.(profile) ?? true);
}

/** Whether the viewer's menus lead to this destination. */
export function mayOpen(value: string, viewer: Viewer): boolean {
  const destination = DESTINATIONS[value];
  const isBarred = destination?.changes && viewer.viewOnly;
  return destination !== undefined && !isBarred && isOffered(destination, viewer);
}
