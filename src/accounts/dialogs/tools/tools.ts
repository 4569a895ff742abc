import { type LucideIcon, Percent, RotateCcw, Scale } from "lucide-react";
import type { ComponentType } from "react";
import type { ApiAnswer } from "@/core/api/contract";
import { readDecimal } from "@/core/format/decimal";
import type { ReceivedId } from "@/core/read";
import type { ButtonVariant } from "@/core/ui/controls/Button";
import { clearClientData, copyClientData, editBrokerage, reopenStanding, settleBalance } from "./actions";
import { BrokerageBody, ClearBody, ReopenBody, SettleBody } from "./bodies";
import { CopyBody } from "./CopyBody";
import type { Entries, ToolBodyProps } from "./entries";

export type ToolKind = "clear" | "copy" | "settle" | "brokerage" | "reopen";

interface ClientTool {
  /** Without one the title starts with an emoji. */
  icon?: LucideIcon;
  title: (username: string) => string;
  subtitle: (username: string) => string;
  Body: ComponentType<ToolBodyProps>;
  passwordField?: { label?: string; placeholder?: string; required?: true; autoFocus?: true };
  button: { label: string; busyLabel?: string; variant?: ButtonVariant };
  /** Whether the confirm button is enabled. */
  isComplete: (entries: Entries) => boolean;
  /** Why the entries cannot be sent, if so. */
  check?: (entries: Entries) => string | undefined;
  send: (clientId: ReceivedId, entries: Entries) => Promise<ApiAnswer>;
  done: (username: string, entries: Entries) => string;
  refused: string;
  network: string;
  /** The entries that are still there when the tool is opened again for the same client. */
  keep?: (entries: Entries) => Partial<Entries>;
  /** The list shows nothing that this tool changes. */
  skipsReload?: true;
  /** Sending it twice would post twice, so an unknown outcome closes the dialog. */
  postsMoney?: true;
  cancelsWhileBusy?: true;
}

const targetUser = (username: string) => `Target User: ${username}`;
const hasPassword = ({ password }: Entries) => password.trim() !== "";

export const CLIENT_TOOLS: Record<ToolKind, ClientTool> = {
  clear: {
    title: () => "⚠️ Clear Data",
    subtitle: targetUser,
    Body: ClearBody,
    passwordField: { autoFocus: true },
    button: { label: "Confirm Clear", busyLabel: "Clearing...", variant: "danger" },
    isComplete: hasPassword,
    send: clearClientData,
    done: () => "Data cleared successfully",
    refused: "Failed to clear data",
    network: "Error clearing user data",
  },
  copy: {
    title: (username) => `📋 Copy From ${username}`,
    subtitle: (username) => `Source User: ${username}`,
    Body: CopyBody,
    button: { label: "Copy Selected", busyLabel: "Copying..." },
    isComplete: (entries) => entries.targetIds.length > 0 && hasPassword(entries),
    check: ({ parts }) =>
      Object.values(parts).includes(true) ? undefined : "Please select at least one copy option",
    send: copyClientData,
    done: () => "Data copied successfully",
    refused: "Copy failed",
    network: "Error copying user data",
    skipsReload: true,
  },
  settle: {
    icon: Scale,
    title: () => "Settle Extra Balance",
    subtitle: targetUser,
    Body: SettleBody,
    button: { label: "Settle Balance" },
    isComplete: (entries) => entries.amount !== "" && hasPassword(entries),
    check: ({ amount }) =>
      readDecimal(amount) === undefined ? "Please enter a valid settlement amount" : undefined,
    send: settleBalance,
    done: (username, { amount }) => `Extra balance ${amount} settled for ${username}`,
    refused: "Failed to settle balance",
    network: "Failed to settle balance",
    postsMoney: true,
  },
  brokerage: {
    icon: Percent,
    title: () => "Brokerage Edit",
    subtitle: targetUser,
    Body: BrokerageBody,
    button: { label: "Update Brokerage", busyLabel: "Updating..." },
    isComplete: (entries) => entries.rate !== "" && hasPassword(entries),
    check({ start, end, rate }) {
      if (!start || !end) return "Please select a valid date range";
      return readDecimal(rate) === undefined ? "Please enter a valid brokerage rate" : undefined;
    },
    send: editBrokerage,
    done: () => "Brokerage updated successfully",
    refused: "Failed to update brokerage",
    network: "Error updating brokerage",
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
    isComplete: () => true,
    check: (entries) => (hasPassword(entries) ? undefined : "Please enter Transaction Password to authorize"),
    send: reopenStanding,
    done: (username) => `Standing orders reopened successfully for ${username}`,
    refused: "Failed to reopen standing. Please verify Transaction Password.",
    network: "Network error while reopening standing orders.",
    keep: ({ password }) => ({ password }),
    cancelsWhileBusy: true,
  },
};
