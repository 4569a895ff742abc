import { BookCheck, FileUp, Gavel, type LucideIcon } from "lucide-react";
import type { ApiAnswer } from "@/core/api/client";
import { Refusal, request, requireRole } from "@/core/api/request";
import { UserRole } from "@/core/roles";
import { getSession } from "@/core/session/session";
import type { ButtonVariant } from "@/core/ui/controls/Button";
import type { Tone } from "@/core/ui/tones";

interface JobInput {
  /** The segment's `sheetType`. */
  symbolType: string;
  tpassword: string;
  sheet: File | undefined;
}

export interface AdminJob {
  label: string;
  hint: string;
  Icon: LucideIcon;
  tone: Tone;
  title: string;
  description: (segmentKey: string) => string;
  confirmLabel: string;
  confirmVariant: ButtonVariant;
  /** Offered on the main brand's server only. */
  mainServerOnly?: true;
  takesSheet?: true;
  done: string;
  refused: string;
  send: (input: JobInput) => Promise<ApiAnswer>;
}

const MAIN_SERVER = "VELMORA";

async function uploadRates({ symbolType, tpassword, sheet }: JobInput) {
  if (!sheet) throw new Refusal({ message: "Please upload a rates sheet (.xlsx / .csv)" });
  const { server, id, username, token } = getSession();
  const form = new FormData();
  form.append("file", sheet, sheet.name);
  for (const [name, value] of Object.entries({ type: symbolType, server, id, username, token, tpassword }))
    form.append(name, value);
  return request("update_rate", {}, { form });
}

const JOBS: readonly AdminJob[] = [
  {
    label: "Update Ledger",
    hint: "Update client ledger records",
    Icon: BookCheck,
    tone: "brand",
    title: "Confirm Update Ledger",
    description: () =>
      "Are you sure you want to synchronize and update ledger balances across all active client accounts?",
    confirmLabel: "Yes, Update Ledger",
    confirmVariant: "primary",
    mainServerOnly: true,
    done: "Ledger updated successfully!",
    refused: "Failed to update ledger",
    send: ({ tpassword }) => request("update_ledger", { tpassword }),
  },
  {
    label: "Update Rate",
    hint: "Update market symbol settlement rates",
    Icon: FileUp,
    tone: "buy",
    title: "Confirm Update Rate",
    description: (segmentKey) =>
      `Upload a settlement rates sheet (.xlsx / .csv) to update market symbol rates for ${segmentKey}.`,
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
    description: () =>
      "Are you sure you want to run closing for symbols? This will process standings and square-off settlement rates for open market positions.",
    confirmLabel: "Yes, Run Closing",
    confirmVariant: "danger",
    done: "Weekly closing executed successfully!",
    refused: "Failed to run closing",
    send: ({ symbolType, tpassword }) => request("closing_symbol", { symboltype: symbolType, tpassword }),
  },
];

export const jobsOn = (server: string): AdminJob[] =>
  JOBS.filter(({ mainServerOnly }) => !mainServerOnly || server.trim().toUpperCase() === MAIN_SERVER);

export async function runJob(job: AdminJob, input: JobInput): Promise<ApiAnswer> {
  requireRole([UserRole.admin]);
  return job.send(input);
}
