/*
 * Shows the withdrawal on narrow screens as a single page: the balance, then one form with the
 * amount and the payout details together. The balance and the form state come from the
 * `withdrawal` object, and edits go back through its `edit`. When there is no balance, an empty
 * state with support links takes the place of the form, while the link to the history stays.
 */
import { Wallet } from "lucide-react";
import { formatTrimmed } from "@/core/format/numbers";
import { useSession } from "@/core/session/session";
import { Button } from "@/core/ui/controls/Button";
import { RefreshButton } from "@/core/ui/controls/RefreshButton";
import { Card } from "@/core/ui/display/Card";
import { SummaryCard } from "@/core/ui/display/SummaryCard";
import { AmountField } from "@/core/ui/fields/AmountField";
import { SegmentedField } from "@/core/ui/fields/SegmentedField";
import { Select } from "@/core/ui/fields/Select";
import { TextField } from "@/core/ui/fields/TextField";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { ACCOUNT_TYPES } from "../bank-details";
import { HistoryLink, StepForm, WizardPhonePage } from "../wizard/pieces";
import { BalanceFailure, SupportChannelLinks } from "./notices";
import type { WithdrawalProps } from "./useWithdrawal";

/**
 * The values are more than keys for the control: `addWithdrawal` compares the chosen one with
 * "upi" and sends it as `withdrawal_type`.
 */
const METHODS = [
  { value: "bank", label: "Bank account" },
  { value: "upi", label: "UPI" },
] as const;

export function WithdrawalPhonePage({ withdrawal }: WithdrawalProps) {
  const { load, balance, hasNoBalance } = withdrawal;
  // An undefined balance is one that isn't known, which differs from 0, so it shows as "--".
  // During the first load the summary shows "…" instead.
  const amount = balance === undefined ? "--" : formatTrimmed(balance);
  return (
    <WizardPhonePage title="Withdraw" refresh={<RefreshButton variant="brand" load={load} />}>
      <SummaryCard cells={[{ label: "Withdrawable", value: load.isFirst ? "…" : amount }]} />
      <BalanceFailure withdrawal={withdrawal} />
      {hasNoBalance ? (
        <Card flush>
          <EmptyState
            icon={<Wallet />}
            title="No balance to withdraw"
            sub="Your withdrawable balance is 0. Need help? Contact support."
            action={<SupportChannelLinks withdrawal={withdrawal} />}
          />
        </Card>
      ) : (
        <PayoutForm withdrawal={withdrawal} />
      )}
      <HistoryLink to="/WithdrawalList">Withdrawal history</HistoryLink>
    </WizardPhonePage>
  );
}

/**
 * Renders the inputs for the chosen method only: one UPI field, or the five bank fields. A
 * view-only session sees the form without its submit button.
 */
function PayoutForm({ withdrawal }: WithdrawalProps) {
  const { fields, payout, edit, balance, isSending } = withdrawal;
  const viewOnly = useSession((session) => session.viewOnly);
  // Fills in the whole part of the balance, so 150.75 becomes "150"; rounding up would ask for
  // more than there is. The amount is edited as text, hence `String`. The button is disabled while
  // the balance is undefined, so the fallback to 0 never reaches the field by a click.
  const max = (
    <Button
      variant="quiet"
      size="small"
      className="-mr-3"
      disabled={balance === undefined}
      onClick={() => edit({ amount: String(Math.trunc(balance ?? 0)) })}
    >
      MAX
    </Button>
  );
  // Amount and payout details are submitted together here, without the wizard's steps, so the form
  // uses `submitWithAmount`.
  return (
    <StepForm onSubmit={withdrawal.submitWithAmount}>
      <AmountField {...fields.amount} label="Amount" placeholder="100" hint="Minimum 100" suffix={max} />
      <SegmentedField
        label="Send to"
        options={METHODS}
        value={payout.method}
        onChange={(method) => edit({ method })}
      />
      {payout.method === "upi" ? (
        <TextField {...fields.upi} label="UPI ID" placeholder="name@bank" />
      ) : (
        <>
          <TextField {...fields.holder} label="Account holder name" placeholder="Name as per bank" />
          <TextField {...fields.accountNumber} label="Account number" placeholder="9 to 18 digits" />
          <div className="grid grid-cols-[3fr_2fr] gap-3">
            <TextField {...fields.ifsc} label="IFSC" placeholder="HDFC0001234" />
            <Select {...fields.accountType} label="Type" options={ACCOUNT_TYPES} />
          </div>
          <TextField {...fields.bankName} label="Bank name" placeholder="e.g. HDFC Bank" />
        </>
      )}
      {!viewOnly && (
        <Button type="submit" variant="primary" size="large" busy={isSending}>
          {isSending ? "Sending request…" : "Request withdrawal"}
        </Button>
      )}
    </StepForm>
  );
}
