/*
 * Shows the chosen account as one wide button that opens the picker dialog. Admins get a summary
 * with their own wording, while the other levels share one that also counts the bills. Whether the
 * dialog is open is the only state held here; the choice itself is made inside the dialog and
 * comes back through `bills`.
 */
import { ArrowLeftRight } from "lucide-react";
import { useState } from "react";
import { counted } from "@/core/format/text";
import { Badge } from "@/core/ui/display/Badge";
import { namesOnScreen } from "../bills";
import type { Bills } from "../useBills";
import { AccountMark } from "./AccountMark";
import { BillAccountPickerDialog } from "./BillAccountPickerDialog";

interface AccountSwitcherProps {
  bills: Bills;
  /**
   * Supplied by the parent and printed as given, so it may differ from the account's own number of
   * bills. The admin summary leaves it out.
   */
  billCount: number;
}

/** The chosen account on narrow windows. A tap opens the picker. */
export function AccountSwitcher({ bills, billCount }: AccountSwitcherProps) {
  // The dialog stays mounted and is steered by this flag, which both a choice and a dismissal
  // reset through `onClose`.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button
        type="button"
        aria-haspopup="dialog"
        onClick={() => setOpen(true)}
        className="flex min-h-15 items-center gap-2.5 border-line border-b bg-card px-3 py-2.5 text-left -outline-offset-2 sm:pr-4 sm:pl-5"
      >
        {bills.level.key === "admin" ? (
          <AdminSummary bills={bills} />
        ) : (
          <AccountSummary bills={bills} billCount={billCount} />
        )}
      </button>
      <BillAccountPickerDialog bills={bills} open={isOpen} onClose={() => setOpen(false)} />
    </>
  );
}

const LINES = "grid min-w-0 flex-1 grid-cols-1 text-muted text-xs";
const NAME = "truncate font-semibold text-ink text-sm uppercase";

const SwitchChip = ({ label }: { label: string }) => (
  <Badge tone="brand">
    <ArrowLeftRight aria-hidden="true" className="size-3" />
    {label}
  </Badge>
);

/**
 * Without a chosen account it turns into a prompt. The number in parentheses is that of the rows
 * left by the search, and it waits for `load.data`, so no "(0)" appears before the first answer.
 */
function AccountSummary({ bills: { level, load, chosen, search }, billCount }: AccountSwitcherProps) {
  if (!chosen) {
    return (
      <span className="flex-1 text-center font-semibold text-brand text-sm">
        Select {level.word} Account {load.data && `(${search.rows.length})`}
      </span>
    );
  }
  // A broker without a name or username of its own borrows its master's here, each of the two
  // separately.
  const { name, username } = namesOnScreen(chosen, level);
  const [first, second] = level.key === "user" ? [username, name] : [name, `@${username}`];
  return (
    <>
      <AccountMark isFilled />
      <span className={LINES}>
        <span className="flex items-center gap-1.5">
          <span className={NAME}>{first}</span>
          <Badge>{counted(billCount, "Bill")}</Badge>
        </span>
        <span className="truncate uppercase">{second}</span>
      </span>
      <SwitchChip label="Switch" />
    </>
  );
}

/**
 * Works without a choice too: the undefined letters make the mark fall back to its icon, and the
 * texts ask for an admin. A chosen admin with an empty name and id 7 reads "Admin (ID: #7)".
 */
function AdminSummary({ bills: { chosen } }: { bills: Bills }) {
  return (
    <>
      <AccountMark letters={chosen?.username} isFilled />
      <span className={LINES}>
        <span className="truncate text-3xs uppercase">
          Active Admin <span className="text-brand">• Tap to switch</span>
        </span>
        <span className={NAME}>{chosen ? chosen.username : "Select Admin"}</span>
        <span className="truncate">
          {chosen ? `${chosen.name || "Admin"} (ID: #${chosen.id})` : "Choose admin to view bills"}
        </span>
      </span>
      <SwitchChip label="Change" />
    </>
  );
}
