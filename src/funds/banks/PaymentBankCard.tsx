/*
 * Draws one bank account as a card with its owner chain, totals, payment details and a switch for
 * its status. The card keeps only whether the QR panel is open; everything else comes from the
 * `bank` it is given. Changing the status goes through a submit that asks for the transaction
 * password and then reloads the list, and the new status arrives with that load as a new `bank`.
 */
import { Check, Copy, Landmark, QrCode, X } from "lucide-react";
import { useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { formatTransfer } from "@/core/format/numbers";
import { useSession } from "@/core/session/session";
import { Button } from "@/core/ui/controls/Button";
import { useCopy } from "@/core/ui/controls/CopyButton";
import { Switch } from "@/core/ui/controls/Switch";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { CardFields } from "@/core/ui/display/CardFields";
import { TONE_TINT, toneOf } from "@/core/ui/tones";
import { CONNECTION_ERROR } from "../texts";
import { UplineChips } from "../uplines/UplineChips";
import { toggleBankStatus } from "./actions";
import type { PaymentBank } from "./payment-bank";

export function PaymentBankCard({ bank }: { bank: PaymentBank }) {
  // Belongs to this card alone, so several cards can have their QR panel open at once.
  const [showsQr, setShowsQr] = useState(false);
  const isActive = bank.status === "active";
  // The UPI ID goes before the display name. With neither, the card has no payment buttons and no
  // QR panel.
  const payee = bank.upiId || bank.qrName;
  // Worked out from this bank's own totals: 500 in and 700 out give -200.
  const net = bank.totalDeposit - bank.totalWithdrawal;
  return (
    <article
      aria-label={bank.bank}
      className={cx("@container rounded-xl border border-line", isActive ? "bg-card" : "bg-card/40")}
    >
      <div className="flex items-start gap-3 p-3 sm:p-4">
        <Landmark
          aria-hidden="true"
          className={cx(
            "size-10 shrink-0 rounded-lg p-2.5 @max-xs:hidden",
            TONE_TINT[isActive ? "brand" : "neutral"],
          )}
        />
        <div className={cx("grid min-w-0 flex-1 gap-1 wrap-anywhere", !isActive && "text-muted")}>
          <h2 className="flex flex-wrap items-center gap-x-2 text-sm font-semibold">
            {bank.bank}
            {bank.type && <Badge>{bank.type}</Badge>}
          </h2>
          <p className="flex flex-wrap gap-x-3 text-dense">
            <span className="tabular-nums">{bank.accountNumber}</span>
            <span className="text-muted">{bank.accountName}</span>
          </p>
          <div className="flex min-w-0 flex-wrap gap-1">
            <UplineChips chain={bank.chain} alwaysMaster />
          </div>
        </div>
        <StatusSwitch bank={bank} />
      </div>
      {payee && showsQr && <QrPanel picture={bank.qrPicture} payee={payee} />}
      <div className="grid items-center gap-3 border-t border-line px-3 py-2.5 sm:px-4 @2xl:grid-cols-[1fr_24rem] @max-md:[&_dl]:justify-between @max-md:[&_dl>div]:min-w-0">
        <div className="flex min-w-0 gap-2 empty:@max-2xl:hidden">
          {payee && (
            <>
              <UpiButton upiId={bank.upiId}>{payee}</UpiButton>
              <Button size="small" icon={<QrCode className="size-4" />} onClick={() => setShowsQr(!showsQr)}>
                {showsQr ? "Hide QR" : "Show QR"}
              </Button>
            </>
          )}
        </div>
        <CardFields
          fields={[
            { label: "Total Deposit", value: formatTransfer(bank.totalDeposit), tone: "buy" },
            { label: "Total Withdrawal", value: formatTransfer(bank.totalWithdrawal), tone: "sell" },
            { label: "Net Balance", value: formatTransfer(net), tone: toneOf(net) },
          ]}
        />
      </div>
    </article>
  );
}

/**
 * Shows the status as text to everyone and adds the switch only for sessions that may change it.
 */
function StatusSwitch({ bank }: { bank: PaymentBank }) {
  const viewOnly = useSession((session) => session.viewOnly);
  const [submit, isSending] = useSubmit(`bank:${bank.id}`);
  // Read from the loaded bank and not kept as state, so the switch does not move on the click but
  // when the reloaded list brings the new status.
  const isActive = bank.status === "active";
  const Mark = isActive ? Check : X;

  // The texts are built from the status before the change, so an active bank gives "Deactivate".
  // The password that the dialog collects reaches the request as `tpassword`.
  function toggle() {
    const verb = isActive ? "Deactivate" : "Activate";
    // Falls back to the account holder's name when the chain has no master username.
    const owner = bank.chain.master.username || bank.accountName;
    // The list is loaded again after a refusal too, so the card then shows the server's status and
    // not the one the click assumed.
    return submit((tpassword) => toggleBankStatus(bank, tpassword), {
      what: `${verb} ${bank.bank} ${bank.accountNumber} of ${owner}`,
      where: "the bank accounts",
      password: {
        title: `${verb} Bank Account`,
        subtitle: `Please enter your transaction password to ${verb.toLowerCase()} this bank account (${bank.bank} - ${bank.accountNumber}).`,
      },
      // Both verbs end in "e", so adding "d" gives "activated" or "deactivated".
      done: () => `Account ${verb.toLowerCase()}d successfully`,
      refused: "Failed to update bank account",
      network: CONNECTION_ERROR,
      reload: ["load_bank_account"],
      reloadIfRefused: true,
    });
  }

  // The switch's label is hidden from view but names the bank, which tells the switches of a long
  // list apart for a screen reader.
  return (
    <div className="flex shrink-0 items-center gap-x-3 @max-md:flex-col @max-md:items-end">
      <div className="text-right">
        <p className="text-3xs font-medium tracking-wide text-muted uppercase">Status</p>
        <p
          className={cx("flex items-center gap-1 text-xs font-semibold", isActive ? "text-buy" : "text-sell")}
        >
          <Mark aria-hidden="true" className="size-3.5" />
          {isActive ? "Active" : "Inactive"}
        </p>
      </div>
      {!viewOnly && (
        <Switch
          labelHidden
          label={`${bank.bank} active`}
          checked={isActive}
          disabled={isSending}
          onChange={toggle}
        />
      )}
    </div>
  );
}

/**
 * The text may be the QR display name, when the bank has no UPI ID. The button then has neither a
 * copy icon nor a click action, since there is no ID to copy.
 */
function UpiButton({ upiId, children }: { upiId: string; children: string }) {
  // Called even for an empty ID, because hooks must run on every render. After a copy, the check
  // mark replaces the copy icon for 2000 milliseconds.
  const [copy, isCopied] = useCopy(upiId, { successText: "UPI ID copied to clipboard", checkDuration: 2000 });
  return (
    <Button size="small" className="min-w-0 shrink!" onClick={upiId ? copy : undefined}>
      <span className="truncate">{children}</span>
      {isCopied && <Check className="size-3.5 shrink-0 text-buy" />}
      {!isCopied && upiId && <Copy className="size-3.5 shrink-0 text-muted" />}
    </Button>
  );
}

/**
 * Without a picture an icon holds its place and the payee is still named. For a picture, the
 * browser is told not to send this page's address to the host that serves it.
 */
const QrPanel = ({ picture, payee }: { picture: string; payee: string }) => (
  <div className="grid justify-items-center gap-2 border-t border-line p-4 text-center text-xs">
    <p className="font-semibold">Payment QR Code</p>
    {picture ? (
      <img
        src={picture}
        alt="QR Code"
        referrerPolicy="no-referrer"
        className="size-40 rounded-lg bg-white object-contain p-2"
      />
    ) : (
      <QrCode aria-hidden="true" className="size-24 rounded-lg bg-well p-6 text-muted" />
    )}
    <p className="text-muted wrap-anywhere">Scan to pay: {payee}</p>
  </div>
);
