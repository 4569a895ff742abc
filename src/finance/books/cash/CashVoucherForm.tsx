/*
 * Draws the cash voucher form, whose two buttons post the same draft in opposite directions.
 * `usePosting` holds the draft and does the posting, while RULES gives it this book's posting
 * types and messages. The chosen button decides the direction and, if the narration is blank, the
 * text that is posted. Without an account the name turns into a warning and both buttons are
 * disabled.
 */
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { AmountField } from "@/core/ui/fields/AmountField";
import { TextField } from "@/core/ui/fields/TextField";
import { Spinner } from "@/core/ui/states/Spinner";
import { FlowIcon } from "../EntryList";
import { type PostingFormProps, type PostingRules, usePosting } from "../usePosting";

/**
 * These types move the khata balance and, unlike the interest types, take no rate. The 10 crore in
 * `overLimit` is plain text, so it has to be changed together with MAX_POSTING.
 */
const RULES: PostingRules = {
  types: { CREDIT: "add_khata_balance", DEBIT: "remove_khata_balance" },
  words: { CREDIT: ["Book", "cash in for"], DEBIT: ["Book", "cash out for"] },
  book: "cash book",
  noAccount: "Please map a valid client profile account first.",
  invalidAmount: "Please enter a valid monetary value.",
  overLimit: "Voucher limitations cap execution at 10 Crore.",
  done: "Entry processed successfully.",
  refused: "Voucher rejection error encountered.",
  network: "Network interface pipeline error.",
};

/**
 * `narration` is the comment sent when the field holds nothing but spaces: with "  " typed, CASH
 * IN posts "Counter Cash In". `as const` keeps each direction a literal, so that it fits the type
 * `post` expects.
 */
const VOUCHERS = [
  { direction: "CREDIT", label: "CASH IN", variant: "buy", narration: "Counter Cash In" },
  { direction: "DEBIT", label: "CASH OUT", variant: "sell", narration: "Counter Cash Out" },
] as const;

/** It has no submit button: with two directions, Enter must not pick one. */
export function CashVoucherForm(props: PostingFormProps) {
  const { account } = props;
  // `edit` takes only the changed field, so typing an amount leaves the narration alone.
  // `isPosting` puts a spinner on both buttons but disables neither, so a second press still
  // reaches `post`.
  const { draft, edit, amountField, post, isPosting } = usePosting(props, RULES);
  // Cancelling the submit event keeps the browser from reloading the page and losing the draft,
  // should a submit happen anyway.
  return (
    <form
      aria-label="New voucher"
      onSubmit={(event) => event.preventDefault()}
      className="grid grid-cols-1 gap-3"
    >
      <h2 className="font-semibold text-sm">New Voucher</h2>
      <div className="flex items-center justify-between gap-2 rounded-lg border border-line px-3 py-2">
        <span className={cx("wrap-anywhere font-semibold text-sm", !account && "text-sell")}>
          {account?.name ?? "Unlinked Profile"}
        </span>
        {account?.role && <Badge tone="brand">{account.role}</Badge>}
      </div>
      <AmountField
        label="Cash Amount"
        placeholder="0.00"
        words="tabs"
        ref={amountField}
        name="amount"
        value={draft.amount}
        onChange={(amount) => edit({ amount })}
      />
      <TextField
        label="Narration Log"
        placeholder="Voucher narration..."
        autoComplete="off"
        value={draft.comment}
        onChange={(comment) => edit({ comment })}
      />
      <div className="grid grid-cols-2 gap-2">
        {VOUCHERS.map(({ direction, label, variant, narration }) => (
          <Button
            key={direction}
            variant={variant}
            icon={isPosting ? <Spinner /> : <FlowIcon isIn={direction === "CREDIT"} />}
            // Not `busy`: a press meanwhile must hear that it was not obeyed.
            aria-busy={isPosting || undefined}
            disabled={!account}
            className="px-2!"
            onClick={() => void post(direction, draft.comment.trim() || narration)}
          >
            <span className={cx(isPosting && "sr-only")}>{label}</span>
          </Button>
        ))}
      </div>
    </form>
  );
}
