import { useEffect } from "react";
import { windowStore } from "@/core/platform/storage";
import { num, record, text } from "@/core/read";
import { getSession } from "@/core/session/session";
import type { PaymentBank } from "../banks/payment-bank";

export interface Draft {
  step: number;
  amount: string;
  bank?: Pick<PaymentBank, "id" | "bank">;
  /** Whether the banks have been loaded again since this one was chosen. */
  isBankChecked?: boolean;
  utr: string;
  proof?: File;
  /** It is on its way, or its outcome is not known. */
  isSent?: boolean;
  isSubmitted: boolean;
}

export const EMPTY: Draft = { step: 1, amount: "", utr: "", isSubmitted: false };

/** Another account that logs in to this window begins its own. */
function keyOfDraft(): string {
  const { server, id } = getSession();
  return `deposit_draft ${server} ${id}`;
}

/** The draft that was open when the page was reloaded. */
export function readDraft(): Draft {
  const { step, amount, bank, utr } = record(windowStore.json(keyOfDraft()));
  const { id, bank: name } = record(bank);
  return {
    ...EMPTY,
    step: num(step, 1),
    amount: text(amount),
    bank: text(id) ? { id: text(id), bank: text(name) } : undefined,
    isBankChecked: true,
    utr: text(utr),
  };
}

/**
 * Phones drop the page while the payment app is open. Whoever leaves the screen gives the draft up, but not whose session
 * has ended.
 */
export function useKeptDraft({ step, amount, bank, utr, isSent }: Draft): void {
  const draft = JSON.stringify({ step, amount, bank: bank && { id: bank.id, bank: bank.bank }, utr });
  useEffect(() => {
    // After a reload it would invite to send it again.
    if (isSent) return;
    const key = keyOfDraft();
    windowStore.set(key, draft);
    return () => {
      if (keyOfDraft() === key) windowStore.remove(key);
    };
  }, [draft, isSent]);
}
