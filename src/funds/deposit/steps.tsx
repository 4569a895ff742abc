/*
 * Contains three of the wizard's steps: entering the amount, choosing a bank and confirming the
 * payment. They keep almost no state of their own; what is typed or chosen goes straight into the
 * draft through `deposit`, so it survives moving between steps. Submitting the first and last form
 * calls the hook, which takes it from there, and choosing a bank does the same without a form.
 */
import { Landmark } from "lucide-react";
import { useState } from "react";
import { useSession } from "@/core/session/session";
import { ListPlaceholder } from "@/core/table/ListPlaceholder";
import { Button } from "@/core/ui/controls/Button";
import { AmountField } from "@/core/ui/fields/AmountField";
import { PictureField } from "@/core/ui/fields/PictureField";
import { TextField } from "@/core/ui/fields/TextField";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { bankInitial } from "../banks/payment-bank";
import { ChoiceRow, HistoryLink, QuickAmounts, StepButtons, StepForm, StepHeading } from "../wizard/pieces";
import type { StepProps } from "./useDeposit";

const QUICK_AMOUNTS = [500, 1000, 2000, 5000, 10_000, 25_000];
/**
 * The limit is 5 × 1024 × 1024 = 5,242,880 bytes. Change the message together with it.
 */
const PROOF_SIZE = { maxBytes: 5_242_880, message: "File size should be less than 5MB" };

export function AmountStep({ deposit }: StepProps) {
  const { texts, isPhone } = deposit;
  // Shared by the field and the quick amounts, so a tapped amount replaces the typed one in the
  // draft and both show the same value.
  const amount = {
    name: "amount",
    value: deposit.amount,
    onChange: (typed: string) => deposit.edit({ amount: typed }),
  };
  return (
    <StepForm onSubmit={deposit.confirmAmount}>
      <AmountField {...amount} label={texts.amount} hint={texts.minimum} placeholder="500" />
      <QuickAmounts {...amount} amounts={QUICK_AMOUNTS} format={texts.format} />
      <Button type="submit" variant="primary" size="large">
        Continue
      </Button>
      {isPhone && <HistoryLink to="/DepositList">Deposit history</HistoryLink>}
    </StepForm>
  );
}

export function BankStep({ deposit }: StepProps) {
  // `openBanks` may be undefined or empty, and either way the placeholder takes the place of the
  // list and tells loading, failure and "no banks" apart from `banks`. The warning about a closed
  // bank needs `chosen` for its name and stays above whatever is shown. The back button is left
  // out on phones because the page header has one.
  const { texts, isPhone, bank: chosen, banks, openBanks } = deposit;
  return (
    <>
      <StepHeading
        title={texts.chooseBank}
        note={texts.chooseBankNote}
        aside={<strong className="text-base text-brand tabular-nums">{texts.format(deposit.value)}</strong>}
      />
      {chosen && deposit.isBankClosed && (
        <p role="alert" className="rounded-lg bg-warning/10 px-3 py-2 text-xs text-warning">
          {chosen.bank} takes no more payments. If you have already paid, please contact support.
        </p>
      )}
      {openBanks?.length ? (
        <div className="grid gap-2 lg:max-h-80 lg:overflow-y-auto">
          {openBanks.map((bank) => (
            <ChoiceRow
              key={bank.id}
              badge={isPhone ? bankInitial(bank).toUpperCase() : bankInitial(bank)}
              title={bank.bank}
              note={texts.bankMethods}
              onClick={() => deposit.chooseBank(bank)}
            />
          ))}
        </div>
      ) : (
        <ListPlaceholder load={banks} empty={<EmptyState icon={<Landmark />} title={texts.noBanks} />} />
      )}
      {!isPhone && (
        <Button size="large" onClick={deposit.back}>
          Back to Amount
        </Button>
      )}
    </>
  );
}

export function ConfirmStep({ deposit }: StepProps) {
  const { texts, isPhone, isSending } = deposit;
  // A view-only session can open this step and go back, but gets no submit button.
  const viewOnly = useSession((session) => session.viewOnly);
  // Whether the picture field is still reading a file. It is handed to `submitDeposit`, which
  // otherwise couldn't tell a picture still being read from one never chosen, as the draft holds
  // only the finished proof.
  const [isReading, setReading] = useState(false);
  return (
    <StepForm onSubmit={() => deposit.submitDeposit(isReading)}>
      <StepHeading title={texts.confirm} note={texts.confirmNote} />
      {!isPhone && (
        <p className="rounded-lg bg-warning/10 px-3 py-2 text-xs text-warning">
          Upload a clear screenshot showing the UTR / Ref reference number clearly.
        </p>
      )}
      <TextField
        required
        unmarked={isPhone}
        name="utr"
        label={texts.utr}
        placeholder={texts.utrPlaceholder}
        autoComplete="off"
        value={deposit.utr}
        onChange={(utr) => deposit.edit({ utr })}
      />
      <PictureField
        required
        unmarked={isPhone}
        label={texts.proof}
        prompt={texts.proofPrompt}
        promptDetail={texts.proofDetail}
        size={PROOF_SIZE}
        value={deposit.proof}
        onChange={(proof) => deposit.edit({ proof })}
        onReading={setReading}
      />
      <StepButtons onBack={deposit.back}>
        {!viewOnly && (
          <Button type="submit" variant="primary" size="large" busy={isSending}>
            {isSending ? texts.submitting : texts.submit}
          </Button>
        )}
      </StepButtons>
    </StepForm>
  );
}
