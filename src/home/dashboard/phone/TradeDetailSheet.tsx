/*
 * Shows one trade in a dialog: side and symbol in the title, the result and the fill on top, the
 * other amounts below, then the accounts of its hierarchy as buttons, and the time and note at the
 * end. The component keeps no state of its own and reads only the role and the view-only flag from
 * the session. `Fact` draws each labelled value.
 */
import type { ReactNode } from "react";
import { openWorkspace } from "@/core/accounts/AccountLink";
import { fixed, formatSignedMoney, grouped } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { Dialog } from "@/core/overlay/Dialog";
import { text } from "@/core/read";
import { useSession } from "@/core/session/session";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { SideBadge } from "@/core/ui/display/SideBadge";
import { TONE_TEXT, toneOf } from "@/core/ui/tones";
import { visibleAccounts } from "../cards/uplines";
import type { HomeTradeEntry } from "../summary";

/**
 * The dialog is rendered with `open` fixed, so it goes away only when the parent stops rendering
 * this component in answer to `onClose`. A tap on an account closes the sheet only if
 * `openWorkspace` returns a truthy value; otherwise the sheet stays. The accounts are listed in
 * the reverse of the order that `visibleAccounts` gives, on a copy, so its list is not changed.
 */
export function TradeDetailSheet({ trade, onClose }: { trade: HomeTradeEntry; onClose: () => void }) {
  // An account's button is disabled for a view-only session, and also when the account has no id
  // to open.
  const { role, viewOnly } = useSession((session) => session);
  // A remark can be empty or a lone dash, and both count as no note.
  const hasNote = trade.remark !== "" && trade.remark !== "—";
  return (
    <Dialog
      open
      sticky="pointer"
      onClose={onClose}
      className="max-w-sm"
      title={
        <span className="flex items-center gap-2 uppercase">
          <SideBadge buy={trade.side === "buy"} /> {trade.symbol}
        </span>
      }
      footer={<Button onClick={onClose}>Close</Button>}
    >
      <dl className="grid grid-cols-2 gap-3 rounded-xl bg-well p-3">
        <Fact label="Net P&L" className={cx("text-base", TONE_TEXT[toneOf(trade.pnl)])}>
          {formatSignedMoney(trade.pnl)}
        </Fact>
        <Fact label="Qty @ Rate" className="text-base">
          {text(trade.qty)} @ {text(trade.rate)}
        </Fact>
      </dl>
      <dl className="grid grid-cols-2 gap-3 p-3 text-sm">
        <Fact label="Open Rate">{trade.openRate ? text(trade.openRate) : "—"}</Fact>
        <Fact label="Commission" className="text-sell">
          {fixed(trade.commission)}
        </Fact>
        <Fact label="Volume Amount">{grouped(trade.volume, 2, 3)}</Fact>
        <Fact label="Balance (Deposit)">{grouped(trade.balance, 2, 3)}</Fact>
      </dl>
      <h3 className="mt-1 mb-1.5 text-muted text-xs">Account Hierarchy (Tap to open)</h3>
      <div className="flex flex-wrap gap-1.5">
        {visibleAccounts(trade, role)
          .toReversed()
          .map(({ level, id, username }) => (
            <button
              key={level.key}
              type="button"
              disabled={viewOnly || !id}
              onClick={() => openWorkspace(id, "Unable to open user edit panel") && onClose()}
              className="h-10 max-w-full truncate rounded-lg border border-line px-2.5 text-xs enabled:hover:bg-hover"
            >
              {level.word}: <b>{username}</b>
            </button>
          ))}
      </div>
      <p className="mt-4 flex flex-wrap justify-between gap-x-3 text-2xs text-muted">
        <span>{dateText(trade.createdAt, "DD-MM-YYYY HH:mm:ss")}</span>
        {hasNote && <span className="wrap-anywhere">Note: {trade.remark}</span>}
      </p>
    </Dialog>
  );
}

/**
 * The `className` goes to the value alone, so a caller can colour or enlarge a figure while the
 * labels stay alike.
 */
const Fact = ({ label, className, children }: { label: string; className?: string; children: ReactNode }) => (
  <div>
    <dt className="text-muted text-xs">{label}</dt>
    <dd className={cx("font-semibold tabular-nums", className)}>{children}</dd>
  </div>
);
