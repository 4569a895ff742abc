/*
 * Sends the requests of the client tools, from the client and the entries that the dialog hands
 * over. Each function checks the role before anything else, and each request carries the
 * transaction password. Settling can first read the account again, to keep a balance from being
 * settled twice.
 */
import type { RequestOf } from "@/core/api/contract";
import { requireStill } from "@/core/api/own-changes";
import { request, requireRole } from "@/core/api/request";
import { readDecimal } from "@/core/format/decimal";
import { text } from "@/core/read";
import { ABOVE_BROKER, ABOVE_SUPER, STAFF } from "@/core/roles";
import { type Entries, readFunds, type ToolClient } from "./entries";

const NOT_ALLOWED = "Permission Not Allowed.";

export async function clearClientData({ receivedId }: ToolClient, { password }: Entries) {
  requireRole(ABOVE_SUPER, NOT_ALLOWED);
  return request("user_clear", { user_id: receivedId, tpassword: password.trim() });
}

export async function copyClientData({ receivedId }: ToolClient, { targetIds, parts, password }: Entries) {
  requireRole(ABOVE_BROKER, NOT_ALLOWED);
  const copy: RequestOf<"user_copy"> = {
    source_user_id: receivedId,
    target_user_ids: targetIds,
    tpassword: password.trim(),
  };
  // The parts are flags under the names that the request uses, such as copy_margin, so they are
  // spread in as they are.
  return request("user_copy", { ...copy, ...parts });
}

export async function settleBalance(
  { receivedId, balance }: ToolClient,
  { amount, remark, password }: Entries,
) {
  requireRole(STAFF, NOT_ALLOWED);
  // Only an amount equal to the balance shown depends on that balance. With 900.5 shown, 900.5 is
  // checked against a new read, while an amount of 500 is sent directly.
  if (readDecimal(amount) === balance) {
    // A colleague may have settled it while the password was typed.
    const now = readFunds(await request("single_user", { user_id: receivedId }));
    // Has to come before the request below, which must not go out when the balance has moved.
    requireStill(
      now.balance === balance,
      "Nothing was settled: the balance has changed meanwhile. Check the new settlement amount.",
    );
  }
  return request("user_settle_balance", {
    user_id: receivedId,
    amount: text(readDecimal(amount)),
    remark: remark || "Extra balance settlement",
    tpassword: password.trim(),
  });
}

export async function editBrokerage(
  { receivedId }: ToolClient,
  { exchange, start, end, rate, password }: Entries,
) {
  requireRole(STAFF, NOT_ALLOWED);
  return request("brokrage", {
    user_id: receivedId,
    exchange,
    start,
    end,
    brokerage: readDecimal(rate),
    tpassword: password.trim(),
  });
}

/** Unlike the other tools, this one sends the password exactly as typed. */
export async function reopenStanding({ receivedId }: ToolClient, { password }: Entries) {
  requireRole(ABOVE_SUPER, NOT_ALLOWED);
  return request("reopen", { user_id: receivedId, tpassword: password });
}
