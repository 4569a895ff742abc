import { useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { numberProblem, numberText, readDecimal } from "@/core/format/decimal";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { BANK_LOAD_TEXTS, type PaymentBank, readBanks } from "../banks/payment-bank";
import { CONNECTION_ERROR } from "../texts";
import { addDeposit } from "./actions";
import { DESKTOP_TEXTS, PHONE_TEXTS } from "./texts";

const MINIMUM = 500;

interface Draft {
  step: number;
  amount: string;
  bank?: PaymentBank;
  utr: string;
  proof?: File;
  isSubmitted: boolean;
}

const EMPTY: Draft = { step: 1, amount: "", utr: "", isSubmitted: false };

/** The wizard's state and actions, shared by the phone and desktop views. */
export function useDeposit() {
  const isPhone = useIsNarrow();
  const banks = useLoad("load_bank_account", {}, { read: readBanks, texts: BANK_LOAD_TEXTS });
  const [draft, setDraft] = useState(EMPTY);
  const [submit, isSending, refuse] = useSubmit("deposit");
  const edit = (changes: Partial<Draft>) => setDraft((before) => ({ ...before, ...changes }));
  const value = readDecimal(draft.amount) ?? 0;

  function confirmAmount() {
    if (value < MINIMUM) refuse(numberProblem(draft.amount) || `Minimum deposit amount is ${MINIMUM}`);
    else edit({ step: 2 });
  }

  async function submitDeposit() {
    const { utr, bank, proof } = draft;
    const amount = numberText(draft.amount);
    if (!bank || !amount) return;
    if (!utr.trim()) return refuse("Please enter the UTR number");
    if (!proof) return refuse("Please upload a payment screenshot");
    const { status } = await submit(() => addDeposit({ amount, utr, bankId: bank.id, proof }), {
      done: "Deposit submitted successfully!",
      refused: "Failed to submit deposit",
      network: CONNECTION_ERROR,
    });
    if (status === "done") edit({ isSubmitted: true });
  }

  return {
    ...draft,
    value,
    banks,
    isPhone,
    texts: isPhone ? PHONE_TEXTS : DESKTOP_TEXTS,
    isBusy: isSending || banks.isLoading,
    edit,
    back: () => edit({ step: draft.step - 1 }),
    reset: () => setDraft(EMPTY),
    confirmAmount,
    submitDeposit,
  };
}

export interface StepProps {
  deposit: ReturnType<typeof useDeposit>;
}
