/*
 * Draws one ledger entry as a compact row for phones. The entry's kind picks a record from a fixed
 * table, which supplies the badge, the colour, the sign, the direction of the icon and the title
 * used when there are no remarks.
 */
import { Clock } from "lucide-react";
import { formatTime } from "@/core/format/dates";
import { formatMoney } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { TONE_TEXT, TONE_TINT, type Tone } from "@/core/ui/tones";
import { FlowIcon } from "../EntryList";
import { amountOf, type BookEntry, kindOf } from "../entries";

const SETTLEMENT = "Weekly P&L Settlement";

/**
 * `satisfies` checks each tone but keeps the exact keys, so looking up a kind that is not listed
 * here fails to compile.
 */
const KINDS = {
  credit: { badge: "DEPOSIT", title: "Fund Deposit", sign: "+", tone: "buy" },
  debit: { badge: "WITHDRAW", title: "Fund Withdrawal", sign: "-", tone: "sell" },
  cashDeposit: { badge: "CASH DEP", title: "Cash Deposit", sign: "+", tone: "buy" },
  cashWithdraw: { badge: "CASH WIT", title: "Cash Withdraw", sign: "-", tone: "warning" },
  profit: { badge: "P&L PROFIT", title: SETTLEMENT, sign: "+", tone: "buy" },
  loss: { badge: "P&L LOSS", title: SETTLEMENT, sign: "-", tone: "sell" },
} satisfies Record<string, { badge: string; title: string; sign: string; tone: Tone }>;

/**
 * The amount is printed without its own sign, because the record supplies one. When `amountOf`
 * gives zero, `plainAmount` is shown instead.
 */
export function LedgerPhoneRow({ entry }: { entry: BookEntry }) {
  const kind = kindOf(entry);
  const result = entry.settlement < 0 ? "loss" : "profit";
  // `settlement` has no record of its own and is split by its sign: -120 becomes `loss`, with a
  // minus and the sell colour, while 120 becomes `profit`.
  const { badge, title, sign, tone } = KINDS[kind === "settlement" || kind === "none" ? result : kind];
  return (
    <div className="flex items-center gap-2.5">
      <span
        className={cx(
          "grid size-9 shrink-0 place-items-center rounded-lg max-[360px]:hidden",
          TONE_TINT[tone],
        )}
      >
        <FlowIcon isIn={sign === "+"} />
      </span>
      <div className="min-w-0 flex-1">
        <p className="wrap-anywhere line-clamp-2 font-medium text-xs uppercase">{entry.remarks || title}</p>
        <p className="mt-1 flex items-center gap-1 whitespace-nowrap text-2xs text-muted tabular-nums">
          <Clock aria-hidden="true" className="size-3" />
          {formatTime(entry.time, "DD MMM YYYY, HH:mm") || "N/A"}
        </p>
      </div>
      <div className="grid shrink-0 justify-items-end gap-1">
        <span className={cx("font-semibold text-sm tabular-nums", TONE_TEXT[tone])}>
          {sign + formatMoney(Math.abs(amountOf(entry) || entry.plainAmount))}
        </span>
        <Badge tone={tone}>{badge}</Badge>
      </div>
    </div>
  );
}
