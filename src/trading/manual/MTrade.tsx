/*
 * Lets staff pick an account from a searchable list and trade for it. The picked id is the only
 * state kept here; the account is looked up in the loaded list on each render and passed to
 * useManualTrade, whose one result feeds both the header buttons and the desk. A change of account
 * goes through one handler, which has the trade state leave the old account before the id changes.
 * The list is disabled while the queue runs, so the account cannot be switched from it in the
 * middle of a run.
 */
import { useMemo, useState } from "react";
import { PickList } from "@/core/overlay/PickList";
import { toast } from "@/core/toast";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Badge } from "@/core/ui/display/Badge";
import { Card } from "@/core/ui/display/Card";
import { Page, Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import { AccountFigures, type AccountFunds } from "./AccountFigures";
import { type TradeAccount, useTradeAccounts } from "./accounts";
import { QueueButtons, TradeDesk } from "./TradeDesk";
import { useManualTrade } from "./useManualTrade";
import { SCREEN } from "./variants";

/**
 * Lets the desk be shown with figures of 0 before an account is chosen.
 */
const NO_FUNDS: AccountFunds = { credit: 0, balance: 0, profitLoss: 0 };

/**
 * The id and the broker go into the keywords so that the search can match on them as well as on
 * the label.
 */
const toOption = ({ id, label, roleWord, broker }: TradeAccount) => ({
  value: id,
  label,
  sub: broker ? `${roleWord} • Broker: ${broker}` : roleWord,
  keywords: `${id} ${broker}`,
});

/** Staff place trades for an account below them, one at a time or as a queue. */
export default function MTrade() {
  const accounts = useTradeAccounts();
  // Built again only when the loaded list changes, not on each keystroke in the form.
  const options = useMemo(() => accounts.data?.map(toOption) ?? [], [accounts.data]);
  const isNarrow = useIsNarrow();
  const [accountId, setAccountId] = useState("");
  // Looked up rather than stored: a reload brings the account's new figures, and an account that
  // has left the list counts as not chosen.
  const account = accounts.data?.find(({ id }) => id === accountId);
  const trade = useManualTrade(SCREEN, account);
  const choose = (id: string) => {
    const chosen = accounts.data?.find((one) => one.id === id);
    if (!chosen) return;
    // Skipped when no account was held before and when the same one is picked again, so only a
    // move from one account to another leaves the old one.
    if (account && account.id !== id) trade.leaveAccount();
    setAccountId(id);
    toast.success(`Selected user: ${chosen.label}`);
  };
  return (
    <Page
      title="Manual Trade"
      // The picker scrolls out of a phone's sight.
      subtitle={isNarrow && account ? `${account.label} • ${trade.subtitle}` : trade.subtitle}
      backLabel="Go Back"
    >
      <Toolbar>
        <PickList
          label="Account"
          labelHidden
          placeholder="Select User"
          searchLabel="Search by name, ID or broker..."
          heading={(count) => (
            <>
              <span className="shrink-0">Accounts ({count})</span>
              {account && <span className="truncate text-brand">Active: {account.label}</span>}
            </>
          )}
          emptyText={(search) => (search.trim() ? "No users match search criteria" : "No users available")}
          options={options}
          value={account?.id ?? ""}
          onChange={choose}
          busy={accounts.isFirst}
          disabled={trade.queue.isRunning}
          className="min-w-40 flex-1 sm:max-w-80"
        />
        {account && (
          <span className="flex max-sm:hidden">
            <Badge>ID: {account.id}</Badge>
          </span>
        )}
        <ToolbarEnd>
          <QueueButtons trade={trade} />
        </ToolbarEnd>
      </Toolbar>
      <StaleNotice title="The accounts did not load" load={accounts} />
      <TradeDesk
        trade={trade}
        funds={account ?? NO_FUNDS}
        accountCard={account && <AccountCard account={account} />}
      />
    </Page>
  );
}

/**
 * A TradeAccount extends AccountFunds, so the account itself serves as the funds here and in the
 * desk.
 */
function AccountCard({ account }: { account: TradeAccount }) {
  return (
    <Card>
      <div className="flex flex-wrap items-center justify-between gap-3">
        <div className="min-w-0">
          <h2 className="truncate font-semibold">{account.label}</h2>
          <p className="truncate text-muted text-xs">
            {account.broker ? `Broker: ${account.broker}` : "Selected Trading Account"}
          </p>
        </div>
        <AccountFigures funds={account} signsProfit inRow />
      </div>
    </Card>
  );
}
