import { useRef } from "react";
import { useEntry } from "@/core/api/entry";
import { type SubmitOptions, useSubmit } from "@/core/api/submit";
import { readDecimal } from "@/core/format/decimal";
import { formatTransfer } from "@/core/format/numbers";
import { UserRole } from "@/core/roles";
import type { BookAccount } from "./account";
import { MAX_POSTING, postLedgerAdjustment } from "./actions";

export type Direction = "CREDIT" | "DEBIT";

/** Who may post from the ledger and cash book screens. */
export const BOOKKEEPERS = [UserRole.admin, UserRole.super, UserRole.master] as const;

export interface PostingFormProps {
  account: BookAccount | undefined;
  /** Who may post; checked again when the request is sent. */
  roles: readonly UserRole[];
  /** `isIdle` tells that nothing has been typed for the next posting yet. */
  onPosted?: (isIdle: boolean) => void;
}

export interface PostingRules extends Pick<SubmitOptions, "done" | "refused" | "network"> {
  types: Record<Direction, "add_balance" | "remove_balance" | "add_khata_balance" | "remove_khata_balance">;
  /** What a posting does, before its amount and after it: "Credit" 5,000 "to" asha. */
  words: Record<Direction, readonly [string, string]>;
  /** The book's name. */
  book: string;
  noAccount: string;
  invalidAmount: string;
  overLimit: string;
}

const EMPTY = { amount: "", comment: "", direction: "CREDIT" as Direction };

/** The direction stays: an amount typed straight after a debit is meant as another. */
const nextPosting = ({ direction }: typeof EMPTY): typeof EMPTY => ({ ...EMPTY, direction });

/** The draft of a posting, which is checked and sent by `post`. The next one can be typed meanwhile. */
export function usePosting({ account, roles, onPosted }: PostingFormProps, rules: PostingRules) {
  const amountField = useRef<HTMLInputElement>(null);
  const entry = useEntry(EMPTY, account?.id, amountField, nextPosting);
  const draft = entry.value;
  const [submit, isPosting, refuse] = useSubmit(`posting:${rules.book}:${account?.id}`);

  const post = async (sent: Direction, comment: string) => {
    const amount = readDecimal(draft.amount) ?? 0;
    if (!account) return refuse(rules.noAccount);
    if (amount <= 0) return refuse(rules.invalidAmount, "amount");
    if (amount > MAX_POSTING) return refuse(rules.overLimit, "amount");
    const { types, words, book, done, refused, network } = rules;
    const [verb, preposition] = words[sent];
    const { status } = await submit(
      () => postLedgerAdjustment({ user_id: account.id, amount, comment, type: types[sent] }, roles),
      {
        what: `${verb} ${formatTransfer(amount)} ${preposition} ${account.name}`,
        where: `the ${book} of ${account.name}`,
        entry,
        mainField: "amount",
        done,
        refused,
        network,
        reload: ["load_ledger"],
      },
    );
    if (status === "done" || status === "unknown") onPosted?.(entry.isIdle());
  };
  const edit = (changes: Partial<typeof draft>) => entry.set((now) => ({ ...now, ...changes }));
  return { draft, edit, amountField, post, isPosting };
}
