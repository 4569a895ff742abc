/*
 * Puts the deposit wizard together: progress, the current step and, once submitted, a success
 * panel in place of both. `useDeposit` owns the state, and the whole object is handed to each
 * step, which reads and changes the draft through it. Phones get a page with a back button and
 * refresh, other screens a plain card.
 */
import { num } from "@/core/read";
import { useSession } from "@/core/session/session";
import { RefreshButton } from "@/core/ui/controls/RefreshButton";
import { SummaryCard } from "@/core/ui/display/SummaryCard";
import { SuccessPanel } from "../SuccessPanel";
import { WizardCard, WizardPhonePage } from "../wizard/pieces";
import { StepBar, StepStrip } from "../wizard/StepBar";
import { PayStep } from "./PayStep";
import { AmountStep, BankStep, ConfirmStep } from "./steps";
import { type StepProps, useDeposit } from "./useDeposit";

const LABELS = ["Amount", "Bank", "Pay", "Confirm"];
/**
 * Must keep the order of `LABELS`. Steps count from 1, so step 3 is `STEPS[2]`, the payment.
 */
const STEPS = [AmountStep, BankStep, PayStep, ConfirmStep];

export default function Deposit() {
  const deposit = useDeposit();
  const { step, isPhone, isSubmitted, texts } = deposit;
  // A step outside 1 to 4 falls back to the amount instead of rendering undefined.
  const Step = STEPS[step - 1] ?? AmountStep;
  const Progress = isPhone ? StepStrip : StepBar;
  const body = isSubmitted ? (
    <SuccessPanel title={texts.submitted} duration={2000} onEnd={deposit.reset}>
      {texts.submittedNote}
    </SuccessPanel>
  ) : (
    <>
      {isPhone && <AvailableBalance deposit={deposit} />}
      <Progress labels={LABELS} step={step} />
      <Step deposit={deposit} />
    </>
  );
  if (!isPhone) return <WizardCard>{body}</WizardCard>;
  return (
    <WizardPhonePage
      title="Deposit"
      onBack={step > 1 && !isSubmitted ? deposit.back : undefined}
      refresh={
        <RefreshButton variant="brand" load={{ isLoading: deposit.isBusy, reload: deposit.banks.reload }} />
      }
    >
      {body}
    </WizardPhonePage>
  );
}

function AvailableBalance({ deposit }: StepProps) {
  // `??` moves on to the total only when the current figure is null or undefined, so a balance of
  // 0 is shown as 0.
  const balance = useSession(({ profile }) => num(profile.deposit_current ?? profile.deposit_total));
  return <SummaryCard cells={[{ label: "Available balance", value: deposit.texts.format(balance) }]} />;
}
