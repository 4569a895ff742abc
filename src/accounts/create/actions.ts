import { LEVEL, type Level, type LevelKey, type UplineKey } from "@/core/accounts/levels";
import type { ReceivedParentIds } from "@/core/accounts/useParentCascade";
import type { RequestOf } from "@/core/api/contract";
import type { NewAccount } from "@/core/api/records";
import { request, requireRole } from "@/core/api/request";
import type { Fields } from "@/core/read";
import { getSession } from "@/core/session/session";

export interface Credentials {
  username: string;
  name: string;
  password: string;
}

/** Per level: the upline that `user_id` names, and the uplines that are sent under their own ids. */
const PLACEMENT: Record<LevelKey, { parent?: UplineKey; uplines: readonly UplineKey[] }> = {
  admin: { uplines: [] },
  super: { parent: "admin", uplines: [] },
  master: { parent: "super", uplines: ["admin"] },
  broker: { parent: "master", uplines: ["admin", "super", "master"] },
  user: { parent: "master", uplines: ["admin", "super", "master", "broker"] },
};

type NewAccountFields = NewAccount<LevelKey> & Fields<"user_id">;

/** Levels above the viewer are null, the viewer's level is the own id, and those below are as chosen. */
function placementFields(key: LevelKey, chosen: ReceivedParentIds): NewAccountFields {
  const { id, role } = getSession();
  const { parent, uplines } = PLACEMENT[key];
  const idAt = (upline: UplineKey) => (LEVEL[upline].role === role ? id : (chosen[upline] ?? null));
  const fields: NewAccountFields = { user_id: (parent && idAt(parent)) ?? id };
  for (const upline of uplines) fields[`${upline}_id`] = idAt(upline);
  return fields;
}

/** The credentials go out exactly as typed. `extra` holds an admin's server and app. */
export async function createAccount(
  { key, viewers }: Level,
  login: Credentials,
  parents: ReceivedParentIds,
  extra?: RequestOf<"create_admin">,
) {
  requireRole(viewers);
  const fields = placementFields(key, parents);
  fields[`${key}_username`] = login.username;
  fields[`${key}_name`] = login.name;
  fields[`${key}_password`] = login.password;
  return request(`create_${key}`, { ...fields, ...extra });
}
