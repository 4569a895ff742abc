/*
 * Draws the parts of the client tool dialog that differ from tool to tool: a warning, a form or a
 * note. The bodies hold no state. They show the entries they are given and report a changed field
 * alone through onChange, which the dialog merges into the rest. The password field and the
 * buttons belong to the dialog around them.
 */
import type { ReactNode } from "react";
import { formatAmount, roundTo } from "@/core/format/numbers";
import { today } from "@/core/format/periods";
import { cx } from "@/core/ui/cx";
import { AmountField } from "@/core/ui/fields/AmountField";
import { Select } from "@/core/ui/fields/Select";
import { TextField } from "@/core/ui/fields/TextField";
import { signTone, TONE_TEXT, TONE_TINT } from "@/core/ui/tones";
import type { ToolBodyProps } from "./entries";

const NOTICE = "wrap-anywhere rounded-lg p-3 text-sm";

/**
 * A label above its value, marked up as a description list. The class name is for the value only.
 */
const Tile = ({ label, className, children }: { label: string; className?: string; children: ReactNode }) => (
  <dl className="min-w-0 rounded-lg bg-well px-3 py-2">
    <dt className="text-muted text-xs">{label}</dt>
    <dd className={cx("wrap-anywhere font-semibold text-sm tabular-nums", className)}>{children}</dd>
  </dl>
);

export const ClearBody = ({ client }: ToolBodyProps) => (
  <div className={cx(NOTICE, TONE_TINT.sell)}>
    <p className="font-semibold">Confirmation Required</p>
    <p>
      This action will delete all data for user <strong>{client.username}</strong>.
    </p>
  </div>
);

/**
 * The tiles show the client's figures, while the amount is an entry of its own: it starts from the
 * balance, but editing it leaves the tiles as they are.
 */
export function SettleBody({ client, entries, onChange }: ToolBodyProps) {
  // Rounded before its sign is taken, so that tone and text agree: a profit that rounds to nothing
  // shows a plain 0 in the tone of zero. A missing figure counts as 0 too.
  const net = roundTo(client.netProfitLoss ?? 0);
  return (
    <>
      <div className="grid grid-cols-2 gap-3">
        <Tile label="Current Balance">{client.balance ? formatAmount(client.balance) : "0"}</Tile>
        <Tile label="Net P&L" className={TONE_TEXT[signTone(net)]}>
          {net ? formatAmount(net, { sign: "plusAboveZero" }) : "0"}
        </Tile>
      </div>
      <AmountField
        name="amount"
        label="Settlement Amount"
        placeholder="Enter settlement amount..."
        value={entries.amount}
        onChange={(amount) => onChange({ amount })}
      />
      <TextField
        label="Remark / Note (Optional)"
        placeholder="e.g. Extra balance settlement"
        autoComplete="off"
        value={entries.remark}
        onChange={(remark) => onChange({ remark })}
      />
    </>
  );
}

/**
 * The value is what the request carries, so a label can say more than it, as the one for
 * NSE-EQUITY does.
 */
const EXCHANGES = [
  { value: "NSE-FUTURE", label: "NSE-FUTURE" },
  { value: "MCX-FUTURE", label: "MCX-FUTURE" },
  { value: "NSE-OPTIONS", label: "NSE-OPTIONS" },
  { value: "NSE-EQUITY", label: "NSE-EQUITY (CASH)" },
] as const;

/**
 * Today is asked for on each rendering, so the latest date on offer moves on when the dialog is
 * drawn on a new day. The rate stays as typed here and becomes a number when it is sent.
 */
export const BrokerageBody = ({ entries, onChange }: ToolBodyProps) => (
  <>
    <Select
      label="Select Exchange"
      options={EXCHANGES}
      value={entries.exchange}
      onChange={(exchange) => onChange({ exchange })}
    />
    <div className="grid gap-x-3 gap-y-4 min-[360px]:grid-cols-2">
      <TextField
        type="date"
        name="start"
        label="Start Date"
        max={today()}
        value={entries.start}
        onChange={(start) => onChange({ start })}
      />
      <TextField
        type="date"
        name="end"
        label="End Date"
        max={today()}
        value={entries.end}
        onChange={(end) => onChange({ end })}
      />
    </div>
    <AmountField
      name="rate"
      label="New Brokerage Rate"
      placeholder="Enter new brokerage rate..."
      value={entries.rate}
      onChange={(rate) => onChange({ rate })}
    />
  </>
);

/**
 * Shows the name in brackets behind the username, as in bina (Bina), and the username alone when
 * the name is empty.
 */
export const ReopenBody = ({ client: { username, name } }: ToolBodyProps) => (
  <>
    <Tile label="Target Account" className="uppercase">
      {name ? `${username} (${name})` : username}
    </Tile>
    <p className={cx(NOTICE, TONE_TINT.warning)}>
      Reopening standing will restore trading permissions and clear active Square-Off restrictions for this
      account.
    </p>
  </>
);
