/*
 * Renders one margin call as a row whose left edge and background show how low the margin level
 * is. The client and the status tag come first, then the message, the chain of accounts and the
 * amounts with the time. The entry supplies everything, so the card keeps no state of its own, and
 * each missing text has a fallback.
 */
import { UserRound } from "lucide-react";
import { formatTime } from "@/core/format/dates";
import { formatMoney } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";
import type { MarginCall } from "../summary";
import { Tag } from "./Tag";
import { UplineChain } from "./UplineChain";

const RED = "border-red-500 bg-red-500/10 text-red-700 dark:text-red-400";

/** By status number. */
const STATUSES = [
  { word: "Pending", tint: "border-yellow-500 bg-yellow-500/10 text-yellow-800 dark:text-yellow-400" },
  { word: "Success", tint: "border-green-500 bg-green-500/10 text-green-800 dark:text-green-400" },
  { word: "Rejected", tint: RED },
  { word: "Completed", tint: "border-blue-500 bg-blue-500/10 text-blue-700 dark:text-blue-400" },
];
/**
 * Stands in for a status number without a place in STATUSES: 3 gives Completed, 4 gives Active.
 */
const ACTIVE = { word: "Active", tint: RED };

/**
 * Both limits are inclusive: 30 gets the red background, 31 and 50 the orange one with the same
 * red edge, and 51 no colour. The edge keeps its width when transparent, so the texts of all cards
 * line up.
 */
function riskClass(marginLevel: number): string {
  if (marginLevel <= 30) return "border-red-500 bg-red-500/8";
  return marginLevel <= 50 ? "border-red-500 bg-orange-500/8" : "border-transparent";
}

export function MarginCallCard({ entry }: { entry: MarginCall }) {
  const { client, title, body, time } = entry;
  // An entry without a status gets no tag. The test is against undefined because 0 is a real
  // status, which gives Pending.
  const status = entry.status === undefined ? undefined : (STATUSES[entry.status] ?? ACTIVE);
  // Amounts of zero or less are dropped. If none is left, the whole last line goes, and the time
  // with it.
  const amounts = [
    { label: "Dep", amount: entry.deposit, colour: "text-ink" },
    { label: "Curr", amount: entry.balance, colour: "text-brand" },
    { label: "Margin", amount: entry.marginUsed, colour: "text-sell" },
  ].filter(({ amount }) => amount > 0);
  return (
    <div className={cx("grid gap-1 border-l-3 py-2 pr-3 pl-2.5", riskClass(entry.marginLevel))}>
      <p className="flex min-w-0 items-center gap-1.5">
        <UserRound aria-hidden="true" className="size-3.5 shrink-0 text-muted" />
        <span className="truncate font-semibold text-dense">{client.username || "Unknown User"}</span>
        <Tag>ID: {client.id || entry.id}</Tag>
        {status && <Tag tint={cx("ml-auto border", status.tint)}>{status.word}</Tag>}
      </p>
      <p className="wrap-anywhere text-xs">
        <span className="font-medium">{title || body || "Margin Call Alert"}</span>
        {title && body && <span className="line-clamp-2 text-muted">{body}</span>}
      </p>
      <UplineChain row={entry} />
      {amounts.length > 0 && (
        <p className="flex flex-wrap gap-x-3 text-2xs text-muted">
          {amounts.map(({ label, amount, colour }) => (
            <span key={label}>
              {label}: <b className={cx("font-semibold", colour)}>{formatMoney(amount)}</b>
            </span>
          ))}
          <span className="ml-auto">{formatTime(time, "DD MMM, hh:mm a") || "N/A"}</span>
        </p>
      )}
    </div>
  );
}
