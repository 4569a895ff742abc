import type { UplineKey } from "@/core/accounts/chain";
import { LEVEL, type Level, type LevelKey } from "@/core/accounts/levels";
import type { ReceivedParentIds } from "@/core/accounts/useParentCascade";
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

/** Levels above the viewer are null, the viewer's level is the own id, and those below are as chosen. */
function placementFields(key: LevelKey, chosen: ReceivedParentIds): Fields {
  const { id, role } = getSession();
  const { parent, uplines } = PLACEMENT[key];
  const idAt = (upline: UplineKey) => (LEVEL[upline].role === role ? id : (chosen[upline] ?? null));
  return {
    ...Object.fromEntries(uplines.map((upline) => [LEVEL[upline].idField, idAt(upline)])),
    user_id: (parent && idAt(parent)) ?? id,
  };
}

/** The credentials go out exactly as typed. `extra` holds an admin's server and app. */
export async function createAccount(
  { key, viewers }: Level,
  login: Credentials,
  parents: ReceivedParentIds,
  extra?: Fields,
) {
  requireRole(viewers);
  return request(`create_${key}`, {
    [`${key}_username`]: login.username,
    [`${key}_name`]: login.name,
    [`${key}_password`]: login.password,
    ...placementFields(key, parents),
    ...extra,
  });
}
