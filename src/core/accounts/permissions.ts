import { useQuery } from "@tanstack/react-query";
import { loads } from "../api/cache";
import { Refusal, request } from "../api/request";
import { isRecord } from "../read";
import { UserRole } from "../roles";
import { useSession } from "../session/session";
import { toast } from "../toast";

/** What an upline can grant to the staff below it. */
const PERMISSION_LABELS = {
  edit_balance: "Edit balance",
  exchange_status: "Exchange on / off",
  edit_limit: "Edit limit",
  edit_mid_limit: "Edit mid limit",
  edit_brokerage: "Edit brokerage",
  edit_margin: "Edit margin",
  edit_symbol_qty: "Edit symbol qty",
  sq_off: "Square off",
  sq_off_all: "Square off all",
  delete_trade: "Delete trade",
  delete_standing: "Delete standing",
  delete_pending: "Delete pending",
  mtrade: "MTrade (manual trade)",
  trade_status: "Trade allow / not allow",
  create_super: "Create super",
  create_master: "Create master",
  create_broker: "Create broker",
  create_user: "Create user",
  create_rules: "Create / delete rules",
  global_alert: "Global alert",
};

export type Permission = keyof typeof PERMISSION_LABELS;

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
      else toast.error(`Permission not allowed: ${PERMISSION_LABELS[list[0]]}. Ask your upline to allow it.`);
    },
    ready: isOwner || isFetched,
  };
}
