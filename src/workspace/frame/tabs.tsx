import type { ComponentType, ReactNode } from "react";
import { BELOW_OWNER } from "@/core/roles";
import { CashBookPanel, InterestPanel, LedgerEntryPanel, SharingBrokerPanel } from "@/finance";
import { type AccountDetail, hasRole } from "../account/detail";
import type { OpenAccount } from "../account/useAccount";

export interface WorkspaceTab {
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
  type: number;
}

/** Renders a view of another feature, which knows the account only by these four values. */
const standard =
  (View: ComponentType<StandardProps>) =>
  ({ account: { id, username, name, type = 0 } }: OpenAccount) => (
    <View user_id={id} username={username} name={name} type={type} />
  );

const isStaffBelowOwner = (account: AccountDetail) => hasRole(account, BELOW_OWNER);

export const SETTINGS_TAB = 2;

/** In the order of the tab bar. */
export const TABS: readonly WorkspaceTab[] = [
  { number: 2, entry: "LEDGER", render: standard(LedgerEntryPanel) },
  {
    number: 12,
    entry: "INTEREST",
    isOffered: (account) => account.nse_cash,
    render: standard(InterestPanel),
  },
  {
    number: 15,
    entry: "SHARING BROKERS",
    isOffered: isStaffBelowOwner,
    render: standard(SharingBrokerPanel),
  },
  { number: 3, render: standard(CashBookPanel) },
];

/** Until the account has loaded, only the entries that every account has. */
export const entriesFor = (account: AccountDetail | undefined) =>
  TABS.flatMap(({ number, entry, isOffered }) =>
    entry && (!isOffered || (account && isOffered(account))) ? [{ value: String(number), label: entry }] : [],
  );
