/*
 * Draws the three steps of a withdrawal: the amount, the method, and the details with a summary.
 * The steps keep no form state of their own: they take the object that useWithdrawal returns,
 * spread its field props into the inputs and call its actions. The first step moves on only if
 * confirmAmount accepts the amount, the second as soon as a method is chosen, and the last hands
 * over to submitWithdrawal. Back sets the step number directly, without a check.
 */
import { Landmark, Smartphone } from "lucide-react";
import { Fragment } from "react";
import { readDecimal } from "@/core/format/decimal";
import { useSession } from "@/core/session/session";
import { Button } from "@/core/ui/controls/Button";
import { Badge } from "@/core/ui/display/Badge";
import { DetailList } from "@/core/ui/display/DetailList";
import { AmountField } from "@/core/ui/fields/AmountField";
import { Select } from "@/core/ui/fields/Select";
import { TextField } from "@/core/ui/fields/TextField";
import { ACCOUNT_TYPES } from "../bank-details";
import { ChoiceRow, localAmount, QuickAmounts, StepButtons, StepForm, StepHeading } from "../wizard/pieces";
import type { Payout } from "./payout";
import type { WithdrawalProps } from "./useWithdrawal";

/**
 * The smallest equals MINIMUM in payout.ts, so none of these buttons fills in an amount below it.
 */
const QUICK_AMOUNTS = [100, 500, 1000, 2000, 5000, 10_000];

/**
 * The topic is also the React key of its line, so no two may be the same.
 */
const GUIDELINES = [
  ["Instant Processing:", "Withdrawals are processed instantly during market hours."],
  ["Daily Limit:", "Maximum withdrawal limit is 10,00,000 per day."],
  ["Verification:", "Ensure your bank details are accurate to avoid rejection."],
];

/**
 * Continue and Enter both submit the form, which runs confirmAmount. If the amount is refused, the
 * step stays and the balance is loaded again. QuickAmounts gets the same field props as the input,
 * so a click replaces the typed text. The badge writes the minimum out and has to change together
 * with MINIMUM.
 */
export const AmountStep = ({ withdrawal: { fields, confirmAmount } }: WithdrawalProps) => (
  <StepForm onSubmit={confirmAmount}>
    <StepHeading title="Enter Amount" aside={<Badge tone="brand">Min 100</Badge>} />
    <AmountField {...fields.amount} label="Enter Amount" labelHidden placeholder="0" />
    <QuickAmounts {...fields.amount} amounts={QUICK_AMOUNTS} format={localAmount} />
    <details className="rounded-lg bg-well px-3 text-xs">
      <summary className="cursor-pointer py-2.5 font-semibold">Withdrawal Guidelines</summary>
      <ul className="grid gap-1.5 pb-3 text-muted">
        {GUIDELINES.map(([topic, rule]) => (
          <li key={topic}>
            <strong className="font-semibold text-ink">{topic}</strong> {rule}
          </li>
        ))}
      </ul>
    </details>
    <Button type="submit" variant="primary" size="large">
      Continue
    </Button>
  </StepForm>
);

export function MethodStep({ withdrawal: { edit, setStep } }: WithdrawalProps) {
  // Both calls update the draft through a function of its previous value, so the second builds on
  // the first and neither change is lost. Details typed for the other method stay in the draft,
  // and come back if the user returns to it.
  const choose = (method: Payout["method"]) => {
    edit({ method });
    setStep(3);
  };
  return (
    <>
      <StepHeading title="Select Withdrawal Method" note="Choose how you want to receive funds" />
      <div className="grid gap-2">
        <ChoiceRow
          badge={<Smartphone />}
          title="UPI"
          note="Instant payout directly to your VPA / UPI ID"
          onClick={() => choose("upi")}
        />
        <ChoiceRow
          badge={<Landmark />}
          title="Bank Account"
          note="Direct NEFT / IMPS transfer to savings/current account"
          onClick={() => choose("bank")}
        />
      </div>
      <StepButtons onBack={() => setStep(1)} />
    </>
  );
}

export function ConfirmStep({ withdrawal }: WithdrawalProps) {
  const { payout, isSending } = withdrawal;
  const viewOnly = useSession((session) => session.viewOnly);
  // Both candidates are defined at module level, so the component stays the same from one render
  // to the next. Defined in here, they would be new on each render, and React would remount the
  // inputs and drop the focus at every keystroke.
  const Details = payout.method === "upi" ? UpiDetails : BankDetails;
  return (
    <StepForm onSubmit={withdrawal.submitWithdrawal}>
      <Details withdrawal={withdrawal} />
      <Summary payout={payout} />
      <StepButtons onBack={() => withdrawal.setStep(2)}>
        {!viewOnly && (
          <Button type="submit" variant="primary" size="large" busy={isSending}>
            {isSending ? "Processing..." : "Confirm Payout"}
          </Button>
        )}
      </StepButtons>
    </StepForm>
  );
}

/**
 * `required` does not make the browser stop the form, because StepForm sets noValidate. The check
 * that counts is checkPayoutDetails, which wants an "@" in the ID.
 */
const UpiDetails = ({ withdrawal: { fields } }: WithdrawalProps) => (
  <>
    <StepHeading title="Enter UPI ID" note="Funds will be transferred to this UPI VPA" />
    <TextField
      {...fields.upi}
      required
      label="UPI ID / VPA"
      placeholder="example@upi / 9876543210@paytm"
      hint="Supported: GPay, PhonePe, Paytm, BHIM, Axis, HDFC, ICICI VPA"
    />
  </>
);

/**
 * The account number drops what digitsOnly removes as it is typed. The account type needs no
 * required check: a draft starts with "Savings", and a restored one has "Savings" or "Current".
 * The holder's name, as the first child of the grid, spans both columns, so the order of the
 * fields matters to the layout.
 */
const BankDetails = ({ withdrawal: { fields } }: WithdrawalProps) => (
  <>
    <StepHeading title="Bank Account Details" note="Fill details exactly as printed on passbook/cheque" />
    <div className="grid grid-cols-2 gap-3 *:first:col-span-2">
      <TextField
        {...fields.holder}
        required
        label="Account Holder Name"
        placeholder="Full name as per bank records"
      />
      <TextField
        {...fields.accountNumber}
        required
        label="Account Number"
        placeholder="9 to 18 digits account number"
      />
      <TextField {...fields.bankName} required label="Bank Name" placeholder="e.g. HDFC Bank, SBI, ICICI" />
      <TextField {...fields.ifsc} required label="IFSC Code" placeholder="HDFC0001234" />
      <Select {...fields.accountType} label="Account Type" options={ACCOUNT_TYPES} />
    </div>
  </>
);

/**
 * Reads the draft itself, so the lines follow the inputs above while the user types.
 */
function Summary({ payout }: { payout: Payout }) {
  const details =
    payout.method === "upi"
      ? { "Payout Method": "UPI / VPA", "UPI VPA": payout.upi }
      : { "Payout Method": "Bank Account", "Holder Name": payout.holder, "Account No": payout.accountNumber };
  // The entries keep the order in which they are written, so the amount comes first. Lines without
  // a value are dropped below: while the UPI ID is empty, there is no "UPI VPA" line.
  const lines = Object.entries({ Amount: localAmount(readDecimal(payout.amount) ?? 0), ...details });
  return (
    <section className="rounded-xl bg-well px-4 py-3 text-sm [&_dd]:wrap-anywhere">
      <h3 className="mb-2 flex justify-between text-xs font-semibold">
        Withdrawal Summary <span className="font-normal text-muted">Step 3 of 3</span>
      </h3>
      <DetailList>
        {lines
          .filter(([, value]) => value)
          .map(([label, value]) => (
            <Fragment key={label}>
              <dt>{label}</dt>
              <dd>{value}</dd>
            </Fragment>
          ))}
      </DetailList>
    </section>
  );
}
