import type { AccountRef } from "@/core/accounts/chain";
import { request, requireRole } from "@/core/api/request";
import { ABOVE_BROKER, STAFF } from "@/core/roles";

/** One setting of an account: the type word and the value under its own key. */
type AccountEdit = { type: "edit_sharing"; sharing: number };

export async function editAccount(accountId: string, edit: AccountEdit) {
  requireRole(STAFF);
  return request("edit_user", { user_id: accountId, ...edit });
}

export async function assignBroker(clientId: string, { id, username, name }: AccountRef) {
  requireRole(ABOVE_BROKER);
  return request("edit_user_broker", {
    user_id: clientId,
    broker_id: id,
    broker_username: username,
    broker_name: name,
  });
}

/** The backend takes this percentage as text. */
export async function setBrokerSharing(clientId: string, percent: string) {
  requireRole(ABOVE_BROKER, "Brokers are not allowed to edit sharing.");
  return request("edit_user_broker_sharing", { broker_sharing: percent, user_id: clientId });
}
