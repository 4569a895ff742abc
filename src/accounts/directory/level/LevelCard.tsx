/*
 * Draws one account of a single-level list as a card in one of two layouts. Levels with
 * `resultLabels` in `LISTS` get the detailed card, the others the compact one, and both fill the
 * same `AccountCard`. Clicks on an editable sharing value go out through `open`. The viewer's role
 * matters to the compact card, where it trims the uplines and can add a badge.
 */
import { KeyRound } from "lucide-react";
import { memo } from "react";
import { AccountLink, UplineTags } from "@/core/accounts/AccountLink";
import { type Level, levelsAbove, levelsBelow } from "@/core/accounts/levels";
import { RoleBadge } from "@/core/accounts/RoleBadge";
import { formatTime } from "@/core/format/dates";
import { formatTrimmed } from "@/core/format/numbers";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { Badge } from "@/core/ui/display/Badge";
import type { Figure } from "@/core/ui/display/figures";
import { AccountCard, EditIcon, resultFigure, trendFigure } from "../AccountCard";
import { type AccountRow, passwordMark, percentText } from "../account-row";
import { moneyText, SharingValue, SignedAmount } from "../cells";
import { LISTS } from "./lists";
import type { OpenDialog } from "./useListDialogs";

interface LevelCardProps {
  account: AccountRow;
  level: Level;
  open: OpenDialog;
}

/**
 * `memo` compares the props by identity, so `open` has to stay the same function between renders;
 * a new one would draw each card again.
 */
export const LevelCard = memo(function LevelCard(props: LevelCardProps) {
  const labels = LISTS[props.level.key].resultLabels;
  // Handing `labels` over as a prop of its own gives `DetailedCard` a pair that cannot be
  // undefined.
  return labels ? <DetailedCard {...props} labels={labels} /> : <CompactCard {...props} />;
});

function DetailedCard({
  account,
  level,
  open,
  labels,
}: LevelCardProps & { labels: readonly [string, string] }) {
  // Missing results count as 0 on this card, while the compact card passes them on as missing:
  // without a `netCommission` this one shows a formatted zero and that one a dash.
  return (
    <AccountCard
      account={account}
      heading={
        <AccountLink account={account}>{account.username || `${level.word} #${account.id}`}</AccountLink>
      }
      badge={<RoleBadge role={level.role} />}
      edit={<EditIcon alwaysShown account={account} label={`Edit ${level.word} Account`} />}
      uplines={<UplineTags spelledOut="all" row={account} levels={levelsAbove(level)} />}
      figures={[
        trendFigure(labels[0], account.profitLoss ?? 0),
        resultFigure(labels[1], account.netProfitLoss ?? 0),
        { label: "Commission", value: moneyText(account.commission ?? 0) },
        { label: "Net Comm", value: moneyText(account.netCommission ?? 0) },
      ]}
      footer={
        <>
          <span>
            Sharing:{" "}
            <span className="font-semibold text-ink">
              <SharingValue account={account} onEdit={() => open("sharing", account)} />
            </span>
          </span>
          {account.hasTransactionPassword && (
            <span className="flex items-center gap-1">
              <KeyRound role="img" aria-label="Transaction password" className="size-3" />
              {passwordMark(account)}
            </span>
          )}
        </>
      }
      created={formatTime(account.createdAt, "DD MMM YYYY")}
    />
  );
}

function CompactCard({ account, level, open }: LevelCardProps) {
  const role = useSession((session) => session.role);
  // With the present `LISTS`, an account that is not a client is a broker here, as the other
  // levels have labels.
  const isClient = level.key === "user";
  // Keeps the levels that lie both above the account and below the viewer: a super looking at a
  // client gets master and broker. `includes` compares by identity, so both functions have to hand
  // out the same `Level` objects.
  const uplines = levelsAbove(level).filter((upline) => levelsBelow(role).includes(upline));
  const ownFigures: Figure[] = isClient
    ? [
        { label: "Total Deposit", value: formatTrimmed(account.credit ?? 0) },
        { label: "Curr Balance", value: formatTrimmed(account.balance ?? 0) },
      ]
    : [
        {
          label: "Sharing",
          value: <SharingValue account={account} onEdit={() => open("sharing", account)} />,
        },
        { label: "TPassword", value: passwordMark(account) },
      ];
  // The badge needs both a client's card and a broker as viewer; otherwise the expression is false
  // and nothing is drawn.
  return (
    <AccountCard
      account={account}
      heading={account.username || "-"}
      badge={isClient && role === UserRole.broker && <Badge>{percentText(account.brokerSharing)}</Badge>}
      edit={<EditIcon account={account} label={`Edit ${level.key}`} />}
      uplines={<UplineTags spelledOut="all" row={account} levels={uplines} plain />}
      figures={[
        ...ownFigures,
        { label: "Net P&L", value: <SignedAmount amount={account.netProfitLoss} /> },
        { label: "Net Commission", value: moneyText(account.netCommission) },
      ]}
      created={formatTime(account.createdAt, "DD/MM/YY • HH:mm")}
    />
  );
}
