/*
 * Defines what a deposit in progress consists of and how it is stored and read back. The picture
 * and the submitted flag aren't stored, so a restored draft has no proof and counts as unsent.
 */
import { type Fields, num, record, text } from "@/core/read";
import type { PaymentBank } from "../banks/payment-bank";

export interface Draft {
  step: number;
  amount: string;
  bank?: Pick<PaymentBank, "id" | "bank">;
  /** Whether the banks have been loaded again since this one was chosen. */
  isBankChecked?: boolean;
  utr: string;
  proof?: File;
  isSubmitted: boolean;
}

export const EMPTY: Draft = { step: 1, amount: "", utr: "", isSubmitted: false };

/** For `useKeptDraft`. */
export const DEPOSIT = {
  name: "deposit_draft",
  empty: EMPTY,
  stored: ({ step, amount, bank, utr }: Draft) => ({
    step,
    amount,
    bank: bank && { id: bank.id, bank: bank.bank },
    utr,
  }),
  // Stored data may be incomplete: a missing step becomes 1, and a bank without an id becomes no
  // bank.
  read({ step, amount, bank, utr }: Fields): Draft {
    const { id, bank: name } = record(bank);
    return {
      ...EMPTY,
      step: num(step, 1),
      amount: text(amount),
      bank: text(id) ? { id: text(id), bank: text(name) } : undefined,
      isBankChecked: true,
      utr: text(utr),
    };
  },
  entryOf: ({ amount, bank, utr, proof }: Draft) => [amount, bank?.id, utr, proof?.name],
};
