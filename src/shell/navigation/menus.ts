/*
 * Decides which entries each menu of the app shows and where they lead. Most menus are tables of
 * destination values and groups; entries walks a table in order, leaf drops what the viewer may
 * not open, and a group left without children disappears. Labels come from the destinations unless
 * a menu passes its own names. The phone tabs are the exception: they are fixed lists chosen by
 * role alone. Menu components use isCurrent to match a value with the path, ignoring case.
 */
import {
  ArrowLeftRight,
  Bookmark,
  Briefcase,
  ChartCandlestick,
  CircleUserRound,
  Crown,
  FileChartColumn,
  History,
  Hourglass,
  House,
  Layers,
  type LucideIcon,
  Menu,
  ShieldUser,
  UserCog,
  UserRound,
  UsersRound,
  Wallet,
  Wrench,
} from "lucide-react";
import {
  DESTINATIONS,
  GLOBAL_ALERT,
  isOffered,
  mayOpen,
  SEGMENT_PAGES,
  type Viewer,
} from "@/core/destinations";
import { ABOVE_BROKER, STAFF, UserRole } from "@/core/roles";
import type { StoredProfile } from "@/core/session/session";
import { isWalletEnabled } from "@/core/session/wallet";

/** An entry as a menu shows it: a leaf leads to its value, a group holds children. */
export interface MenuEntry {
  label: string;
  /** The route without its leading "/"; for a group, the target of its label in the top bar. */
  value: string;
  icon?: LucideIcon;
  isNew?: boolean;
  /**
   * Absent on a leaf. Components test for its presence to tell a group from a leaf, and entries
   * does not produce a group with an empty list.
   */
  children?: readonly MenuEntry[];
}

/**
 * A group has to pass two filters: isOffered for the group as a whole, and mayOpen for each value
 * in it.
 */
interface Group {
  label: string;
  icon: LucideIcon;
  /**
   * The order is the order on screen, and without "opens" the first value that the viewer may open
   * becomes the target of the label.
   */
  of: readonly string[];
  /** The target of the group's label; by default its first entry. */
  opens?: string;
  roles?: readonly UserRole[];
  when?: (profile: StoredProfile) => boolean;
}

/** A menu as a table: values of destinations, and groups of them. */
type Layout = readonly (string | Group)[];

/** Labels that a menu overrides, by destination. */
type Names = Readonly<Record<string, string>>;

const watchlist: Group = { label: "Watchlist", icon: ChartCandlestick, of: ["Watchlist", ...SEGMENT_PAGES] };

/**
 * The target is set because the first entries are not there for everyone: a view-only master
 * starts at BankAccount and a broker at DepositList. It is used as it stands, without an access
 * check, so it must be a page that viewers of the group can open.
 */
const wallet: Group = {
  label: "Wallet",
  icon: Wallet,
  of: ["AddBankAccount", "BankAccount", "Deposit", "DepositList", "Withdrawal", "WithdrawalList"],
  opens: "DepositList",
  when: isWalletEnabled,
};

const admin: Group = {
  label: "Admin",
  icon: Crown,
  of: ["CreateAdmin", "AdminList", "AppBrands", "AdminBill", "AdminWisePosition"],
  opens: "AdminList",
};

/**
 * Builds the values from the label: "Super" gives CreateSuper, SuperList, SuperBill and
 * SuperWisePosition. They must match keys of DESTINATIONS exactly, because leaf silently skips an
 * unknown value. Admin is written out above since its pages do not follow this pattern.
 */
const level = (label: string, icon: LucideIcon): Group => ({
  label,
  icon,
  of: [`Create${label}`, `${label}List`, `${label}Bill`, `${label}WisePosition`],
  opens: `${label}List`,
});
const superLevel = level("Super", ShieldUser);
const master = level("Master", UserCog);
const broker = level("Broker", Briefcase);

const USER_BOOKS = ["UserWisePosition", "UserWiseTrade", "UserWisePending"];
const user: Group = {
  label: "User",
  icon: UsersRound,
  of: ["CreateUser", "UserList", "UserMap", "IpCheck", "UserBill", ...USER_BOOKS],
  opens: "UserList",
  roles: ABOVE_BROKER,
};
/**
 * Same label, icon and target as the group above, with another order and without CreateUser. The
 * layouts list both groups, so their roles must not overlap, or a viewer would get two menus named
 * "User".
 */
const userOfBroker: Group = {
  ...user,
  of: ["UserList", "UserMap", "IpCheck", ...USER_BOOKS, "UserBill"],
  roles: [UserRole.broker],
};

/**
 * Lists the pages of all roles together and leaves the choice to the access checks: of Position
 * and PositionAll, a client keeps the first and a broker the second. The wallet is copied with a
 * narrower set of roles, which hides it from clients here but not in the top bar.
 */
const sideTree: Layout = [
  "Home",
  watchlist,
  "MTrade",
  GLOBAL_ALERT,
  { ...wallet, roles: STAFF },
  admin,
  superLevel,
  master,
  user,
  userOfBroker,
  broker,
  "Position",
  "PositionAll",
  "Trade",
  "TradeAll",
  "Pending",
  "PendingAll",
  "Holding",
  "Report",
  "Ledger",
  "CashLedger",
  "LoginLogs",
  "TradeLogs",
  "Interest",
  "Settlement",
  "Sharing",
  "Symbols",
  "Rules",
  "Time",
  "Profile",
];

const topBar: Layout = [
  "Home",
  watchlist,
  admin,
  superLevel,
  master,
  broker,
  user,
  userOfBroker,
  {
    label: "Position",
    icon: Layers,
    of: [
      "Position",
      "PositionAll",
      "AdminWisePosition",
      "SuperWisePosition",
      "MasterWisePosition",
      "BrokerWisePosition",
      "UserWisePosition",
    ],
  },
  { label: "Trade", icon: ArrowLeftRight, of: ["Trade", "TradeAll", "UserWiseTrade"] },
  { label: "Pending", icon: Hourglass, of: ["Pending", "PendingAll", "UserWisePending"] },
  wallet,
  {
    label: "Reports",
    icon: FileChartColumn,
    of: ["Report", "Ledger", "CashLedger", "Interest", "Settlement", "Sharing", "LoginLogs", "TradeLogs"],
  },
  { label: "Tools", icon: Wrench, of: ["Symbols", "Rules", "Time", "LiveTv", "ChangePassword"] },
  GLOBAL_ALERT,
];

/**
 * Returns a list of one or none, so that callers can drop a refused or unknown value through
 * flatMap. The override changes only the label; the value stays the route.
 */
function leaf(value: string, viewer: Viewer, names: Names): MenuEntry[] {
  const destination = DESTINATIONS[value];
  if (!destination || !mayOpen(value, viewer)) return [];
  const { label, icon, isNew } = destination;
  return [{ label: names[value] ?? label, value, icon, isNew }];
}

function entries(layout: Layout, viewer: Viewer, names: Names = {}): MenuEntry[] {
  return layout.flatMap((item) => {
    if (typeof item === "string") return leaf(item, viewer, names);
    const children = item.of.flatMap((value) => leaf(value, viewer, names));
    // Undefined when no child survived the access check, in which case the whole group is left
    // out.
    const [first] = children;
    if (!first || !isOffered(item, viewer)) return [];
    // For a broker the Position group loses "Position", so its first child and its target are
    // PositionAll.
    return [{ label: item.label, icon: item.icon, value: item.opens ?? first.value, children }];
  });
}

/**
 * Lowercases first, so "NSE Future" becomes "Nse Future" instead of keeping its capitals.
 */
const titleCase = (label: string) =>
  label.toLowerCase().replace(/\b[a-z]/g, (letter) => letter.toUpperCase());

/**
 * Computed once when the module loads. The two entries after the spread replace the spaced labels
 * "Login Logs" and "Trade Logs" that the other menus show.
 */
const treeNames: Names = {
  ...Object.fromEntries(SEGMENT_PAGES.map((value) => [value, titleCase(DESTINATIONS[value]?.label ?? "")])),
  LoginLogs: "LoginLogs",
  TradeLogs: "TradeLogs",
};

/** The tree of the side panel. */
export const sideTreeMenu = (viewer: Viewer): MenuEntry[] => entries(sideTree, viewer, treeNames);

/**
 * These names apply to leaves, not to groups. A Watchlist group cut down to one page therefore
 * shows the group's own "Watchlist" as a button, not "All Watchlist".
 */
const barNames: Names = {
  Watchlist: "All Watchlist",
  PositionAll: "All Position",
  TradeAll: "All Trade",
  PendingAll: "All Pending",
  Time: "Market Time",
};

/** The menus of the top bar. One that would hold a single entry is a plain button. */
export const topBarMenu = (viewer: Viewer): MenuEntry[] =>
  entries(topBar, viewer, barNames).map(({ children, ...entry }) =>
    children && children.length > 1 ? { ...entry, children } : entry,
  );

/**
 * The strips hold plain values only, so entries returns them as a flat list without children.
 */
const clientStrip: Layout = [
  "Watchlist",
  "Position",
  "Trade",
  "Pending",
  "Settlement",
  "Ledger",
  "CashLedger",
  "LoginLogs",
  "TradeLogs",
  "Symbols",
  "Rules",
  "Time",
];
const brokerStrip: Layout = [
  "Home",
  "Watchlist",
  "PositionAll",
  "TradeAll",
  "PendingAll",
  "UserList",
  "OnlineUser",
  "Accounts",
  "UserPl",
  "Holding",
  "SortTrade",
  "MTrade",
];
/**
 * Names the Pl pages of all levels; access cuts it down, so role 2 keeps MasterPl, UserPl and
 * BrokerPl.
 */
const uplineStrip: Layout = [
  "Home",
  "Watchlist",
  "OnlineUser",
  "Accounts",
  "AdminPl",
  "SuperPl",
  "MasterPl",
  "UserPl",
  "BrokerPl",
  "Holding",
  "SortTrade",
  "MTrade",
];

/** The text tabs at the foot of wide windows. */
export function stripTabs(viewer: Viewer): MenuEntry[] {
  const { role } = viewer;
  // Roles other than client and broker, even an unknown one, take the upline strip, and mayOpen
  // then decides what is left of it.
  const layout =
    role === UserRole.client ? clientStrip : role === UserRole.broker ? brokerStrip : uplineStrip;
  return entries(layout, viewer, { Symbols: "Symbols List", UserList: "User" });
}

/** The phone bar's tab that opens the drawer. */
export const DRAWER_TAB = "__menu__";

/**
 * Written out rather than built by entries, because phones use their own labels and icons:
 * Position is called "Standing" and Trade "History". No access check runs on these tabs.
 */
const clientTabs: readonly MenuEntry[] = [
  { label: "Standing", value: "Position", icon: Layers },
  { label: "History", value: "Trade", icon: History },
  { label: "Quotes", value: "Watchlist", icon: Bookmark },
  { label: "Pending", value: "Pending", icon: Hourglass },
  { label: "Profile", value: "Profile", icon: CircleUserRound },
];

/** The account list of the level below. */
const listBelow = (role: UserRole): string => ["AdminList", "SuperList", "MasterList"][role] ?? "UserList";

/** The five tabs of phones. */
export const phoneTabs = (role: UserRole): readonly MenuEntry[] =>
  role === UserRole.client
    ? clientTabs
    : [
        { label: "Home", value: "Home", icon: House },
        { label: "Clients", value: listBelow(role), icon: UserRound },
        { label: "Positions", value: "PositionAll", icon: Layers },
        { label: "Trades", value: "TradeAll", icon: ArrowLeftRight },
        { label: "Menu", value: DRAWER_TAB, icon: Menu },
      ];

/** Whether a value is the current screen, given the first path segment; "/" is the staff's home. */
export const isCurrent = (value: string, segment: string): boolean =>
  value.toLowerCase() === (segment.toLowerCase() || "home");
