/*
 * Builds the descriptions from which the generic text and number dialogs edit one account setting:
 * its title, current value, input, checks, request and the local update after a save. A
 * description is made from the open account, and the builders that serve several fields first take
 * a field name and its texts. Both kinds of limit dialog start from limitDialog, which supplies
 * the check against the upline and the request, and then add their own display and input.
 */
import { Gauge } from "lucide-react";
import type { ComponentProps } from "react";
import {
  CurrentValue,
  type EditDialogProps,
  type EditNumberDialog,
  type EditValueDialog,
  editAccount,
  fieldEdit,
} from "@/accounts";
import type { LimitName } from "@/core/api/records";
import { formatTrimmed } from "@/core/format/numbers";
import { IconTitle } from "@/core/overlay/IconTitle";
import { text } from "@/core/read";
import { AmountField } from "@/core/ui/fields/AmountField";
import type { DecimalFieldProps } from "@/core/ui/fields/DecimalField";
import { MAX_POSTING } from "@/finance";
import type { OpenAccount } from "../../account/useAccount";

/** Describe the dialog for one setting: a text or a number. */
export type ValueDialog = (
  open: OpenAccount,
) => Omit<ComponentProps<typeof EditValueDialog>, "account" | keyof EditDialogProps>;
export type NumberDialog = (
  open: OpenAccount,
) => Omit<ComponentProps<typeof EditNumberDialog>, "account" | keyof EditDialogProps>;

const PROFILE_REFUSED = "Failed to update profile data.";

/**
 * The outer call fixes the field and its texts when the table of dialogs is built; the inner one
 * runs later with the open account. An empty name is displayed as "-", but the input still starts
 * from the empty text.
 */
export const nameDialog =
  (field: "name" | "username", title: string, placeholder: string): ValueDialog =>
  ({ account, apply }) => ({
    title,
    setting: `the ${field}`,
    initial: account[field],
    children: (
      <CurrentValue>
        Current Registry Name: <b>{account[field] || "-"}</b>
      </CurrentValue>
    ),
    field: { label: placeholder, labelHidden: true, placeholder },
    send: (name) =>
      editAccount(
        account.receivedId,
        field === "name" ? { type: "edit_name", name } : { type: "edit_username", user_username: name },
      ),
    texts: { done: "Name updated successfully!", refused: PROFILE_REFUSED },
    busyLabel: "Saving...",
    // The computed key updates the same field that was sent, so a new username leaves `name`
    // untouched.
    onSaved: (name) => apply({ [field]: name }),
  });

const MAX_PERCENT = 99;
const PERCENT_RANGE = "Percentage value must be between 0% and 99%.";

/**
 * The account keeps the percentage as text with its sign, and the input works without it. "85%" is
 * edited as "85", and the sign is put back both for the request and for the local update, so the
 * two stay in the same form.
 */
export const autoSquareOffDialog: NumberDialog = ({ account, apply }) => ({
  title: "Update Auto SQ %",
  setting: "AUTO SQ",
  initial: account.auto_sq_percentage.replace(/%$/, ""),
  children: (
    <CurrentValue>
      Current Config Percentage <b>{account.auto_sq_percentage || "0%"}</b>
    </CurrentValue>
  ),
  field: { label: "Enter New Percentage", placeholder: "e.g. 85", whole: true, suffix: "%" },
  limit: { amount: MAX_PERCENT, message: "Percentage value cannot be higher than 99%." },
  invalid: PERCENT_RANGE,
  // 99 itself passes and 100 is refused.
  check: (percent) => (percent > MAX_PERCENT ? PERCENT_RANGE : undefined),
  send: (percent) =>
    editAccount(account.receivedId, { type: "edit_auto_sq", auto_sq_percentage: `${percent}%` }),
  texts: { done: "Auto Square Percentage updated successfully!", refused: PROFILE_REFUSED },
  busyLabel: "Saving...",
  onSaved: (percent) => apply({ auto_sq_percentage: `${percent}%` }),
});

/** An upline's limit of 0 is no limit. */
const capOf = ({ upline }: OpenAccount, field: LimitName): number => Math.max(upline?.[field] ?? 0, 0);

/** What the dialogs of all limits share. `label` is in title case; `aboveCap` follows it in the refusal. */
function limitDialog(
  open: OpenAccount,
  field: LimitName,
  label: string,
  aboveCap: string,
): Omit<ReturnType<NumberDialog>, "field"> {
  const { account, apply } = open;
  // 0 here covers a missing upline, a missing limit and a negative one, so the code below has one
  // value to test for "no cap".
  const cap = capOf(open, field);
  // The label "Total Deposit" gives "total deposit limit" for the middle of a sentence, and the
  // next line restores just the first capital: "Total deposit limit".
  const lowerCase = `${label.toLowerCase()} limit`;
  const subject = label.charAt(0) + lowerCase.slice(1);
  return {
    title: <IconTitle icon={Gauge}>{`Update ${label} Limit`}</IconTitle>,
    setting: `the ${lowerCase}`,
    initial: text(account[field]),
    invalid: `Please enter a valid ${lowerCase}.`,
    // With a cap of 500, 500 passes and 501 is refused. The test for a cap above 0 is needed
    // because otherwise an upline without a limit would refuse each positive number.
    check: (limit) => (cap > 0 && limit > cap ? `${subject} ${aboveCap}` : undefined),
    send: (limit) => editAccount(account.receivedId, fieldEdit(field, limit)),
    texts: { done: `${subject} updated successfully!`, refused: `Failed to update ${lowerCase}.` },
    onSaved: (limit) => apply({ [field]: limit }),
  };
}

export const accountLimitDialog =
  (field: LimitName, label: string): NumberDialog =>
  (open) => {
    // A missing limit of the account counts as 0 and is shown with "(no limit)". When the cap is
    // 0, the cap line is left out and the placeholder explains what 0 means.
    const [cap, current] = [capOf(open, field), open.account[field] ?? 0];
    return {
      ...limitDialog(open, field, label, `cannot be more than the upline's limit of ${cap}`),
      children: (
        <CurrentValue cap={cap ? `Max Cap: ${cap}` : undefined}>
          Current: <b>{current}</b>
          {current === 0 && " (no limit)"}
        </CurrentValue>
      ),
      field: {
        label: `${label} Limit`,
        labelHidden: true,
        whole: true,
        placeholder: cap ? `Max allowed: ${cap}` : `Enter ${label} Limit (0 = no limit)`,
      },
    };
  };

const DEPOSIT_INPUT_LIMIT = { amount: MAX_POSTING, message: "Amount cannot exceed 10 Crore." };
/**
 * Kept at module level so that the component stays the same between renders. One created inside
 * the builder would be a new type each time, and React remounts an input whose component type
 * changes.
 */
const DepositInput = (field: DecimalFieldProps) => <AmountField {...field} words="all" />;

/**
 * Two ceilings apply here: the fixed `limit` with MAX_POSTING, equal for all accounts, and the
 * upline's cap in the shared `check`, which counts only when it is above 0.
 */
export const depositLimitDialog =
  (field: LimitName, label: string): NumberDialog =>
  (open) => {
    const cap = capOf(open, field);
    // Formatted for display and for the refusal only; the comparison in limitDialog uses the plain
    // number.
    const capText = formatTrimmed(cap);
    return {
      ...limitDialog(open, field, label, `cannot exceed Master limit of ${capText}`),
      children: (
        <CurrentValue cap={cap ? `Max Cap: ${capText}` : undefined}>
          Current: <b>{formatTrimmed(open.account[field] ?? 0)}</b>
        </CurrentValue>
      ),
      field: {
        label: `${label} Limit`,
        labelHidden: true,
        whole: true,
        placeholder: cap ? `Max: ${cap}` : `Enter ${label} Limit`,
      },
      input: DepositInput,
      limit: DEPOSIT_INPUT_LIMIT,
    };
  };
