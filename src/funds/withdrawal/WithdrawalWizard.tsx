/*
 * Shows the withdrawal on wider screens as three steps inside a common frame. The current step
 * number lives in the `withdrawal` object, which is passed on to the step, the frame and the
 * notices, so they all read the same state. Until the first load ends only a loading text shows,
 * and without a balance a separate screen replaces the steps.
 */
import { ArrowLeft, RefreshCw, Wallet } from "lucide-react";
import type { ReactNode } from "react";
import { Link } from "react-router";
import { grouped } from "@/core/format/numbers";
import { Button, buttonClass } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { Loading } from "@/core/ui/states/Loading";
import { WizardCard } from "../wizard/pieces";
import { StepBar } from "../wizard/StepBar";
import { BalanceFailure, SupportChannelLinks } from "./notices";
import { AmountStep, ConfirmStep, MethodStep } from "./steps";
import type { WithdrawalProps } from "./useWithdrawal";

/**
 * Runs parallel to `STEPS`: the label and the component of a step share an index, so a step added
 * or moved in one list must change in the other.
 */
const LABELS = ["Amount", "Method", "Confirm"];
/**
 * Indexed from 0, while `step` counts from 1.
 */
const STEPS = [AmountStep, MethodStep, ConfirmStep];

/** Cut, not rounded: 150.75 shown as 151 would invite an amount that is refused. */
const wholeAmount = (balance: number | undefined) =>
  balance === undefined ? "--" : grouped(Math.trunc(balance));

/**
 * The order of the checks matters: loading comes first, then the missing balance, and only then a
 * step. A balance that turns out empty later also replaces whichever step is open.
 */
export function WithdrawalWizard({ withdrawal }: WithdrawalProps) {
  const { load, step, hasNoBalance } = withdrawal;
  if (load.isFirst) return <Loading text="Loading balance..." />;
  if (hasNoBalance) return <NoBalance withdrawal={withdrawal} />;
  // Step 2 picks index 1, `MethodStep`. A number outside 1 to 3 finds nothing and falls back to
  // the amount.
  const Step = STEPS[step - 1] ?? AmountStep;
  return (
    <Frame
      withdrawal={withdrawal}
      title="Withdrawal"
      subtitle="Secure Payout Request"
      footer={["🔒 256-Bit Encrypted", "⚡ Fast Processing"]}
      onBack={step > 1 ? () => withdrawal.setStep(step - 1) : undefined}
    >
      <StepBar labels={LABELS} step={step} />
      <Step withdrawal={withdrawal} />
    </Frame>
  );
}

/**
 * Offers the two ways on from here: reloading the balance, with the button busy while that runs,
 * or going to the deposit page. It passes no `onBack`, so the frame has no back button.
 */
const NoBalance = ({ withdrawal }: WithdrawalProps) => (
  <Frame
    withdrawal={withdrawal}
    title="Withdraw Funds"
    subtitle="Secure payout to your account"
    footer={["🔒 Secure withdrawal", "⚡ Instant processing"]}
  >
    <EmptyState
      icon={<Wallet />}
      title="Insufficient Balance"
      sub={
        <>
          Your current balance is {wholeAmount(withdrawal.balance)}.
          <br />
          Please deposit funds before requesting a withdrawal.
        </>
      }
      action={
        <div className="flex gap-3">
          <Button
            icon={<RefreshCw aria-hidden="true" className="size-4" />}
            busy={withdrawal.load.isLoading}
            onClick={withdrawal.load.reload}
          >
            Refresh Balance
          </Button>
          <Link to="/Deposit" className={buttonClass({ variant: "primary" })}>
            Deposit Now
          </Link>
        </div>
      }
    />
  </Frame>
);

interface FrameProps extends WithdrawalProps {
  title: string;
  subtitle: string;
  /**
   * Each note is also its React key, so the notes of one footer must differ.
   */
  footer: readonly string[];
  /**
   * Left out on the first step, which hides the back button; from step 3 it leads to step 2.
   */
  onBack?: () => void;
  children: ReactNode;
}

/**
 * Puts the available balance, the load failure notice and the support links around any content, so
 * both the steps and the empty state have them. The balance is coloured by `hasNoBalance`, not by
 * the number shown: a balance of 0.75 is cut to 0 on screen.
 */
const Frame = ({ withdrawal, title, subtitle, footer, onBack, children }: FrameProps) => (
  <WizardCard>
    <header className="flex items-center gap-2">
      {onBack && (
        <IconButton label="Back to Previous Step" className="-ml-2" onClick={onBack}>
          <ArrowLeft />
        </IconButton>
      )}
      <div className="flex-1">
        <h1 className="text-title font-semibold">{title}</h1>
        <p className="text-xs text-muted">{subtitle}</p>
      </div>
      <dl className="text-right">
        <dt className="text-xs text-muted">Available</dt>
        <dd
          className={cx(
            "text-title font-semibold tabular-nums",
            withdrawal.hasNoBalance ? "text-sell" : "text-buy",
          )}
        >
          {wholeAmount(withdrawal.balance)}
        </dd>
      </dl>
    </header>
    <BalanceFailure withdrawal={withdrawal} />
    {children}
    <footer className="grid justify-items-center gap-2.5 border-t border-line pt-4 text-xs text-muted">
      <p>Need help? Contact support</p>
      <SupportChannelLinks withdrawal={withdrawal} />
      <p className="flex gap-4 text-2xs">
        {footer.map((note) => (
          <span key={note}>{note}</span>
        ))}
      </p>
    </footer>
  </WizardCard>
);
