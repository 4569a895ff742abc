/*
 * Posts an amount to one of three books of an account, as an addition or a removal. The book
 * selects the texts and the request type, and the interest book also asks for a rate. Typed text
 * lives in one shared entry, from which the amount and rate are read anew on each render. Both
 * buttons lead to the same function, which checks the rate, builds the posting, submits it and
 * then decides whether the dialog closes.
 */
import { useRef, useState } from "react";
import type { ReceivedAccount } from "@/core/accounts/chain";
import { useEntry } from "@/core/api/entry";
import { useSubmit } from "@/core/api/submit";
import { readWhole } from "@/core/format/decimal";
import { formatTrimmed } from "@/core/format/numbers";
import { FormDialog } from "@/core/overlay/FormDialog";
import { Button } from "@/core/ui/controls/Button";
import { AmountField } from "@/core/ui/fields/AmountField";
import { DecimalField } from "@/core/ui/fields/DecimalField";
import { TextField } from "@/core/ui/fields/TextField";
import { type LedgerAdjustment, MAX_POSTING, postLedgerAdjustment } from "@/finance";
import type { EditDialogProps } from "./useDialogSubmit";

const BALANCE_TEXTS = { done: "Balance adjusted successfully!", refused: "Failed to update balance." };

/**
 * `word` becomes the end of the request's type, as in `add_khata_balance`, so it must stay one
 * that `LedgerAdjustment` accepts. `as const` keeps each word a literal type, which the code that
 * builds the posting relies on.
 */
const BOOKS = {
  ledger: {
    title: "Update Ledger",
    label: "Enter Amount",
    place: "ledger",
    word: "balance",
    texts: BALANCE_TEXTS,
  },
  cash: {
    title: "Update Cash Khata Ledger",
    label: "Enter Cash Amount",
    place: "cash book",
    word: "khata_balance",
    texts: BALANCE_TEXTS,
  },
  interest: {
    title: "Update Cash Balance",
    label: "Enter Interest Deposit Amount",
    place: "interest deposit",
    word: "interest_balance",
    texts: {
      done: "Interest deposit balance updated successfully!",
      refused: "Failed to update interest balance.",
    },
  },
} as const;

const MAX_RATE = 99;

interface LedgerDialogProps extends EditDialogProps {
  book: keyof typeof BOOKS;
  account: Omit<ReceivedAccount, "name"> & { interestRate?: number };
  /** For the interest deposit: the account's rate may not be lower. */
  uplineRate?: number;
}

/** Adds amounts to one of an account's books, or removes them. */
export default function LedgerDialog({ book, account, uplineRate, onClose, reload }: LedgerDialogProps) {
  const { id, receivedId, username, interestRate } = account;
  const { title, label, place, word, texts } = BOOKS[book];
  const amountField = useRef<HTMLInputElement>(null);
  // State keeps the starting values of the first render, so a later change of the account's rate
  // does not alter them. A missing or zero rate starts as an empty field.
  const [empty] = useState({ amount: "", rate: String(interestRate || ""), comment: "" });
  const entry = useEntry(empty, id, amountField);
  const [submit, isSending, refuse] = useSubmit(`posting:${book}:${id}`);
  const field = (name: keyof typeof empty) => ({
    name,
    value: entry.value[name],
    // Builds on the latest entry rather than the rendered one, so that an edit of one field cannot
    // undo a recent edit of another.
    onChange: (typed: string) => entry.set((before) => ({ ...before, [name]: typed })),
  });
  // Text that cannot be read as a whole number counts as 0, which disables both buttons.
  const amount = readWhole(entry.value.amount) ?? 0;
  const rate = readWhole(entry.value.rate) ?? 0;
  // An upline rate of 12 allows 12 to 99. A missing or zero one counts as 99, which leaves 99 as
  // the sole accepted rate. One above 99 is lowered to it, so that the range is not empty.
  const minRate = Math.min(uplineRate || MAX_RATE, MAX_RATE);

  const post = async (direction: "add" | "remove") => {
    // The rate is checked for removals too, and before the submit, so a refused rate sends
    // nothing.
    if (book === "interest" && (rate < minRate || rate > MAX_RATE)) {
      refuse(`For active amounts, interest rate must be between ${minRate}% and ${MAX_RATE}%.`, "rate");
      return;
    }
    const posting = { user_id: receivedId, amount, comment: entry.value.comment.trim() };
    // The amount stays positive and the type carries the direction: removing 500 from the cash
    // book sends 500 with `remove_khata_balance`. Testing `word` rather than `book` lets
    // TypeScript narrow it, so that the rate goes with the interest types alone.
    const adjustment: LedgerAdjustment =
      word === "interest_balance"
        ? { ...posting, type: `${direction}_${word}`, interest_rate: rate }
        : { ...posting, type: `${direction}_${word}` };
    const [verb, preposition] = direction === "add" ? ["Add", "to"] : ["Remove", "from"];
    const { status } = await submit(() => postLedgerAdjustment(adjustment), {
      what: `${verb} ${formatTrimmed(amount)} ${preposition} the ${place} of ${username}`,
      where: `the ${place} of ${username}`,
      network: "Network connection error encountered.",
      ...texts,
      entry,
      mainField: "amount",
      reload,
    });
    // After any other status the dialog stays open, so the user can correct the entry and post
    // again.
    if ((status === "done" || status === "unknown") && entry.isIdle()) onClose();
  };
  // An amount of exactly `MAX_POSTING` can still be posted.
  const isBlocked = amount <= 0 || amount > MAX_POSTING;
  return (
    <FormDialog
      open
      title={title}
      subtitle={username}
      onClose={onClose}
      initialFocus={amountField}
      actions={
        <>
          <Button variant="sell" disabled={isBlocked} onClick={() => post("remove")}>
            Remove
          </Button>
          <Button variant="buy" disabled={isBlocked} onClick={() => post("add")}>
            {isSending ? "Saving..." : "Add"}
          </Button>
        </>
      }
    >
      <AmountField
        ref={amountField}
        whole
        words="all"
        label={label}
        placeholder="e.g. 50000"
        error={amount > MAX_POSTING && "Amount cannot be higher than 10 Crore."}
        {...field("amount")}
      />
      {book === "interest" && (
        <DecimalField
          whole
          label={
            <span className="flex justify-between gap-3">
              Daily Interest Rate Percentage <span className="shrink-0">Master Cap: {minRate}%</span>
            </span>
          }
          placeholder={`Min allowed: ${minRate}`}
          suffix="%"
          {...field("rate")}
        />
      )}
      <TextField
        label="Comment"
        className="[&_input]:placeholder:text-sm"
        placeholder="Add clear reason or reference notes"
        autoComplete="off"
        {...field("comment")}
      />
    </FormDialog>
  );
}
