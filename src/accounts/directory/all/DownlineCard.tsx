/*
 * Draws one account as a card with its name, role, uplines, money figures, sharing and creation
 * date. The account comes in as a prop and the view-only flag from the session. Edit hands the
 * account's id to `openWorkspace`, so the card keeps no state of its own.
 */
import { memo } from "react";
import { AccountLink, openWorkspace, UplineTags } from "@/core/accounts/AccountLink";
import { LEVEL, levelsAbove } from "@/core/accounts/levels";
import { RoleBadge } from "@/core/accounts/RoleBadge";
import { formatTime } from "@/core/format/dates";
import { useSession } from "@/core/session/session";
import { Button } from "@/core/ui/controls/Button";
import { AccountCard, resultFigure, trendFigure } from "../AccountCard";
import { type AccountRow, percentText } from "../account-row";
import { moneyText } from "../cells";

/**
 * Worked out once for the module, so `UplineTags` gets the same array on each render.
 */
const UPLINES = levelsAbove(LEVEL.user);

/**
 * `memo` skips the render while `account` is the same object, so a changed account has to arrive
 * as a new one.
 */
export const DownlineCard = memo(function DownlineCard({ account }: { account: AccountRow }) {
  const viewOnly = useSession((session) => session.viewOnly);
  return (
    <AccountCard
      account={account}
      heading={<AccountLink account={account}>{account.username || `User #${account.id}`}</AccountLink>}
      badge={<RoleBadge role={account.role} />}
      edit={
        !viewOnly && (
          <Button size="small" title="Edit User Account" onClick={() => openWorkspace(account.id)}>
            Edit
          </Button>
        )
      }
      uplines={<UplineTags spelledOut row={account} levels={UPLINES} />}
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
