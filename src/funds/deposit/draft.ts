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
  /** Its `entryOf` when it was sent, until it is refused. */
  sent?: string;
  isSubmitted: boolean;
}

export const EMPTY: Draft = { step: 1, amount: "", utr: "", isSubmitted: false };

/** What makes it another deposit; to leaf through the steps does not. */
export const entryOf = ({ amount, bank, utr, proof }: Draft): string =>
  JSON.stringify([amount, bank?.id, utr, proof?.name]);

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

const textOf = ({ step, amount, bank, utr }: Draft): string =>
  JSON.stringify({ step, amount, bank: bank && { id: bank.id, bank: bank.bank }, utr });

/**
 * Phones drop the page while the payment app is open. Whoever leaves the screen gives the draft up, but not whose session
 * has ended.
 */
export function useKeptDraft(draft: Draft): void {
  const kept = textOf(draft);
  const isSent = draft.sent === entryOf(draft);
  useEffect(() => {
    // After a reload it would invite to send it again.
    if (isSent) return;
    const key = keyOfDraft();
    windowStore.set(key, kept);
    return () => {
      if (keyOfDraft() === key) windowStore.remove(key);
    };
  }, [kept, isSent]);
}

/** For a draft that is being sent: what this returns keeps it if the session ended instead. */
export function keeperOf(draft: Draft): () => void {
  const key = keyOfDraft();
  return () => {
    if (keyOfDraft() !== key) windowStore.set(key, textOf(draft));
  };
}
