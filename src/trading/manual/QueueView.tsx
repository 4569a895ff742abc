/*
 * Shows the bulk queue in its stages: the waiting trades with their password field, the progress
 * of a run, and the outcome of each row. The parts draw from values handed in and keep no state of
 * their own; removing a row and typing the password go back through the trade state. TradeDesk
 * decides which parts are mounted, and results can stand above a queue that still has rows.
 */
import { CircleCheck, CircleHelp, CircleX, Trash2 } from "lucide-react";
import { fixed } from "@/core/format/numbers";
import { text } from "@/core/read";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { Card } from "@/core/ui/display/Card";
import { SideBadge } from "@/core/ui/display/SideBadge";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import { TONE_TINT } from "@/core/ui/tones";
import type { BulkProgress, BulkResult } from "./useBulkQueue";
import type { ManualTradeState } from "./useManualTrade";

/**
 * The bar's width is the share of the count, so 3 of 4 gives 75%. The total must be above 0.
 */
export function RunProgress({ current, total, status }: BulkProgress) {
  return (
    <Card role="status">
      <p className="mb-2 flex justify-between gap-3 text-sm">
        <span className="truncate">{status}</span>
        <span className="font-semibold tabular-nums">
          {current}/{total}
        </span>
      </p>
      <div className="h-1.5 overflow-hidden rounded-full bg-well">
        <div
          className="h-full bg-brand transition-[width]"
          style={{ width: `${(current / total) * 100}%` }}
        />
      </div>
    </Card>
  );
}

/**
 * Looked up by a result's status, so a new status needs its entry here. An unknown outcome has its
 * own mark because such a trade is confirmed neither as placed nor as failed.
 */
const MARKS = {
  success: { Icon: CircleCheck, label: "Placed", tint: TONE_TINT.buy },
  failed: { Icon: CircleX, label: "Failed", tint: TONE_TINT.sell },
  unknown: { Icon: CircleHelp, label: "Outcome unknown", tint: TONE_TINT.warning },
};

export function RunResults({ results }: { results: readonly BulkResult[] }) {
  return (
    <ul aria-label="Results" className="grid gap-1">
      {results.map(({ row, status, message }) => {
        // The label goes on the icon because the tint alone would not tell a screen reader how the
        // trade ended.
        const { Icon, label, tint } = MARKS[status];
        return (
          <li key={row.id} className={cx("flex gap-2 rounded-lg px-3 py-2 text-sm", tint)}>
            <Icon role="img" aria-label={label} className="mt-0.5 size-4 shrink-0" />
            <p className="min-w-0 wrap-anywhere">
              <b className="mr-1 font-semibold">{row.name}</b> {message}
            </p>
          </li>
        );
      })}
    </ul>
  );
}

/** The queued trades, and the password that authorises them all. */
export function QueuedTrades({ trade: { queue, form, edit, variant } }: { trade: ManualTradeState }) {
  // The password is the same form field that the single trade uses, so a password typed there is
  // still filled in when the queue takes the form's place.
  const { rows, remove } = queue;
  // A market trade has the price 0 and adds nothing: 2 at 100.5 and 5 at 0 come to 201.00.
  const total = rows.reduce((sum, { price, quantity }) => sum + price * quantity, 0);
  // A row with `entered` was counted by an account's lot size, so its quantity reads "--" until
  // the queue is counted. A row whose pasted name matched no symbol stays listed under that name,
  // with a warning badge.
  return (
    <>
      <Card
        flush
        title={`Bulk Trades (${rows.length})`}
        actions={<span className="font-semibold text-sm tabular-nums">Total: {fixed(total, 2)}</span>}
      >
        <ul aria-label="Queued trades" className="max-h-96 divide-y divide-line overflow-y-auto">
          {rows.map((row) => (
            <li key={row.id} className="flex items-center gap-2 py-1.5 pr-2 pl-4 text-sm">
              <div className="grid min-w-0 flex-1 grid-cols-2 items-center gap-x-3 tabular-nums sm:grid-cols-[1fr_8rem_8rem]">
                <span className="flex flex-wrap items-center gap-x-2 max-sm:col-span-2">
                  <b className="font-semibold wrap-anywhere">{row.name}</b>
                  <SideBadge buy={row.side === "buy"} />
                  {!row.symbol && <Badge tone="warning">Unknown symbol</Badge>}
                </span>
                <span className="text-muted sm:text-right">
                  Qty: {row.entered && !queue.isCounted ? "--" : text(row.quantity)}
                </span>
                <span className="text-right">{fixed(row.price, 2)}</span>
              </div>
              <IconButton label={`Remove ${row.name}`} onClick={() => remove(row)}>
                <Trash2 />
              </IconButton>
            </li>
          ))}
        </ul>
      </Card>
      <Card>
        <PasswordField
          name="password"
          label="Confirm Trading Password"
          placeholder="Enter password to confirm bulk trades"
          className="max-w-md"
          value={form.password}
          onChange={(password) => edit({ password })}
        />
        <p className="mt-2 text-warning text-xs">
          You are about to place {rows.length} trades. {variant.texts.authorize}
        </p>
      </Card>
    </>
  );
}
