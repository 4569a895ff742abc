/*
 * Lets a bookkeeper credit or debit the target account. The fields only edit a draft held by
 * `usePosting`; submitting hands the draft's direction and comment to `post`, which reads the
 * amount from the same draft, checks it and sends it. Without an account the button is disabled.
 */
import type { SyntheticEvent } from "react";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { AmountField } from "@/core/ui/fields/AmountField";
import { SegmentedField } from "@/core/ui/fields/SegmentedField";
import { TextAreaField } from "@/core/ui/fields/TextAreaField";
import { type PostingFormProps, type PostingRules, usePosting } from "../usePosting";

/**
 * Everything in which this book differs from others that use the hook. `book` is also part of the
 * submit key, which keeps a ledger posting apart from one for the same account under another book
 * name.
 */
const RULES: PostingRules = {
  types: { CREDIT: "add_balance", DEBIT: "remove_balance" },
  words: { CREDIT: ["Credit", "to"], DEBIT: ["Debit", "from"] },
  book: "ledger",
  noAccount: "Please select a target account first.",
  invalidAmount: "Please enter a valid amount.",
  overLimit: "Amount cannot be higher than 10 Crore.",
  done: "Ledger entry updated successfully!",
  refused: "Failed to update balance.",
  network: "Network connection error encountered.",
};

const FLOWS = [
  { value: "CREDIT", label: "CREDIT (+)", tone: "buy" },
  { value: "DEBIT", label: "DEBIT (-)", tone: "sell" },
] as const;

export function LedgerEntryForm(props: PostingFormProps) {
  const { account } = props;
  const { draft, edit, amountField, post, isPosting } = usePosting(props, RULES);
  const submit = (event: SyntheticEvent) => {
    // Otherwise the browser would submit the form itself and load a new page, and the draft would
    // be lost.
    event.preventDefault();
    // The comment is trimmed only on its way out, so the field keeps what was typed; one made of
    // spaces is sent as an empty string.
    void post(draft.direction, draft.comment.trim());
  };
  return (
    <form aria-label="Ledger entry" onSubmit={submit} className="grid grid-cols-1 gap-3">
      <h2 className="font-semibold text-sm">Inject Ledger Entry</h2>
      <div className="rounded-lg border border-line px-3 py-2">
        <p className="text-muted text-xs">Target Ledger Space</p>
        <p className={cx("wrap-anywhere font-semibold text-sm", !account && "text-sell")}>
          {account?.name ?? "No Account Selected"}
        </p>
      </div>
      <SegmentedField
        label="Flow Type"
        options={FLOWS}
        value={draft.direction}
        onChange={(direction) => edit({ direction })}
      />
      <AmountField
        ref={amountField}
        name="amount"
        required
        label="Amount"
        placeholder="Enter statement value"
        value={draft.amount}
        onChange={(amount) => edit({ amount })}
      />
      <TextAreaField
        label="Particular Remittance Logs"
        rows={2}
        placeholder="Enter payment reference summary here"
        value={draft.comment}
        onChange={(comment) => edit({ comment })}
      />
      <Button type="submit" variant="primary" busy={isPosting} disabled={!account}>
        {isPosting ? "Posting To User..." : "Commit Ledger Entry"}
      </Button>
    </form>
  );
}
