/*
 * Describes the client tools as entries of one table, so that a single caller can run them all
 * alike. `Body` edits the shared `Entries`, `isComplete` decides whether the confirm button is
 * enabled, and `check` may still name a problem, with the field it belongs to. `send` then passes
 * the client and the entries to the matching action, while `what`, `where`, `done` and `texts`
 * supply the wording for the attempt and its outcome. The functions here hold no state: what they
 * return follows from their arguments alone.
 */
import { type LucideIcon, Percent, RotateCcw, Scale } from "lucide-react";
import type { ComponentType } from "react";
import type { ApiAnswer } from "@/core/api/contract";
import type { Problem } from "@/core/api/submit";
import { readDecimal } from "@/core/format/decimal";
import { formatTrimmed } from "@/core/format/numbers";
import { counted } from "@/core/format/text";
import type { ButtonVariant } from "@/core/ui/controls/Button";
import { clearClientData, copyClientData, editBrokerage, reopenStanding, settleBalance } from "./actions";
import { BrokerageBody, ClearBody, ReopenBody, SettleBody } from "./bodies";
import { CopyBody } from "./CopyBody";
import { COPY_PARTS, type Entries, type ToolBodyProps, type ToolClient } from "./entries";

export type ToolKind = "clear" | "copy" | "settle" | "brokerage" | "reopen";

interface ClientTool {
  icon?: LucideIcon;
  title: (username: string) => string;
  subtitle: (username: string) => string;
  Body: ComponentType<ToolBodyProps>;
  /**
   * Only adjusts the password field. Copy, settle and brokerage leave it out, yet their
   * `isComplete` still asks for a password.
   */
  passwordField?: { label?: string; placeholder?: string; required?: true; autoFocus?: true };
  button: { label: string; busyLabel?: string; variant?: ButtonVariant };
  /** Whether the confirm button is enabled. */
  isComplete: (entries: Entries) => boolean;
  /** Why the entries cannot be sent, if so. */
  check?: (entries: Entries) => Problem<keyof Entries> | undefined;
  send: (client: ToolClient, entries: Entries) => Promise<ApiAnswer>;
  what: (username: string, entries: Entries) => string;
  /** Where the outcome shows. */
  where: (username: string) => string;
  done: (username: string, entries: Entries) => string;
  texts: { refused: string; network: string };
  /** The entries that are still there when the tool is opened again for the same client. */
  keep?: (entries: Entries) => Partial<Entries>;
}

const targetUser = (username: string) => `Target User: ${username}`;
const settingsOf = (username: string) => `the settings of ${username}`;
const tradesOf = (username: string) => `the trades of ${username}`;
/**
 * A password of nothing but spaces counts as missing. The trimming is for this test alone: the
 * entry itself keeps its spaces.
 */
const hasPassword = ({ password }: Entries) => password.trim() !== "";

/**
 * The `Record` type demands an entry for every `ToolKind`, so a new kind does not compile until it
 * is described here.
 */
export const CLIENT_TOOLS: Record<ToolKind, ClientTool> = {
  clear: {
    title: () => "⚠️ Clear Data",
    subtitle: targetUser,
    Body: ClearBody,
    passwordField: { autoFocus: true },
    button: { label: "Confirm Clear", busyLabel: "Clearing...", variant: "danger" },
    isComplete: hasPassword,
    send: clearClientData,
    what: (username) => `Delete all data of ${username}`,
    where: tradesOf,
    done: () => "Data cleared successfully",
    texts: {
      refused: "Failed to clear data",
      network: "Error clearing user data",
    },
  },
  copy: {
    title: (username) => `📋 Copy From ${username}`,
    subtitle: (username) => `Source User: ${username}`,
    Body: CopyBody,
    button: { label: "Copy Selected", busyLabel: "Copying..." },
    // Leaves out the copy options on purpose of the split with `check`: with a target and a
    // password but no option, the button is enabled and `check` gives the reason for refusing.
    isComplete: (entries) => entries.targetIds.length > 0 && hasPassword(entries),
    check: ({ parts }) =>
      Object.values(parts).includes(true) ? undefined : ["Please select at least one copy option"],
    send: copyClientData,
    // Filtering `COPY_PARTS` keeps its order, not the order of clicking. With margin and broker
    // ticked for three targets, `copied` is "margin, broker" and the count comes from `counted(3,
    // "client")`.
    what: (username, { parts, targetIds }) => {
      const copied = COPY_PARTS.filter(({ key }) => parts[key]).map(({ word }) => word);
      return `Copy the ${copied.join(", ")} of ${username} to ${counted(targetIds.length, "client")}`;
    },
    where: () => "the settings of those clients",
    done: () => "Data copied successfully",
    texts: {
      refused: "Copy failed",
      network: "Error copying user data",
    },
  },
  settle: {
    icon: Scale,
    title: () => "Settle Extra Balance",
    subtitle: targetUser,
    Body: SettleBody,
    button: { label: "Settle Balance" },
    // Asks only that something has been entered. Text that `readDecimal` cannot read still enables
    // the button, and `check` then refuses it and points to `amount`.
    isComplete: (entries) => entries.amount !== "" && hasPassword(entries),
    check: ({ amount }) =>
      readDecimal(amount) === undefined ? ["Please enter a valid settlement amount", "amount"] : undefined,
    send: settleBalance,
    // The fallback to 0 only keeps the wording well formed for an unreadable amount, which `check`
    // refuses.
    what: (username, { amount }) =>
      `Settle ${formatTrimmed(readDecimal(amount) ?? 0)} of the balance of ${username}`,
    where: (username) => `the balance of ${username}`,
    // Repeats the amount as it was typed, whereas `what` shows the parsed and formatted number.
    done: (username, { amount }) => `Extra balance ${amount} settled for ${username}`,
    texts: {
      refused: "Failed to settle balance",
      network: "Failed to settle balance",
    },
  },
  brokerage: {
    icon: Percent,
    title: () => "Brokerage Edit",
    subtitle: targetUser,
    Body: BrokerageBody,
    button: { label: "Update Brokerage", busyLabel: "Updating..." },
    isComplete: (entries) => entries.rate !== "" && hasPassword(entries),
    // The dates are tested before the rate, so a missing date is reported first. With both dates
    // missing the problem points to `start`; with only the end missing it points to `end`.
    check({ start, end, rate }) {
      if (!start || !end) return ["Please select a valid date range", start ? "end" : "start"];
      return readDecimal(rate) === undefined ? ["Please enter a valid brokerage rate", "rate"] : undefined;
    },
    send: editBrokerage,
    what: (username, { exchange, start, end, rate }) =>
      `Charge the ${exchange} trades of ${username} from ${start} to ${end} at ${rate}`,
    where: tradesOf,
    done: () => "Brokerage updated successfully",
    texts: {
      refused: "Failed to update brokerage",
      network: "Error updating brokerage",
    },
    // The exchange and the period carry over to the next opening, which suits several rates in a
    // row. The rate and the password are not among the kept entries.
    keep: ({ exchange, start, end }) => ({ exchange, start, end }),
  },
  reopen: {
    icon: RotateCcw,
    title: () => "Reopen Standing Orders",
    subtitle: () => "Re-activate user trading standing limits & positions",
    Body: ReopenBody,
    passwordField: {
      label: "Transaction Password",
      placeholder: "Enter Transaction Password",
      required: true,
    },
    button: { label: "Confirm Reopen Standing" },
    // The button is enabled even without a password, so that `check` can answer the click with a
    // message at the password field instead of leaving a disabled button unexplained.
    isComplete: () => true,
    check: (entries) =>
      hasPassword(entries) ? undefined : ["Please enter Transaction Password to authorize", "password"],
    send: reopenStanding,
    what: (username) => `Reopen trading for ${username}`,
    where: settingsOf,
    done: (username) => `Standing orders reopened successfully for ${username}`,
    texts: {
      refused: "Failed to reopen standing. Please verify Transaction Password.",
      network: "Network error while reopening standing orders.",
    },
    keep: ({ password }) => ({ password }),
  },
};
