/*
 * Shows where to send the money and how much: a UPI code with its link on one side, the account
 * details on the other. Nothing of this appears until the chosen bank is known and has been
 * checked. Both panels work from the same payee, and the UPI link also carries the amount of the
 * draft. The main button then moves the draft on to step 4, where the payment is confirmed.
 */
import { Copy, Share2 } from "lucide-react";
import { type MouseEvent, useEffect, useRef, useState } from "react";
import { openShareSheet } from "@/core/device/share";
import { drawQrCode } from "@/core/documents/qr-code";
import { ListPlaceholder } from "@/core/table/ListPlaceholder";
import { Button } from "@/core/ui/controls/Button";
import { CopyButton, useCopy } from "@/core/ui/controls/CopyButton";
import { IconButton } from "@/core/ui/controls/IconButton";
import { Loading } from "@/core/ui/states/Loading";
import { bankInitial, type PaymentBank } from "../banks/payment-bank";
import { Tile } from "../Tile";
import { localAmount, StepButtons, StepHeading } from "../wizard/pieces";
import { buildUpiLink, payeeName } from "./payment";
import type { StepProps } from "./useDeposit";

const COPIED = "Copied to clipboard!";

/**
 * `PayStep` passes on the payee only after ruling out undefined, so the panels can rely on having
 * a bank.
 */
type BankProps = StepProps & { bank: PaymentBank };

export function PayStep({ deposit }: StepProps) {
  const { payee, banks, texts, isPhone } = deposit;
  // Two different waits: without a payee the placeholder reflects the loading of the banks, while
  // a payee not yet checked gets a loading text. Account details stay hidden in both, so that
  // nobody pays into an account on the strength of an outdated list. Going back remains possible.
  if (!payee || !deposit.isBankChecked)
    return (
      <>
        {payee ? <Loading text="Loading payment details..." /> : <ListPlaceholder load={banks} />}
        <StepButtons onBack={deposit.back} />
      </>
    );
  return (
    <>
      {!isPhone && <StepHeading title="Transfer Payment" note="Send exact amount to bank details below" />}
      <p className="flex items-center justify-between gap-3 rounded-xl bg-brand/10 px-4 py-3 text-sm font-medium">
        {texts.send}
        <strong className="text-lg text-brand tabular-nums">{texts.format(deposit.value)}</strong>
      </p>
      <div className="grid grid-cols-1 gap-3 *:rounded-xl *:border *:border-line *:bg-surface *:p-3 lg:grid-cols-2">
        <UpiPanel deposit={deposit} bank={payee} />
        <PayeeDetails deposit={deposit} bank={payee} />
      </div>
      <StepButtons onBack={deposit.back}>
        <Button variant="primary" size="large" onClick={() => deposit.edit({ step: 4 })}>
          {texts.paid}
        </Button>
      </StepButtons>
    </>
  );
}

function PayeeDetails({ deposit: { texts, isPhone }, bank }: BankProps) {
  // Lines with an empty value are dropped, so no copy button is offered for nothing. On wide
  // screens the bank is blanked here because the header already names it. The IFSC is capitalised
  // there too, and the copy button takes the same text: "abcd0123456" is both shown and copied as
  // "ABCD0123456".
  const lines = [
    { label: "Bank", value: isPhone ? bank.bank : "" },
    { label: texts.accountNumber, value: bank.accountNumber },
    { label: texts.ifsc, value: isPhone ? bank.ifsc : bank.ifsc.toUpperCase() },
  ].filter(({ value }) => value);
  return (
    <section className="grid content-start gap-3 wrap-anywhere lg:order-first">
      <header className="flex items-center gap-3">
        {!isPhone && <Tile>{bankInitial(bank)}</Tile>}
        <div>
          <h3 className="text-sm font-semibold">{payeeName(bank)}</h3>
          {!isPhone && <p className="text-xs text-muted">{bank.bank}</p>}
        </div>
      </header>
      {lines.map(({ label, value }) => (
        <div key={label} className="flex items-center justify-between gap-2">
          <dl>
            <dt className="text-xs text-muted">{label}</dt>
            <dd className="text-sm font-semibold tabular-nums select-text">{value}</dd>
          </dl>
          <CopyButton value={value} label={`Copy ${label}`} successText={COPIED} />
        </div>
      ))}
    </section>
  );
}

function UpiPanel({ deposit: { texts, value }, bank }: BankProps) {
  const link = buildUpiLink(bank, value);
  // Both copy hooks must run before the early return below. React needs the same hooks in the same
  // order on each render, and a bank may have no link.
  const [copyLink] = useCopy(link, { successText: COPIED });
  const [copyUpiId] = useCopy(bank.upiId, { successText: COPIED });
  // An empty link means that the bank has no UPI ID. The account details in the other panel still
  // allow a transfer.
  if (!link) return <p className="grid place-items-center text-center text-sm text-muted">{texts.noQr}</p>;

  async function shareUpiLink(event: MouseEvent) {
    const text = `Pay ${localAmount(value)} to ${payeeName(bank)}`;
    // If the share sheet reports no success, the link is copied instead, so the button still has a
    // result. The click event is passed on to the copy.
    if (!(await openShareSheet({ title: "UPI Payment", text, url: link }))) await copyLink(event);
  }

  return (
    <section className="grid grid-cols-1 justify-items-center gap-2">
      <PaymentQr link={link} caption={texts.scan} failedText={texts.noQr} />
      <div className="flex max-w-full items-center">
        <span className="mr-1 min-w-0 text-sm font-semibold wrap-anywhere select-text">{bank.upiId}</span>
        <IconButton label={texts.share} onClick={shareUpiLink}>
          <Share2 className="size-4!" />
        </IconButton>
        <IconButton label="Copy UPI ID" onClick={copyUpiId}>
          <Copy className="size-4!" />
        </IconButton>
      </div>
    </section>
  );
}

function PaymentQr({ link, caption, failedText }: { link: string; caption: string; failedText: string }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const [hasFailed, setFailed] = useState(false);
  // Drawing has to wait for the effect, since the canvas exists only after rendering. A new link,
  // for instance after a change of amount, draws the code again. If drawing fails, the canvas is
  // removed and the caption gives way to the failure text.
  useEffect(() => {
    if (canvas.current) drawQrCode(canvas.current, link).catch(() => setFailed(true));
  }, [link]);
  return (
    <>
      {!hasFailed && (
        <canvas
          ref={canvas}
          role="img"
          aria-label="UPI payment QR code"
          className="size-[174px]! rounded-lg lg:size-[110px]!"
        />
      )}
      <p className="text-center text-xs text-muted">{hasFailed ? failedText : caption}</p>
    </>
  );
}
