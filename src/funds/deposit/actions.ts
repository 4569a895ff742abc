/*
 * Sends a deposit with its payment proof, for clients and roles above broker. The form carries the
 * values as they are, the headers repeat them without the picture.
 */
import type { RequestName } from "@/core/api/contract";
import { request, requireRole } from "@/core/api/request";
import { ABOVE_BROKER, CLIENT } from "@/core/roles";
import { percentEncode } from "./payment";

interface DepositRequest {
  /** As typed, without grouping. */
  amount: string;
  utr: string;
  bankId: string;
  proof: File;
}

export async function addDeposit({ amount, utr, bankId, proof }: DepositRequest) {
  requireRole([...ABOVE_BROKER, ...CLIENT]);
  // Only the header copy of the reference is encoded: "é12" stays "é12" in the form and becomes
  // "%C3%A912" in the header.
  const parts: [RequestName<"add_deposit">, string | File][] = [
    ["image", proof],
    ["amount", amount],
    ["utr", utr],
    ["bank_id", bankId],
  ];
  const form = new FormData();
  for (const [name, part] of parts) form.set(name, part);
  // The fields are repeated as headers, which can only carry ASCII.
  return request(
    "add_deposit",
    { amount, bank_id: bankId, utr: percentEncode(utr, /\P{ASCII}/gu) },
    { form },
  );
}
