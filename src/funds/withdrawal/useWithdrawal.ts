import { useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { readDecimal } from "@/core/format/decimal";
import { formatTransfer } from "@/core/format/numbers";
import { useCloseWhenSent } from "@/core/overlay/useCloseWhenSent";
import { digitsOnly, IN_CAPITALS } from "../bank-details";
import { CONNECTION_ERROR } from "../texts";
import { addWithdrawal } from "./actions";
import {
  checkPayoutDetails,
  checkWithdrawalAmount,
  EMPTY_PAYOUT,
  type Payout,
  readUserBalance,
} from "./payout";

/** Only the backend's own message is toasted. */
const LOAD_TEXTS = { network: "" };

/** The state and actions of the screen, shared by the phone page and the desktop wizard. */
export function useWithdrawal() {
  const load = useLoad("load_user_balance", {}, { read: readUserBalance, texts: LOAD_TEXTS });
  useReloadOnEvent(load.reload);
  const [step, setStep] = useState(1);
  const [payout, setPayout] = useState(EMPTY_PAYOUT);
  const [submit, isSending, refuse] = useSubmit("new-withdrawal");
  const reset = () => {
    setStep(1);
    setPayout(EMPTY_PAYOUT);
  };
  const resetWhenSent = useCloseWhenSent(reset, payout);
  const balance = load.data?.balance;
  const edit = (changes: Partial<Payout>) => setPayout((before) => ({ ...before, ...changes }));

  const field = (
    name: Exclude<keyof Payout, "method" | "accountType">,
    clean = (typed: string) => typed,
  ) => ({
    name,
    autoComplete: "off",
    value: payout[name],
    onChange: (typed: string) => edit({ [name]: clean(typed) }),
  });

  /** Whether the amount can be had; says so if not. */
  function checkAmount(): boolean {
    const error = checkWithdrawalAmount(payout.amount, balance);
    if (!error) return true;
    refuse(error, "amount");
    // Money may have come in since the balance was loaded.
    load.reload();
    return false;
  }

  const confirmAmount = () => {
    if (checkAmount()) setStep(2);
  };

  const submitWithAmount = () => {
    if (checkAmount()) void submitWithdrawal();
  };

  /** Whether the amount can still be had is for the backend to say: the desktop's last step has no field for it. */
  async function submitWithdrawal() {
    const problem = checkPayoutDetails(payout);
    if (problem) return refuse(...problem);
    const resetNow = resetWhenSent();
    const destination = payout.method === "upi" ? payout.upi : `account ${payout.accountNumber}`;
    const { status } = await submit(() => addWithdrawal(payout), {
      what: `Withdraw ${formatTransfer(readDecimal(payout.amount) ?? 0)} to ${destination}`,
      where: "your withdrawal requests",
      done: () => "Withdrawal request submitted successfully!",
      refused: "Failed to submit withdrawal request",
      network: CONNECTION_ERROR,
      reload: ["load_user_balance"],
      reloadIfRefused: true,
    });
    if (status === "done" || status === "unknown") resetNow();
  }

  return {
    load,
    balance,
    hasNoBalance: balance !== undefined && balance <= 0,
    step,
    setStep,
    payout,
    edit,
    /** The props of each input, apart from its texts. */
    fields: {
      amount: field("amount"),
      upi: { ...field("upi"), autoCapitalize: "off", spellCheck: false },
      holder: field("holder"),
      accountNumber: { ...field("accountNumber", digitsOnly), inputMode: "numeric" as const },
      ifsc: { ...field("ifsc"), className: IN_CAPITALS },
      bankName: field("bankName"),
      accountType: {
        value: payout.accountType,
        onChange: (accountType: Payout["accountType"]) => edit({ accountType }),
      },
    },
    isSending,
    confirmAmount,
    submitWithAmount,
    submitWithdrawal,
  };
}

export interface WithdrawalProps {
  withdrawal: ReturnType<typeof useWithdrawal>;
}
