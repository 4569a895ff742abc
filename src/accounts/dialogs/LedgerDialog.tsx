import { useRef, useState } from "react";
import { readWhole } from "@/core/format/decimal";
import { FormDialog } from "@/core/overlay/FormDialog";
import type { ReceivedId } from "@/core/read";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { AmountField } from "@/core/ui/fields/AmountField";
import { DecimalField } from "@/core/ui/fields/DecimalField";
import { TextField } from "@/core/ui/fields/TextField";
import { useLimitedText } from "@/core/ui/fields/useLimitedText";
import { type LedgerAdjustment, MAX_POSTING, postLedgerAdjustment } from "@/finance";
import { type EditDialogProps, useDialogSubmit } from "./useDialogSubmit";

const BALANCE_TEXTS = { done: "Balance adjusted successfully!", refused: "Failed to update balance." };

const BOOKS = {
  ledger: { title: "Update Ledger", label: "Enter Amount", word: "balance", texts: BALANCE_TEXTS },
  cash: {
    title: "Update Cash Khata Ledger",
    label: "Enter Cash Amount",
    word: "khata_balance",
    texts: BALANCE_TEXTS,
  },
  interest: {
    title: "Update Cash Balance",
    label: "Enter Interest Deposit Amount",
    word: "interest_balance",
    texts: {
      done: "Interest deposit balance updated successfully!",
      refused: "Failed to update interest balance.",
    },
  },
} as const;

const LIMIT = { amount: MAX_POSTING, message: "Amount cannot be higher than 10 Crore." };
const MAX_RATE = 99;

interface Posted {
  /** What the book's figures changed by: negative for a removal. */
  change: number;
  /** The interest deposit's new daily rate. */
  rate: number;
}

interface LedgerDialogProps extends EditDialogProps<Posted> {
  book: keyof typeof BOOKS;
  account: { receivedId: ReceivedId; username: string; interestRate?: number };
  /** For the interest deposit: the account's rate may not be lower. */
  uplineRate?: number;
}

/** Adds an amount to one of an account's books, or removes it. */
export default function LedgerDialog({ book, account, uplineRate, ...dialog }: LedgerDialogProps) {
  const { title, label, word, texts } = BOOKS[book];
  const amountField = useRef<HTMLInputElement>(null);
  const entry = useLimitedText("", LIMIT);
  const [typedRate, setTypedRate] = useState(String(account.interestRate || ""));
  const [comment, setComment] = useState("");
  const [save, busy] = useDialogSubmit(dialog, texts);
  const amount = entry.refusal ? 0 : (readWhole(entry.field.value) ?? 0);
  const rate = readWhole(typedRate) ?? 0;
  const minRate = Math.min(uplineRate || MAX_RATE, MAX_RATE);

  const post = (direction: "add" | "remove") => {
    if (book === "interest" && (rate < minRate || rate > MAX_RATE)) {
      toast.error(`For active amounts, interest rate must be between ${minRate}% and ${MAX_RATE}%.`);
      return;
    }
    const posting = { user_id: account.receivedId, amount, comment: comment.trim() };
    const adjustment: LedgerAdjustment =
      word === "interest_balance"
        ? { ...posting, type: `${direction}_${word}`, interest_rate: rate }
        : { ...posting, type: `${direction}_${word}` };
    void save(() => postLedgerAdjustment(adjustment), {
      change: direction === "add" ? amount : -amount,
      rate,
    });
  };
  const isBlocked = busy || amount <= 0;
  return (
    <FormDialog
      open
      title={title}
      subtitle={account.username}
      busy={busy}
      onClose={dialog.onClose}
      initialFocus={amountField}
      actions={
        <>
          <Button variant="sell" disabled={isBlocked} onClick={() => post("remove")}>
            Remove
          </Button>
          <Button variant="buy" disabled={isBlocked} onClick={() => post("add")}>
            {busy ? "Saving..." : "Add"}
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
        {...entry.field}
        disabled={busy}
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
          value={typedRate}
          onChange={setTypedRate}
          disabled={busy}
        />
      )}
      <TextField
        label="Comment"
        className="[&_input]:placeholder:text-sm"
        placeholder="Add clear reason or reference notes"
        autoComplete="off"
        value={comment}
        onChange={setComment}
        disabled={busy}
      />
    </FormDialog>
  );
}
