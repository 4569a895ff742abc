import { useQuery } from "@tanstack/react-query";
import { loads } from "../api/cache";
import { Refusal, request } from "../api/request";
import { isRecord } from "../read";
import { UserRole } from "../roles";
import { useSession } from "../session/session";
import { toast } from "../toast";
import { type Permission, permissionRefusal } from "./permission-list";

export type { Permission };

const QUERY_KEY = ["own_permissions"];
const FRESH_FOR = 30_000;

async function fetchOwnPermissions(): Promise<string[]> {
  const answer = await request("user_permissions_get", { user_id: undefined });
  const { my } = answer;
  if (!isRecord(my)) throw new Refusal(answer);
  return Object.keys(my).filter((key) => my[key]);
}

/** Makes the next view load the permissions again. */
export const resetPermissionCache = (): void => loads.removeQueries({ queryKey: QUERY_KEY });

export interface Permissions {
  can: (key: Permission) => boolean;
  /** Runs the action if any of the permissions is held; otherwise a toast names the first. */
  guard: (keys: Permission | readonly [Permission, ...Permission[]], action: () => void) => void;
  /** The permissions are known, or could not be loaded and count as none. */
  ready: boolean;
}

/** The viewer's own permissions, cached for the session. The owner holds them all. */
export function usePermissions(): Permissions {
  const isOwner = useSession(({ role }) => role === UserRole.owner);
  const { data: held, isFetched } = useQuery(
    {
      queryKey: QUERY_KEY,
      queryFn: fetchOwnPermissions,
      staleTime: FRESH_FOR,
      gcTime: Number.POSITIVE_INFINITY,
    },
    loads,
  );
  const can = (key: Permission) => isOwner || Boolean(held?.includes(key));
  return {
    can,
    guard(keys, action) {
      const list = typeof keys === "string" ? ([keys] as const) : keys;
      if (list.some(can)) action();
      else toast.error(permissionRefusal(list[0]));
    },
    ready: isOwner || isFetched,
  };
}
