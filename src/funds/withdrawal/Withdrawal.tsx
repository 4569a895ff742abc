/*
 * Calls `useWithdrawal` above the choice of view, so the hook's state survives a switch between
 * phone page and wizard.
 */
import { useIsNarrow } from "@/core/ui/breakpoints";
import { useWithdrawal } from "./useWithdrawal";
import { WithdrawalPhonePage } from "./WithdrawalPhonePage";
import { WithdrawalWizard } from "./WithdrawalWizard";

export default function Withdrawal() {
  const withdrawal = useWithdrawal();
  const View = useIsNarrow() ? WithdrawalPhonePage : WithdrawalWizard;
  return <View withdrawal={withdrawal} />;
}
