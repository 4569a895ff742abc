import { request, requireRole } from "@/core/api/request";
import type { ReceivedId } from "@/core/read";
import { STAFF, type UserRole } from "@/core/roles";

/** The largest amount of one posting: 10 crore. */
export const MAX_POSTING = 100_000_000;

type Posting = { user_id: ReceivedId; amount: number; comment: string };

export type LedgerAdjustment =
  | (Posting & {
      type: "add_balance" | "remove_balance" | "add_khata_balance" | "remove_khata_balance";
      interest_rate?: undefined;
    })
  | (Posting & { type: "add_interest_balance" | "remove_interest_balance"; interest_rate: number });

/** Moves money on an account's ledger, cash book or interest deposit. `roles` narrows who may do so. */
export async function postLedgerAdjustment(
  { user_id, amount, comment, type, interest_rate }: LedgerAdjustment,
  roles: readonly UserRole[] = STAFF,
) {
  requireRole(roles);
  return request("edit_user_ledger", { user_id, amount, comment, type, interest_rate });
}
