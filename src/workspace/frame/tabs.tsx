/*
 * One table describes the tabs after the settings, and both exports read it: `entriesFor` turns it
 * into the choices of the tab bar, `TabContent` draws the tab with a given number. Both ask
 * `isOfferedFor`, so a tab that does not suit the account is neither listed nor drawn. The render
 * functions get an account that has already loaded, while the settings tab stands outside the
 * table because it handles the loading itself.
 */
import type { ComponentType, ReactNode } from "react";
import { UserSymbolConfigPanel } from "@/admin";
import { lazyView } from "@/core/lazy";
import { BELOW_OWNER, UserRole } from "@/core/roles";
import { PositionPanel, TradeHistoryPanel } from "@/downline";
import {
  BillPdfPanel,
  CashBookPanel,
  InterestPanel,
  LedgerEntryPanel,
  SettlementPanel,
  SharingBrokerPanel,
} from "@/finance";
import { LoginLogPanel, TradeLogPanel } from "@/monitor";
import { ClientPendingOrders } from "@/portfolio";
import { ManualTradePanel } from "@/trading";
import { AccountPending } from "../account/AccountPending";
import { type AccountDetail, hasRole, isClient } from "../account/detail";
import type { AccountLoad, OpenAccount } from "../account/useAccount";
import { AccountSettingsTab } from "../settings/AccountSettingsTab";

const BrokerUserBrokeragePanel = lazyView(() => import("../brokerage/BrokerUserBrokeragePanel"));
const PermissionPanel = lazyView(() => import("../permissions/PermissionPanel"));
const MetaSettingsPanel = lazyView(() => import("../meta/MetaSettingsPanel"));

interface WorkspaceTab {
  /**
   * Identifies the tab and has nothing to do with its position: 5 stands before 4 in the bar. It
   * must be unique, since the lookup takes the first match.
   */
  number: number;
  /** Its text in the tab bar. A tab without one cannot be chosen. */
  entry?: string;
  /** By default every account has the tab. */
  isOffered?: (account: AccountDetail) => boolean;
  render: (open: OpenAccount) => ReactNode;
}

interface StandardProps {
  user_id: string;
  username: string;
  name: string;
  /**
   * An account without a type is passed on as 0.
   */
  type: number;
  onPosted: () => void;
}

/** Renders a view of another feature, which knows no more of the account. A posting there refreshes the balances. */
const standard =
  (View: ComponentType<StandardProps>) =>
  ({ account: { id, username, name, type = 0 }, reload }: OpenAccount) => (
    <View user_id={id} username={username} name={name} type={type} onPosted={reload} />
  );

const isStaffBelowOwner = (account: AccountDetail) => hasRole(account, BELOW_OWNER);

/**
 * Kept out of `TABS` and tested first in `TabContent`, so a tab numbered 0 in the table would
 * never be drawn.
 */
export const SETTINGS_TAB = 0;

/** The tabs that follow the settings, in the order of the tab bar. */
const TABS: readonly WorkspaceTab[] = [
  { number: 1, entry: "SETTLEMENT", render: standard(SettlementPanel) },
  { number: 2, entry: "LEDGER", render: standard(LedgerEntryPanel) },
  { number: 5, entry: "TRADE", render: standard(TradeHistoryPanel) },
  { number: 4, entry: "STANDING", render: standard(PositionPanel) },
  { number: 13, entry: "PENDING", render: standard(ClientPendingOrders) },
  { number: 6, entry: "LOGIN LOG", render: standard(LoginLogPanel) },
  { number: 7, entry: "SYMBOL LOG", render: standard(TradeLogPanel) },
  { number: 8, entry: "SYMBOL QTY", render: standard(UserSymbolConfigPanel) },
  {
    number: 12,
    entry: "INTEREST",
    // The flag itself is the condition, so the entry can appear or go when the account is
    // reloaded.
    isOffered: (account) => account.nse_cash,
    render: standard(InterestPanel),
  },
  { number: 10, entry: "GENERATE BILL", isOffered: isClient, render: standard(BillPdfPanel) },
  {
    number: 11,
    entry: "USER LIST",
    isOffered: ({ type }) => type === UserRole.broker,
    render: ({ account }) => <BrokerUserBrokeragePanel broker={account} />,
  },
  { number: 14, entry: "PERMISSION", isOffered: isStaffBelowOwner, render: standard(PermissionPanel) },
  {
    number: 15,
    entry: "SHARING BROKERS",
    isOffered: isStaffBelowOwner,
    render: standard(SharingBrokerPanel),
  },
  { number: 3, render: standard(CashBookPanel) },
  {
    number: 9,
    isOffered: isClient,
    // Figures that the account lacks become 0, so the panel is given a number for each of the
    // three funds.
    render: ({ account: { id, username, deposit_total = 0, deposit_current = 0, profit_loss = 0 } }) => (
      <ManualTradePanel
        user_id={id}
        username={username}
        funds={{ credit: deposit_total, balance: deposit_current, profitLoss: profit_loss }}
      />
    ),
  },
  { number: 16, isOffered: isClient, render: (open) => <MetaSettingsPanel {...open} /> },
];

/**
 * A tab with a condition counts as not offered while the account is undefined. PENDING is
 * therefore listed at once, INTEREST only after the load and only if the condition holds.
 */
const isOfferedFor = (account: AccountDetail | undefined, { isOffered }: WorkspaceTab): boolean =>
  !isOffered || (account !== undefined && isOffered(account));

/** Until the account has loaded, only the entries that every account has. */
export const entriesFor = (account: AccountDetail | undefined) => [
  { value: String(SETTINGS_TAB), label: "EDIT" },
  ...TABS.flatMap((tab) =>
    tab.entry && isOfferedFor(account, tab) ? { value: String(tab.number), label: tab.entry } : [],
  ),
];

/** The settings tab loads side by side with the account; every other tab waits for it. */
export function TabContent({ number, load }: { number: number; load: AccountLoad }) {
  if (number === SETTINGS_TAB) return <AccountSettingsTab load={load} />;
  if (!load.open) return <AccountPending load={load} />;
  // The number may name a tab that is not in the bar, such as 3, or one that this account is not
  // offered, so the condition is checked again here. An unknown number draws nothing.
  const tab = TABS.find((known) => known.number === number);
  return tab && isOfferedFor(load.open.account, tab) ? tab.render(load.open) : null;
}
