/*
 * Holds the route table of the signed-in application and picks from it what one account may open.
 * The table is built once, when the module loads, from single rows and from rows generated for
 * segments and account levels. A row carries its path, roles, loader, props and sometimes a
 * condition on the profile; screensOf then filters by role and condition at each call. Screens
 * themselves are not loaded by either step, since a row holds only a function that imports one.
 */
import { LEVELS, levelsBelow } from "@/core/accounts/levels";
import { ABOVE_BROKER, BELOW_OWNER, CLIENT, EVERYBODY, isOneOf, OWNER, STAFF, UserRole } from "@/core/roles";
import { SEGMENTS } from "@/core/segments";
import type { StoredProfile } from "@/core/session/session";
import { isWalletEnabled } from "@/core/session/wallet";
import { gated, type Screen, screen } from "./registry";

/**
 * These loaders are named because more than one row uses them; a loader with a single use is
 * mostly written in its row. The import starts when the function is called, so turning one into a
 * plain promise would load the screen together with this table.
 */
const home = () => import("@/home/dashboard/Home");
const watchlist = () => import("@/market/watchlist/Watchlist");
const levelSettlement = () => import("@/finance/settlements/levels/LevelSettlement");
const ledger = () => import("@/finance/books/ledger/Ledger");
/**
 * The rows without props leave the mode to the component, while the others pass "all" or
 * "userwise". One module thus serves several paths, and a change to it reaches them all.
 */
const cashLedger = () => import("@/finance/books/cash/CashLedger");
/**
 * Used by gated rows for clients and by rows without a gate for the roles above the broker. The
 * wallet condition therefore shuts the route for a client only.
 */
const deposit = () => import("@/funds/deposit/Deposit");
const withdrawal = () => import("@/funds/withdrawal/Withdrawal");
const depositList = () => import("@/funds/requests/DepositList");
const withdrawalList = () => import("@/funds/requests/WithdrawalList");
const breakdown = () => import("@/funds/breakdown/AccountBreakdown");

/**
 * A path may stand here several times, but only with roles that do not overlap: "/" is the
 * dashboard for staff and the watchlist for a client. An overlap would give one account two
 * screens for the same path. A level contributes one route per suffix, with its own viewers and
 * itself as a prop, so the word "Super" makes /SuperList, /SuperPl, /SuperBill and
 * /SuperWisePosition. Creating an admin has a row of its own, because the generated create routes
 * start below that level.
 */
export const SCREENS: readonly Screen[] = [
  screen("*", [UserRole.sharingBroker], () => import("@/finance/sharing/SharingBrokerHome")),
  screen("/", STAFF, home),
  screen("/Home", STAFF, home),
  screen("/", CLIENT, watchlist),
  screen("/Watchlist", EVERYBODY, watchlist),
  ...SEGMENTS.map(({ route, type }) =>
    screen(route, EVERYBODY, () => import("@/market/segments/SegmentWatchPage"), { type }),
  ),
  screen("/Chart", EVERYBODY, () => import("@/chart/screen/Chart")),
  screen("/LiveTv", EVERYBODY, () => import("@/home/tv/LiveTv")),
  screen("/TopCards", STAFF, () => import("@/admin/cards/TopCards")),

  screen("/Position", CLIENT, () => import("@/portfolio/positions/ClientPositions")),
  screen("/Trade", CLIENT, () => import("@/portfolio/trades/ClientTradeHistory")),
  screen("/Pending", CLIENT, () => import("@/portfolio/pending/ClientPendingOrders")),
  screen("/Report", CLIENT, () => import("@/finance/bills/own/ClientBills")),
  screen("/Settlement", CLIENT, () => import("@/finance/settlements/summary/ClientSettlement")),
  screen("/Position", BELOW_OWNER, () => import("@/downline/positions/PositionsScreen")),
  screen("/PositionAll", STAFF, () => import("@/downline/positions/PositionsScreen")),
  screen("/Trade", BELOW_OWNER, () => import("@/downline/trades/TradesScreen")),
  screen("/TradeAll", STAFF, () => import("@/downline/trades/TradesScreen")),
  screen("/Pending", BELOW_OWNER, () => import("@/downline/pending/PendingOrdersScreen")),
  screen("/PendingAll", STAFF, () => import("@/downline/pending/PendingOrdersScreen")),
  screen("/Settlement", [UserRole.admin], levelSettlement, { levelKey: "admin" }),
  screen("/Settlement", [UserRole.super], levelSettlement, { levelKey: "super" }),
  screen("/Settlement", [UserRole.master], levelSettlement, { levelKey: "master" }),
  screen(
    "/Settlement",
    [UserRole.broker],
    () => import("@/finance/settlements/clients/BrokerSettlementStatement"),
  ),
  screen("/Sharing", BELOW_OWNER, () => import("@/finance/sharing/Sharing")),
  screen("/Holding", EVERYBODY, () => import("@/portfolio/holdings/Holding")),
  screen("/SortTrade", STAFF, () => import("@/downline/short-trades/ShortTradesScreen")),
  screen("/UserWiseTrade", STAFF, () => import("@/downline/levels/trades/UserWiseTrade")),
  screen("/UserWisePending", STAFF, () => import("@/downline/levels/pending/UserWisePending")),
  screen("/DailyPl", EVERYBODY, () => import("@/portfolio/daily/DailyPl")),
  screen("/UserReport", STAFF, () => import("@/finance/profit/report/UserReport")),
  ...gated(
    ({ mtrade }, viewOnly) => mtrade === 1 && !viewOnly,
    screen("/MTrade", STAFF, () => import("@/trading/manual/MTrade")),
  ),

  screen("/CreateAdmin", OWNER, () => import("@/accounts/create/admin/CreateAdmin")),
  ...levelsBelow(UserRole.admin).map((level) =>
    screen(`/Create${level.word}`, level.viewers, () => import("@/accounts/create/CreateAccount"), { level }),
  ),

  ...LEVELS.map((level) =>
    screen(`/${level.word}List`, level.viewers, () => import("@/accounts/directory/level/AccountList"), {
      level,
    }),
  ),

  ...LEVELS.map((level) =>
    screen(`/${level.word}Pl`, level.viewers, () => import("@/finance/profit/ProfitByLevel"), { level }),
  ),

  ...LEVELS.map((level) =>
    screen(`/${level.word}Bill`, level.viewers, () => import("@/finance/bills/BillsByLevel"), { level }),
  ),

  ...LEVELS.map((level) =>
    screen(
      `/${level.word}WisePosition`,
      level.viewers,
      () => import("@/downline/levels/positions/PositionsByLevel"),
      { level },
    ),
  ),

  screen("/AppBrands", OWNER, () => import("@/accounts/create/apps/AppBrands")),
  screen("/Accounts", STAFF, () => import("@/accounts/directory/all/Accounts")),
  screen("/UserMap", STAFF, () => import("@/accounts/map/UserMap")),
  screen("/OnlineUser", STAFF, () => import("@/monitor/online/OnlineUser")),
  screen("/IpCheck", STAFF, () => import("@/monitor/ip-check/IpCheck")),
  screen("/LoginLogs", EVERYBODY, () => import("@/monitor/logs/LoginLogs")),
  screen("/TradeLogs", EVERYBODY, () => import("@/monitor/logs/TradeLogs")),

  screen("/Ledger", EVERYBODY, ledger),
  screen("/AllLedger", EVERYBODY, ledger),
  screen("/UserWiseLedger", EVERYBODY, ledger),
  screen("/CashLedger", EVERYBODY, cashLedger),
  screen("/KhataBook", EVERYBODY, cashLedger),
  screen("/AllCashLedger", EVERYBODY, cashLedger, { mode: "all" }),
  screen("/UserWiseCashLedger", EVERYBODY, cashLedger, { mode: "userwise" }),
  ...gated(
    ({ nse_cash }) => nse_cash === 1,
    screen("/Interest", EVERYBODY, () => import("@/finance/books/interest/Interest")),
  ),

  ...gated(
    isWalletEnabled,
    screen("/Deposit", CLIENT, deposit),
    screen("/DepositList", CLIENT, depositList),
    screen("/Withdrawal", CLIENT, withdrawal),
    screen("/WithdrawalList", CLIENT, withdrawalList),
  ),
  screen("/Deposit", ABOVE_BROKER, deposit),
  screen("/Withdrawal", ABOVE_BROKER, withdrawal),
  screen("/DepositList", STAFF, depositList),
  screen("/WithdrawalList", STAFF, withdrawalList),
  screen("/AccountWiseDeposit", ABOVE_BROKER, breakdown, { of: "deposits" }),
  screen("/AccountWiseWithdrawal", ABOVE_BROKER, breakdown, { of: "payouts" }),
  screen("/BankAccount", ABOVE_BROKER, () => import("@/funds/banks/BankAccount")),
  screen("/AddBankAccount", ABOVE_BROKER, () => import("@/funds/banks/AddBankAccount")),

  screen("/BanSymbols", EVERYBODY, () => import("@/admin/banned/BanSymbols")),
  screen("/Symbols", EVERYBODY, () => import("@/admin/symbols/Symbols")),
  screen("/OptionSellMargin", ABOVE_BROKER, () => import("@/admin/sell-margin/OptionSellMargin")),
  screen("/Rules", EVERYBODY, () => import("@/admin/rules/Rules")),
  screen("/Time", EVERYBODY, () => import("@/admin/market-times/Time")),

  screen("/Profile", EVERYBODY, () => import("@/home/profile/Profile")),
  screen("/UserProfile", EVERYBODY, () => import("@/home/profile/details/UserProfile")),
  screen("/Appearance", EVERYBODY, () => import("@/shell/settings/Appearance")),
  screen("/ChangePassword", EVERYBODY, () => import("@/shell/settings/ChangePassword")),
  screen("/Support", EVERYBODY, () => import("@/home/support/Support")),
];

/** The routes of an account, by its role and profile. */
export function screensOf(role: UserRole | undefined, profile: StoredProfile, viewOnly = false): Screen[] {
  // The role is tested first, so a condition runs only for rows that the role may open. A row
  // without a condition yields undefined, which ?? turns into true, while a false from a condition
  // stays false; with || every gate would stand open. For { mtrade: 1 } and a view-only login, 1
  // === 1 && !true is false and /MTrade drops out. The result keeps the order of the table and
  // shares its row objects, so callers must not change them.
  return SCREENS.filter(({ roles, when }) => isOneOf(role, roles) && (when?.(profile, viewOnly) ?? true));
}
