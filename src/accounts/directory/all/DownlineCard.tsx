import { memo } from "react";
import { AccountLink } from "@/core/accounts/AccountLink";
import { LEVEL, type Level, levelsAbove } from "@/core/accounts/levels";
import { formatTime } from "@/core/format/dates";
import { AccountCard, resultFigure, trendFigure, UplineChips } from "../AccountCard";
import { type AccountRow, percentText } from "../accountRow";
import { moneyText } from "../cells";
import { RoleBadge } from "../RoleBadge";

const UPLINES = levelsAbove(LEVEL.user);

const uplineLabel = ({ key, word }: Level) => (key === "master" || key === "broker" ? word.charAt(0) : word);

export const DownlineCard = memo(function DownlineCard({ account }: { account: AccountRow }) {
  return (
    <AccountCard
      account={account}
      heading={<AccountLink account={account}>{account.username || `User #${account.id}`}</AccountLink>}
      badge={<RoleBadge role={account.role} />}
      editLabel="Edit User Account"
      uplines={<UplineChips account={account} levels={UPLINES} labelOf={uplineLabel} />}
      figures={[
        { label: "Credit Limit", value: moneyText(account.credit) },
        { label: "Current Balance", value: moneyText(account.balance) },
        trendFigure("Profit / Loss", account.profitLoss),
        resultFigure("Net P/L", account.netProfitLoss),
      ]}
      footer={<span>Sharing: {percentText(account.sharing)}</span>}
      created={formatTime(account.createdAt, "DD MMM YYYY")}
    />
  );
});
