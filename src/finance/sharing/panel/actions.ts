import type { ApiAnswer } from "@/core/api/client";
import { Refusal, request, requireRole } from "@/core/api/request";
import { STAFF } from "@/core/roles";
import type { Division } from "./division";

export type SharingBrokerRequest = {
  owner_id: string;
  /** 0 adds a new one. */
  sb_id: number;
  name: string;
  sb_username: string;
  /** Empty keeps the current password. */
  sb_password: string;
  percent: string;
};

function requireEditor({ canEdit }: Division): void {
  requireRole(STAFF);
  if (!canEdit) throw new Refusal({ message: "Your upline sets your sharing brokers." });
}

export async function saveSharingBroker(
  division: Division,
  broker: SharingBrokerRequest,
): Promise<ApiAnswer> {
  requireEditor(division);
  return request("sharing_broker_save", broker);
}

export async function removeSharingBroker(division: Division, id: number): Promise<ApiAnswer> {
  requireEditor(division);
  return request("sharing_broker_delete", { sb_id: id });
}
