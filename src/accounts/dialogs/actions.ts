import { type ReceivedAccount, readAccountId } from "@/core/accounts/chain";
import type { RequestName, RequestOf } from "@/core/api/contract";
import { requireStill } from "@/core/api/own-changes";
import type { LimitName, RuleName } from "@/core/api/records";
import { request, requireRole } from "@/core/api/request";
import { type ReceivedId, record } from "@/core/read";
import { ABOVE_BROKER, STAFF } from "@/core/roles";

export type RiskField = Exclude<RuleName, "auto_sq_percentage">;

type EditField = RequestName<"edit_user">;

/** One setting of an account: the type word, and the value under a name of its own. */
type Edit<Word extends string, Field extends EditField, Value> = { type: Word } & Record<Field, Value>;
type UnderTypeWord<Field extends EditField, Value> = Field extends unknown
  ? Edit<Field, Field, Value>
  : never;

type AccountEdit =
  | Edit<"edit_name", "name", string>
  | Edit<"edit_username", "user_username", string>
  | Edit<"edit_password", "password" | "investorPassword" | "apiPassword", string>
  | Edit<"edit_auto_sq", "auto_sq_percentage", string>
  | Edit<"edit_sharing", "sharing", number>
  | UnderTypeWord<LimitName | "dollar_rate", number>
  | UnderTypeWord<RiskField, string>;

/** The edit of a setting whose type word is also the name of its value. */
export const fieldEdit = <Field extends EditField, Value>(field: Field, value: Value) =>
  ({ type: field, [field]: value }) as UnderTypeWord<Field, Value>;

export async function editAccount(accountId: ReceivedId, edit: AccountEdit) {
  requireRole(STAFF);
  const account: RequestOf<"edit_user"> = { user_id: accountId };
  return request("edit_user", { ...account, ...edit });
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

/** What is typed for the broker whom a dialog names is not for one whom a colleague has assigned since. */
export const requireBroker = (idNow: string, namedId: string): void =>
  requireStill(idNow === namedId, "This client has another broker by now. Open the dialog again.");

/** The backend takes this percentage as text. */
export async function setBrokerSharing(clientId: ReceivedId, brokerId: string, percent: string) {
  requireRole(ABOVE_BROKER, "Brokers are not allowed to edit sharing.");
  const { data } = await request("single_user", { user_id: clientId });
  requireBroker(readAccountId(record(data).broker_id), brokerId);
  return request("edit_user_broker_sharing", { broker_sharing: percent, user_id: clientId });
}
