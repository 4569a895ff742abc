/*
 * Sends the edits of an account to the backend: its settings, its broker and the broker's share.
 * Each function checks the role first, so a refused user causes no request. A setting travels as a
 * type word and its value, which fieldEdit builds where both share one name.
 */
import type { ReceivedAccount } from "@/core/accounts/chain";
import { request, requireRole } from "@/core/api/request";
import type { ReceivedId } from "@/core/read";
import { ABOVE_BROKER, STAFF } from "@/core/roles";

export type LimitField =
  `${"user" | "super" | "master" | "broker" | "deposit"}_limit` | "deposit_limit_total";
export type RiskField =
  | "sq_time"
  | "limit_p"
  | "profit_limit"
  | "loss_limit"
  | "standing_limit"
  | "min_rate"
  | "max_lot"
  | "hold_trade"
  | "fatak_alert";

/**
 * The condition makes the type distribute over a union, so each field is paired with its own key.
 * Without it, a type of min_rate would demand the values of all the other fields as well.
 */
type UnderOwnName<Field extends string, Value> = Field extends unknown
  ? { type: Field } & Record<Field, Value>
  : never;

/** One setting of an account: the type word and the value under its own key. */
type AccountEdit =
  | { type: "edit_name"; name: string }
  | { type: "edit_username"; user_username: string }
  | { type: "edit_password"; password: string; investorPassword: string; apiPassword: string }
  | { type: "edit_auto_sq"; auto_sq_percentage: string }
  | { type: "edit_sharing"; sharing: number }
  | UnderOwnName<LimitField | "dollar_rate", number>
  | UnderOwnName<RiskField, string>;

/** The edit of a setting whose type word is also the key of its value. */
export const fieldEdit = <Field extends string, Value>(field: Field, value: Value) =>
  ({ type: field, [field]: value }) as UnderOwnName<Field, Value>;

export async function editAccount(accountId: ReceivedId, edit: AccountEdit) {
  requireRole(STAFF);
  // For a sharing of 12.5 on account 9 this sends user_id 9, type edit_sharing and sharing 12.5.
  return request("edit_user", { user_id: accountId, ...edit });
}

export async function assignBroker(clientId: ReceivedId, { receivedId, username, name }: ReceivedAccount) {
  requireRole(ABOVE_BROKER);
  return request("edit_user_broker", {
    user_id: clientId,
    broker_id: receivedId,
    broker_username: username,
    broker_name: name,
  });
}

/** The backend takes this percentage as text. */
export async function setBrokerSharing(clientId: ReceivedId, percent: string) {
  requireRole(ABOVE_BROKER, "Brokers are not allowed to edit sharing.");
  return request("edit_user_broker_sharing", { broker_sharing: percent, user_id: clientId });
}
