import { useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { digitsOnly, IFSC_LENGTH } from "../bank-details";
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
  const [step, setStep] = useState(1);
  const [payout, setPayout] = useState(EMPTY_PAYOUT);
  const [submit, isSending, refuse] = useSubmit("withdrawal");
  const balance = load.data?.balance;
  const edit = (changes: Partial<Payout>) => setPayout((before) => ({ ...before, ...changes }));

  const field = (
    name: Exclude<keyof Payout, "method" | "accountType">,
    clean = (typed: string) => typed,
  ) => ({
    value: payout[name],
    onChange: (typed: string) => edit({ [name]: clean(typed) }),
  });

  function confirmAmount() {
    const error = checkWithdrawalAmount(payout.amount, balance);
    if (error) refuse(error);
    else setStep(2);
  }

  async function submitWithdrawal() {
    const error = checkWithdrawalAmount(payout.amount, balance) ?? checkPayoutDetails(payout);
    if (error) return refuse(error);
    const { status } = await submit(() => addWithdrawal(payout), {
      done: () => "Withdrawal request submitted successfully!",
      refused: "Failed to submit withdrawal request",
      network: CONNECTION_ERROR,
      reload: ["load_user_balance"],
    });
    if (status !== "done") return;
    setStep(1);
    setPayout(EMPTY_PAYOUT);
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
      ifsc: { ...field("ifsc", (typed) => typed.toUpperCase()), maxLength: IFSC_LENGTH },
      bankName: field("bankName"),
      accountType: {
        value: payout.accountType,
        onChange: (accountType: Payout["accountType"]) => edit({ accountType }),
      },
    },
    isSending,
    confirmAmount,
    submitWithdrawal,
  };
}

export interface WithdrawalProps {
  withdrawal: ReturnType<typeof useWithdrawal>;
}
