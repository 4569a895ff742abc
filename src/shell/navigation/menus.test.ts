/*
 * Pins down which entries the menus offer to different roles, profiles and view-only logins. The
 * built menus are flattened to strings by outline, and the expected ones are written as divided
 * text that menu splits into the same form, so a row of a table reads like the menu on screen.
 * These comparisons cover labels, grouping and order; the targets behind the labels are checked
 * separately by value.
 */
import { expect, test } from "vitest";
import type { Viewer } from "@/core/destinations";
import type { UserRole } from "@/core/roles";
import { type MenuEntry, phoneTabs, sideTreeMenu, stripTabs, topBarMenu } from "./menus";

/**
 * Profile flags as numbers. The last row of the first table passes two flags as text instead, and
 * expects a watchlist group without segment pages.
 */
const SEGMENTS = { nse: 1, mcx: 1, comex: 1, sgx: 1 };
const ALL = { ...SEGMENTS, nse_cash: 1, mtrade: 1, intraday_sq: 1 };

/**
 * The cast lets a table use plain numbers, including 9, for which the strip is expected to be
 * empty. The profile is copied, so viewers built from the same constant do not share one object.
 */
const viewer = (role: number, profile: object = {}, viewOnly = false): Viewer => ({
  role: role as UserRole,
  viewOnly,
  profile: { ...profile },
});

/** "Label" for a leaf, "Label: child, child" for a group. */
const outline = (entries: readonly MenuEntry[]) =>
  entries.map(({ label, children }) =>
    children ? `${label}: ${children.map((child) => child.label).join(", ")}` : label,
  );

/** A menu as it is written below: its entries divided by "|" or by the end of the line. */
const menu = (text: string): string[] => text.split(/\s*[|\n]\s*/).filter(Boolean);

/**
 * These fragments are spliced into the expected texts. A " | " inside one separates top-level
 * entries, while the commas after a colon belong to a single group.
 */
const BOOKS = "Position | Trade | Pending | Holding | Ledger | CashLedger | LoginLogs | TradeLogs";
/**
 * The same pages carry different labels in the two menus: the tree writes "Nse Future" where the
 * bar writes "NSE Future", and only the bar says "All Watchlist".
 */
const WATCH_TREE = "Watchlist: Watchlist, Nse Future, Nse Equity, Mcx Future, Comex, Sgx";
const WATCH_BAR = "Watchlist: All Watchlist, NSE Future, NSE Equity, MCX Future, Comex, SGX";
const WALLET = "Wallet: Add Bank Account, Bank Account, Deposit, Deposit List, Withdrawal, Withdrawal List";
const ADMIN = "Admin: Create Admin, Admin List, Admin Apps, Admin Bill, Admin Position";
const SUPER = "Super: Create Super, Super List, Super Bill, Super Position";
const MASTER = "Master: Create Master, Master List, Master Bill, Master Position";
const BROKER = "Broker: Create Broker, Broker List, Broker Bill, Broker Position";
/**
 * The staff above the broker have User Bill before the position, trade and pending pages. The
 * broker's version has it last and lacks Create User.
 */
const USER =
  "User: Create User, User List, User Map, IP Check, User Bill, User Position, User Trade, User Pending";
const USER_OF_BROKER =
  "User: User List, User Map, IP Check, User Position, User Trade, User Pending, User Bill";
/**
 * A view-only login loses Change Password, the one difference between the two lists of tools.
 */
const VIEW_ONLY_TOOLS = "Tools: Symbols, Rules, Market Time, Live TV";
const TOOLS = `${VIEW_ONLY_TOOLS}, Change Password`;

// Tree and bar are listed side by side because they differ on purpose. With one page the tree
// keeps the group "Watchlist: Watchlist" while the bar shows a plain "Watchlist", and the
// view-only client has a Wallet in the bar but none in the tree.
test.each([
  {
    who: "the owner with everything open",
    viewer: viewer(0, ALL),
    tree: `Home | ${WATCH_TREE} | MTrade | Global Alert | ${WALLET}
      ${ADMIN} | ${SUPER} | ${MASTER} | ${USER} | ${BROKER}
      ${BOOKS} | Interest Report | Symbols | Rules | Time | Profile`,
    bar: `Home | ${WATCH_BAR} | ${ADMIN} | ${SUPER} | ${MASTER} | ${BROKER} | ${USER}
      Position: All Position, Admin Position, Super Position, Master Position, Broker Position, User Position
      Trade: All Trade, User Trade | Pending: All Pending, User Pending | ${WALLET}
      Reports: Ledger, CashLedger, Interest Report, Login Logs, Trade Logs | ${TOOLS} | Global Alert`,
  },
  {
    who: "a master with a view-only login",
    viewer: viewer(3, ALL, true),
    tree: `Home | ${WATCH_TREE} | Wallet: Bank Account, Deposit List, Withdrawal List
      User: User List, User Map, IP Check, User Bill, User Position, User Trade, User Pending
      Broker: Broker List, Broker Bill, Broker Position
      ${BOOKS} | Interest Report | Settlement | Sharing | Symbols | Rules | Time | Profile`,
    bar: `Home | ${WATCH_BAR} | Broker: Broker List, Broker Bill, Broker Position
      User: User List, User Map, IP Check, User Bill, User Position, User Trade, User Pending
      Position: All Position, Broker Position, User Position
      Trade: All Trade, User Trade | Pending: All Pending, User Pending
      Wallet: Bank Account, Deposit List, Withdrawal List
      Reports: Ledger, CashLedger, Interest Report, Settlement, Sharing, Login Logs, Trade Logs
      ${VIEW_ONLY_TOOLS}`,
  },
  {
    who: "a broker with a wallet",
    viewer: viewer(5, { intraday_sq: 1 }),
    tree: `Home | Watchlist: Watchlist | Global Alert | Wallet: Deposit List, Withdrawal List | ${USER_OF_BROKER}
      ${BOOKS} | Settlement | Sharing | Symbols | Rules | Time | Profile`,
    bar: `Home | Watchlist | ${USER_OF_BROKER} | Position: All Position, User Position
      Trade: All Trade, User Trade | Pending: All Pending, User Pending | Wallet: Deposit List, Withdrawal List
      Reports: Ledger, CashLedger, Settlement, Sharing, Login Logs, Trade Logs | ${TOOLS} | Global Alert`,
  },
  {
    who: "a view-only client with everything open",
    viewer: viewer(4, ALL, true),
    tree: `${WATCH_TREE} | Position | Trade | Pending | Report | Ledger | CashLedger | LoginLogs | TradeLogs
      Interest Report | Settlement | Symbols | Rules | Time | Profile`,
    bar: `${WATCH_BAR} | Position | Trade | Pending
      Wallet: Deposit List, Withdrawal List
      Reports: Report, Ledger, CashLedger, Interest Report, Settlement, Login Logs, Trade Logs | ${VIEW_ONLY_TOOLS}`,
  },
  {
    who: "a client whose flags arrive as text",
    viewer: viewer(4, { nse: "1", nse_cash: "1" }),
    tree: `Watchlist: Watchlist | Position | Trade | Pending | Report | Ledger | CashLedger | LoginLogs | TradeLogs
      Settlement | Symbols | Rules | Time | Profile`,
    bar: `Watchlist | Position | Trade | Pending
      Reports: Report, Ledger, CashLedger, Settlement, Login Logs, Trade Logs | ${TOOLS}`,
  },
])("$who: tree and top bar", ({ viewer, tree, bar }) => {
  // Whole arrays are compared, so a missing, extra or misplaced entry fails the test as much as a
  // wrong label does.
  expect(outline(sideTreeMenu(viewer))).toEqual(menu(tree));
  expect(outline(topBarMenu(viewer))).toEqual(menu(bar));
});

test("the name of a top bar's menu leads to its main screen", () => {
  // Maps each label of the bar to its target, for a profile with all the flags set.
  const opens = (role: number) =>
    Object.fromEntries(topBarMenu(viewer(role, ALL)).map(({ label, value }) => [label, value]));
  // Admin opens AdminList although CreateAdmin comes first in its group, because the group names
  // its target. Watchlist names none and takes its first page.
  expect(opens(0)).toMatchObject({ Watchlist: "Watchlist", Admin: "AdminList", User: "UserList" });
  // Position and Reports name no target, so they lead to the first page that the role may open:
  // PositionAll and Ledger for a broker, Position and Report for the client below.
  expect(opens(5)).toMatchObject({ Position: "PositionAll", Wallet: "DepositList", Reports: "Ledger" });
  expect(opens(4)).toMatchObject({ Position: "Position", Wallet: "DepositList", Reports: "Report" });
});

/**
 * The profile of rows that give none. Role 3 passes an empty profile and loses MTrade; role 2
 * keeps this one but loses MTrade as a view-only login.
 */
const MANUAL = { mtrade: 1 };
const OWN = "Home | Watchlist | Online User | Accounts";
// The upline roles share one layout, and access trims it from the front of the Pl tabs: role 0
// starts at AdminPl, role 1 at SuperPl, role 2 at MasterPl and role 3 at UserPl.
test.each([
  {
    role: 0,
    tabs: `${OWN} | AdminPl | SuperPl | MasterPl | UserPl | BrokerPl | Holding | Sort Trade | MTrade`,
  },
  { role: 1, tabs: `${OWN} | SuperPl | MasterPl | UserPl | BrokerPl | Holding | Sort Trade | MTrade` },
  { role: 2, viewOnly: true, tabs: `${OWN} | MasterPl | UserPl | BrokerPl | Holding | Sort Trade` },
  { role: 3, profile: {}, tabs: `${OWN} | UserPl | BrokerPl | Holding | Sort Trade` },
  {
    role: 5,
    tabs: `Home | Watchlist | Position | Trade | Pending | User | Online User | Accounts | UserPl
      Holding | Sort Trade | MTrade`,
  },
  {
    role: 4,
    tabs: `Watchlist | Position | Trade | Pending | Settlement | Ledger | CashLedger
      Login Logs | Trade Logs | Symbols List | Rules | Time`,
  },
  { role: 9, tabs: "" },
])("the strip of role $role, view-only $viewOnly", ({ role, profile = MANUAL, viewOnly, tabs }) => {
  // A row without viewOnly passes undefined, which the default parameter of viewer turns into
  // false. The empty text of role 9 becomes an empty list, since menu filters out blanks.
  expect(outline(stripTabs(viewer(role, profile, viewOnly)))).toEqual(menu(tabs));
});

// Compared by value, because the second tab of the staff has the same label for all of them and
// only its target differs. Roles 0 to 2 have their own list; 3 and 5 fall back to UserList.
test.each([
  [0, "Home AdminList PositionAll TradeAll __menu__"],
  [1, "Home SuperList PositionAll TradeAll __menu__"],
  [2, "Home MasterList PositionAll TradeAll __menu__"],
  [3, "Home UserList PositionAll TradeAll __menu__"],
  [5, "Home UserList PositionAll TradeAll __menu__"],
  [4, "Position Trade Watchlist Pending Profile"],
])("the phone tabs of role %i", (role, tabs) => {
  expect(
    phoneTabs(role as UserRole)
      .map(({ value }) => value)
      .join(" "),
  ).toBe(tabs);
});
