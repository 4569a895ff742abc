/*
 * Sends the admin jobs to the backend: updating the ledger, uploading rates and running the
 * closing. Each checks the role before anything else and passes on the transaction password. The
 * upload differs in sending a form with a file.
 */
import type { RequestOf } from "@/core/api/contract";
import { Refusal, repeatable, request, requireRole } from "@/core/api/request";
import { UserRole } from "@/core/roles";
import { getSession } from "@/core/session/session";

export interface JobInput {
  /** The segment's `sheetType`. */
  symbolType: string;
  tpassword: string;
  /**
   * Only uploadRates reads it, and refuses when it is undefined.
   */
  sheet: File | undefined;
}

const RUNNERS = [UserRole.admin];

export async function updateLedger({ tpassword }: JobInput) {
  requireRole(RUNNERS);
  return request("update_ledger", { tpassword });
}

export async function uploadRates({ symbolType, tpassword, sheet }: JobInput) {
  requireRole(RUNNERS);
  if (!sheet) throw new Refusal({ message: "Please upload a rates sheet (.xlsx / .csv)" });
  // Browsers do not send a file that was saved after it was chosen.
  const content = await sheet.arrayBuffer().catch(() => {
    throw new Refusal({ message: "The file has changed since you chose it. Please choose it again." });
  });
  const { server, id, username, token } = getSession();
  // The file is rebuilt from the bytes just read, so a later change on disk cannot affect the
  // upload. The session's fields are added by hand because the request's own data is empty.
  const fields = {
    file: new File([content], sheet.name, { type: sheet.type }),
    type: symbolType,
    server,
    id,
    username,
    token,
    tpassword,
  } satisfies RequestOf<"update_rate">;
  const form = new FormData();
  for (const [name, value] of Object.entries(fields)) form.append(name, value);
  // The rates are listed nowhere, and the same ones may be uploaded again.
  return repeatable(request("update_rate", {}, { form }));
}

export async function runClosing({ symbolType, tpassword }: JobInput) {
  requireRole(RUNNERS);
  return request("closing_symbol", { symboltype: symbolType, tpassword });
}
