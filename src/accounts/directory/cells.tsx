/*
 * Renders the values that account tables and cards share: amounts, the sharing percentage and the
 * edit button. `EditableValue` asks the session whether its children become a button, and
 * `SharingValue` builds on it, so their callers pass `onEdit` without checking for a view-only
 * login.
 */
import type { ReactNode } from "react";
import { openWorkspace } from "@/core/accounts/AccountLink";
import { type AmountRule, formatAmount } from "@/core/format/numbers";
import { useSession } from "@/core/session/session";
import { AmountText } from "@/core/ui/display/AmountText";
import { signTone } from "@/core/ui/tones";
import { type AccountRow, percentText } from "./account-row";

/**
 * Only a missing amount is a dash; 0 is formatted like other amounts.
 */
export const moneyText = (amount: number | undefined): string =>
  amount === undefined ? "-" : formatAmount(amount);

/**
 * One object for all cells, so `AmountText` gets the same `rule` on each render.
 */
const SIGNED: AmountRule = { sign: "plusAboveZero", tone: signTone };

export const SignedAmount = ({ amount }: { amount: number | undefined }) =>
  amount === undefined ? (
    <span className="font-medium text-muted">-</span>
  ) : (
    <AmountText amount={amount} rule={SIGNED} className="font-medium" />
  );

interface EditableValueProps {
  hint: string;
  onEdit: () => void;
  children: ReactNode;
}

/** A value that opens its dialog on a click; plain text for a view-only login. */
export function EditableValue({ hint, onEdit, children }: EditableValueProps) {
  const viewOnly = useSession((session) => session.viewOnly);
  // Leaves before a button exists, so a view-only login has nothing to focus or click.
  if (viewOnly) return children;
  return (
    <button
      type="button"
      title={hint}
      onClick={onEdit}
      className="-m-2 p-2 in-data-part:my-0 in-data-part:py-0 underline decoration-muted/60 decoration-dotted underline-offset-4 -outline-offset-2 hover:text-brand"
    >
      {children}
    </button>
  );
}

export const SharingValue = ({ account, onEdit }: { account: AccountRow; onEdit: () => void }) => (
  <EditableValue hint="Click to Edit Sharing %" onEdit={onEdit}>
    {percentText(account.sharing)}
  </EditableValue>
);

/**
 * Unlike `EditableValue`, it does not look at the session, so whoever places it decides about
 * view-only logins.
 */
export const EditButton = ({ account }: { account: AccountRow }) => (
  <button
    type="button"
    data-tour="edit-account"
    onClick={() => openWorkspace(account.id)}
    className="h-8 rounded-md bg-brand/10 px-2.5 align-middle font-semibold text-2xs text-brand hover:bg-brand/20 lg:h-6"
  >
    EDIT
  </button>
);
