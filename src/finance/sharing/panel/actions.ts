import type { ApiAnswer } from "@/core/api/contract";
import { Refusal, request, requireRole } from "@/core/api/request";
import { STAFF } from "@/core/roles";
import type { Division } from "./division";

interface SharingBrokerEntry {
  ownerId: string;
  /** 0 adds a new one. */
  id: number;
  name: string;
  username: string;
  /** Empty keeps the current password. */
  password: string;
  percent: string;
}

function requireEditor({ canEdit }: Division): void {
  requireRole(STAFF);
  if (!canEdit) throw new Refusal({ message: "Your upline sets your sharing brokers." });
}

export async function saveSharingBroker(
  division: Division,
  { ownerId, id, name, username, password, percent }: SharingBrokerEntry,
): Promise<ApiAnswer> {
  requireEditor(division);
  return request("sharing_broker_save", {
    owner_id: ownerId,
    sb_id: id,
    name,
    sb_username: username,
    sb_password: password,
    percent,
  });
}

export async function removeSharingBroker(division: Division, id: number): Promise<ApiAnswer> {
  requireEditor(division);
  return request("sharing_broker_delete", { sb_id: id });
}
