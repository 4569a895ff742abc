import { type SubmitOptions, useSubmit } from "@/core/api/submit";
import { readDecimal } from "@/core/format/decimal";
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
  onPosted?: () => void;
}

export interface PostingRules extends Pick<SubmitOptions, "done" | "refused" | "network"> {
  types: Record<Direction, "add_balance" | "remove_balance" | "add_khata_balance" | "remove_khata_balance">;
  noAccount: string;
  invalidAmount: string;
  overLimit: string;
}

/**
 * Validates and sends one posting. `post` resolves true when the form should be cleared: also after an unknown outcome,
 * since a second press might book the money twice.
 */
export function usePosting({ account, roles, onPosted }: PostingFormProps, rules: PostingRules) {
  // A named lock still holds when the form is hidden and shown again during the request.
  const [submit, isPosting, showRefusal] = useSubmit("book-posting");
  const refuse = (message: string) => {
    showRefusal(message);
    return false;
  };
  const post = async (direction: Direction, typedAmount: string, comment: string): Promise<boolean> => {
    const amount = readDecimal(typedAmount) ?? 0;
    if (!account) return refuse(rules.noAccount);
    if (amount <= 0) return refuse(rules.invalidAmount);
    if (amount > MAX_POSTING) return refuse(rules.overLimit);
    const { types, done, refused, network } = rules;
    const { status } = await submit(
      () => postLedgerAdjustment({ user_id: account.id, amount, comment, type: types[direction] }, roles),
      { done, refused, network, reload: ["load_ledger"] },
    );
    if (status === "done") onPosted?.();
    return status === "done" || status === "unknown";
  };
  return { post, isPosting };
}
