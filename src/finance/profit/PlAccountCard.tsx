/*
 * Renders one entry as a stacked card: name and net result on top, then uplines with a share,
 * deposits for a client, and finally the booked amount beside the square-off button. The screen's
 * descriptor decides which rules and tags apply, while the session's role decides which uplines
 * appear and which share a client's card shows. Amounts go down as readers of the live book rather
 * than as finished numbers, so the card itself holds no figure that could grow stale.
 */
import type { ReactNode } from "react";
import { AccountLink } from "@/core/accounts/AccountLink";
import { accountAt } from "@/core/accounts/chain";
import { type AmountRule, grouped } from "@/core/format/numbers";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { columnsForRole } from "@/core/table/columns";
import { Badge } from "@/core/ui/display/Badge";
import { CardFields } from "@/core/ui/display/CardFields";
import { SharingBrokersChip } from "../sharing/summaries";
import { Amount, LiveAmount, type PlView, ShareWithPercent, SquareOffButton } from "./cells";
import { SIGNED } from "./descriptors";
import type { PlEntry } from "./entries";
import { shareOf, sharingRatio } from "./figures";

interface CardProps extends PlView {
  entry: PlEntry;
}

const TAG = "rounded border border-line bg-well px-1.5 py-0.5 font-medium text-2xs text-muted";

/**
 * `min-w-0` lets the left side shrink and wrap its tags, while `shrink-0` keeps the amount or
 * button on the right at full width.
 */
const Line = ({ children, end }: { children: ReactNode; end: ReactNode }) => (
  <div className="flex items-center justify-between gap-2">
    <div className="flex min-w-0 flex-wrap items-center gap-x-1.5 gap-y-1">{children}</div>
    <div className="shrink-0">{end}</div>
  </div>
);

export function PlAccountCard(props: CardProps) {
  const { screen, book, entry } = props;
  const { level, rules } = screen;
  const role = useSession((session) => session.role);
  // A client has a sharing ratio, deposits and a share that depends on the viewer; the upper
  // levels show their own percentage and self share instead.
  const isClient = level.key === "user";
  const amount = (of: "net" | "self" | "booked", rule: AmountRule) => (
    <Amount book={book} entry={entry} of={of} rule={rule} />
  );
  return (
    <div className="grid grid-cols-1 gap-2 text-muted text-xs">
      <Line end={<span className="text-md">{amount("net", rules.cardNet)}</span>}>
        <AccountLink account={entry.account} className="max-w-37.5! font-semibold text-ink text-sm">
          {entry.account.username.toUpperCase() || `${level.word} #${entry.account.id}`}
        </AccountLink>
        {screen.showsShareDetails && <SharingBrokersChip brokers={entry.sharingBrokers} />}
        <Badge tone="brand">
          {isClient ? sharingRatio(entry, role === UserRole.broker) : `${entry.self.percent}%`}
        </Badge>
      </Line>
      <Line
        end={
          isClient ? <RoleShare {...props} role={role} /> : <>Self Share: {amount("self", rules.cardSelf)}</>
        }
      >
        {level.key === "admin" && <span className={TAG}>Lower: {entry.lower.percent}%</span>}
        {columnsForRole(screen.tags, role).map(({ level: uplineLevel }) => {
          const { key, word } = uplineLevel;
          // An upline without a username adds nothing, because React prints no text for an empty
          // string. A client's card cuts the level's word to its first letter, so "Master" would
          // become "M".
          const upline = accountAt(entry, key);
          return (
            upline.username && (
              <AccountLink key={key} account={upline} level={uplineLevel} className={TAG}>
                {isClient ? word[0] : word}: {upline.username}
              </AccountLink>
            )
          );
        })}
      </Line>
      {isClient && (
        <div className="border-line border-t pt-2 text-ink">
          <CardFields
            fields={[
              { label: "Deposit total", value: grouped(entry.depositTotal) },
              { label: "Deposit current", value: grouped(entry.depositCurrent) },
              { label: "Self share", value: <ShareWithPercent {...props} /> },
            ]}
          />
        </div>
      )}
      <Line end={<SquareOffButton screen={screen} entry={entry} from="card" />}>
        <span>Booked: {amount("booked", rules.cardBooked)}</span>
      </Line>
    </div>
  );
}

/**
 * The parts are named from the master's position: a super reads `upper` and a broker `lower` of
 * the same entry. A role that is not listed gets no share line.
 */
const ROLE_SHARES: Partial<Record<number, { label: string; share: "upper" | "self" | "lower" }>> = {
  [UserRole.super]: { label: "Super", share: "upper" },
  [UserRole.master]: { label: "Self", share: "self" },
  [UserRole.broker]: { label: "Broker", share: "lower" },
};

/** The share that a client's card shows to this role. */
function RoleShare({ book, entry, role }: CardProps & { role: number | undefined }) {
  // Comparing with undefined, not testing for truth, keeps a role numbered 0 usable as a key. The
  // share is worked out inside `read` below, so each call starts from the book's current live
  // result.
  const shown = role !== undefined && ROLE_SHARES[role];
  if (!shown) return null;
  return (
    <>
      {shown.label}:{" "}
      <LiveAmount book={book} rule={SIGNED} read={() => shareOf(entry[shown.share], book.liveOf(entry))} />
    </>
  );
}
