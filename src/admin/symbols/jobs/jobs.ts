/*
 * Describes the admin jobs as data and picks those that a given server offers. An entry holds the
 * wording, icon and tones of its job together with the `send` function that runs it, so a new job
 * is added as a table entry. Texts that depend on the segment are functions of its key. `jobsOn`
 * is the way into the table and leaves the entries in table order.
 */
import { BookCheck, FileUp, Gavel, type LucideIcon } from "lucide-react";
import type { ApiAnswer } from "@/core/api/contract";
import type { ButtonVariant } from "@/core/ui/controls/Button";
import type { Tone } from "@/core/ui/tones";
import { type JobInput, runClosing, updateLedger, uploadRates } from "./actions";

export interface AdminJob {
  label: string;
  hint: string;
  Icon: LucideIcon;
  tone: Tone;
  title: string;
  description: (segmentKey: string) => string;
  /** In short, and where to see whether it was done. */
  what: (segmentKey: string) => string;
  where: (segmentKey: string) => string;
  confirmLabel: string;
  confirmVariant: ButtonVariant;
  /** Offered on the main brand's server only. */
  mainServerOnly?: true;
  /**
   * Left out rather than set to false; here the rate job has it, whose description asks for an
   * .xlsx or .csv sheet.
   */
  takesSheet?: true;
  done: string;
  refused: string;
  send: (input: JobInput) => Promise<ApiAnswer>;
}

/**
 * Must stay in upper case without blanks, because `jobsOn` compares it with a name that it has
 * trimmed and put in upper case.
 */
const MAIN_SERVER = "VELMORA";

const JOBS: readonly AdminJob[] = [
  {
    label: "Update Ledger",
    hint: "Update client ledger records",
    Icon: BookCheck,
    tone: "brand",
    title: "Confirm Update Ledger",
    description: () =>
      "Are you sure you want to synchronize and update ledger balances across all active client accounts?",
    what: () => "Update the ledgers of all clients",
    where: () => "the ledgers",
    confirmLabel: "Yes, Update Ledger",
    confirmVariant: "primary",
    mainServerOnly: true,
    done: "Ledger updated successfully!",
    refused: "Failed to update ledger",
    send: updateLedger,
  },
  {
    label: "Update Rate",
    hint: "Update market symbol settlement rates",
    Icon: FileUp,
    tone: "buy",
    title: "Confirm Update Rate",
    description: (segmentKey) =>
      `Upload a settlement rates sheet (.xlsx / .csv) to update market symbol rates for ${segmentKey}.`,
    what: (segmentKey) => `Upload the rates of ${segmentKey}`,
    where: (segmentKey) => `the rates of ${segmentKey}`,
    confirmLabel: "Yes, Update Rate",
    confirmVariant: "buy",
    mainServerOnly: true,
    takesSheet: true,
    done: "Rates updated successfully!",
    refused: "Failed to update rates",
    send: uploadRates,
  },
  {
    label: "Closing",
    hint: "Run closing square-off for symbols",
    Icon: Gavel,
    tone: "sell",
    title: "Confirm Symbol Closing",
    description: (segmentKey) =>
      `Are you sure you want to run closing for ${segmentKey} symbols? This will process standings and square-off settlement rates for open market positions.`,
    what: (segmentKey) => `Run the closing of ${segmentKey}`,
    where: (segmentKey) => `the positions in ${segmentKey}`,
    confirmLabel: "Yes, Run Closing",
    confirmVariant: "danger",
    done: "Weekly closing executed successfully!",
    refused: "Failed to run closing",
    send: runClosing,
  },
];

/**
 * " velmora " becomes "VELMORA" and gets all three jobs. Another name, or an empty one, gets only
 * "Closing", the entry without `mainServerOnly`.
 */
export const jobsOn = (server: string): AdminJob[] =>
  JOBS.filter(({ mainServerOnly }) => !mainServerOnly || server.trim().toUpperCase() === MAIN_SERVER);
