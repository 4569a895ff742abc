/*
 * Holds the catalogue of screens that the profile menu can lead to and narrows it to one account.
 * The sections are built once, when the module loads, with one management section generated per
 * account level. `screenSections` then filters the rows for a given account through `isListed` and
 * drops sections left empty, without changing the catalogue. Other menu code adds its own rows
 * around this result and uses `link` to build some of them.
 */
import {
  ArrowDownToLine,
  ArrowLeftRight,
  ArrowUpFromLine,
  BookOpen,
  CalendarDays,
  Clock,
  FileChartColumn,
  Handshake,
  History,
  Hourglass,
  KeyRound,
  Layers,
  type LucideIcon,
  Network,
  Package,
  Percent,
  ReceiptText,
  Scale,
  ScrollText,
  ShieldAlert,
  Sigma,
  Tags,
  TrendingUp,
  UserRoundCheck,
  UserRoundPlus,
  UsersRound,
  WalletCards,
  Zap,
} from "lucide-react";
import { LEVELS, type Level, type LevelKey } from "@/core/accounts/levels";
import { mayOpen } from "@/core/destinations";
import { isWalletEnabled } from "@/core/session/wallet";
import type { ProfileAccount } from "../account";
import type { ProfileMenuRow, ProfileMenuSection } from "./menu";

/**
 * `to` is written without a leading slash: `MenuRow` adds it for the address, and `mayOpen`
 * receives the bare key.
 */
export const link = (to: string, icon: LucideIcon, title: string, sub: string): ProfileMenuRow => ({
  to,
  icon,
  title,
  sub,
});

/**
 * Typed by level and by kind of screen, so a level added to `LevelKey` does not compile until it
 * has all five texts.
 */
const LEVEL_SUBTITLES: Record<LevelKey, Record<"list" | "create" | "pl" | "bill" | "position", string>> = {
  admin: {
    list: "Manage registered administrators",
    create: "Add new admin account",
    pl: "Overall admin profit & loss",
    bill: "Billing & ledger summaries",
    position: "Live admin positions",
  },
  super: {
    list: "Manage super accounts",
    create: "Add new super account",
    pl: "Super profit & loss statement",
    bill: "Super billing summaries",
    position: "Live super positions",
  },
  master: {
    list: "Manage master accounts",
    create: "Add new master account",
    pl: "Master profit & loss statement",
    bill: "Master billing registers",
    position: "Live master positions",
  },
  broker: {
    list: "Manage broker network",
    create: "Add new broker partner",
    pl: "Broker profit & loss statement",
    bill: "Broker settlement bills",
    position: "Live broker positions",
  },
  user: {
    list: "Manage client accounts",
    create: "Register new client user",
    pl: "Client profit & loss statement",
    bill: "Client billing registers",
    position: "Live client positions",
  },
};

/**
 * Routes and titles are both formed from the level's word. With the word "Broker" the rows lead to
 * `BrokerList`, `CreateBroker`, `BrokerPl`, `BrokerBill` and `BrokerWisePosition`, so changing a
 * word changes the routes as well.
 */
function management({ key, word }: Level): ProfileMenuSection {
  const { list, create, pl, bill, position } = LEVEL_SUBTITLES[key];
  // Gives the rows back for the user level and an empty array for the others. Spreading the result
  // in place keeps the extra screens between the common ones instead of at the end.
  const forUsers = (...rows: ProfileMenuRow[]) => (key === "user" ? rows : []);
  return {
    title: `${word} Management`,
    rows: [
      link(`${word}List`, UsersRound, `${word} List`, list),
      link(`Create${word}`, UserRoundPlus, `Create ${word}`, create),
      ...forUsers(
        link("UserMap", Network, "User Map", "Client hierarchy & mapping"),
        link("IpCheck", ShieldAlert, "IP Check", "Same IP multi-client detection"),
      ),
      link(`${word}Pl`, TrendingUp, `${word} P&L`, pl),
      link(`${word}Bill`, ReceiptText, `${word} Bill`, bill),
      link(`${word}WisePosition`, Layers, `${word} Position`, position),
      ...forUsers(
        link("UserWiseTrade", ArrowLeftRight, "User Trade", "Executed client trades"),
        link("UserWisePending", Hourglass, "User Pending", "Pending client orders"),
      ),
    ],
  };
}

/**
 * Nothing here may depend on the account, because the list is shared by all calls. `MTrade` is
 * offered in two sections under different titles, and both rows pass the same check. The titles
 * also matter to the skin that drops and rewords rows by title.
 */
const SECTIONS: readonly ProfileMenuSection[] = [
  {
    title: "Quick Actions",
    rows: [
      { ...link("MTrade", Zap, "MTrade Terminal", "Fast manual trade & order execution"), badge: "LIVE" },
    ],
  },
  ...LEVELS.map(management),
  {
    title: "Funds & Transfers",
    rows: [
      link("DepositList", ArrowDownToLine, "Deposit History", "View all deposit logs"),
      link("WithdrawalList", ArrowUpFromLine, "Withdrawal History", "Payout transaction history"),
    ],
  },
  {
    title: "Statements & Reports",
    rows: [
      link("ChangePassword", KeyRound, "Change Password", "Security password settings"),
      link("Settlement", Scale, "Settlement", "Portfolio settlement logs"),
      link("Ledger", BookOpen, "Ledger Statement", "Full financial accounting"),
      link("DailyPl", CalendarDays, "Daily P&L", "Profit & loss by day, week and month"),
      link("Report", FileChartColumn, "Reports", "Download your bill reports as PDF"),
      link("KhataBook", WalletCards, "KhataBook", "Counterparty trade ledger"),
      link("Interest", Percent, "Interest Statement", "Overnight interest log"),
    ],
  },
  {
    title: "Trading Information",
    rows: [
      link("MTrade", Handshake, "MTrade", "Manual trade & execution terminal"),
      link("Holding", Package, "Holdings", "Delivery & overnight holding portfolio"),
      link("Rules", ScrollText, "Trading Rules", "Policies & market guidelines"),
      link("Time", Clock, "Market Timings", "Open & close time of each exchange"),
      link("TradeLogs", History, "Trade Logs", "Real-time trade logs"),
      link("Symbols", Tags, "Symbol Limits", "Trading lot constraints"),
      link("OptionSellMargin", Sigma, "Option Sell Margin", "Margin per lot to sell options"),
      link("LoginLogs", UserRoundCheck, "Login Audit Logs", "Authentication records"),
    ],
  },
];

/**
 * The general access check comes first, so the two special cases below can only hide a row
 * further, never reveal one that the account may not open.
 */
function isListed({ to = "" }: ProfileMenuRow, account: ProfileAccount): boolean {
  if (!mayOpen(to, account)) return false;
  // Looks only at the profile's wallet setting. Unlike `hasWallet` on the account, it does not ask
  // for a client or refuse a view-only session, so a history can be listed where deposits are not
  // offered.
  if (to === "DepositList" || to === "WithdrawalList") return isWalletEnabled(account.profile);
  // Interest is undefined until the profile has loaded, which counts as 0 here, so the row is
  // hidden at first and appears once a positive amount is known. An interest of 12.5 lists it; 0
  // or a negative amount does not. Other routes pass without looking at the amount.
  return to !== "Interest" || (account.interest ?? 0) > 0;
}

/** The sections that lead to the account's screens. */
export const screenSections = (account: ProfileAccount): ProfileMenuSection[] =>
  SECTIONS.map(({ title, rows }) => ({ title, rows: rows.filter((row) => isListed(row, account)) })).filter(
    ({ rows }) => rows.length > 0,
  );
