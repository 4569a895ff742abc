import type { ListedAccount } from "@/core/accounts/directory";
import { accountRoleLabel } from "@/core/accounts/levels";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";

/** The account whose book is shown. Kept whole in state, so a name on screen always belongs to the id that is posted to. */
export interface BookAccount {
  id: string;
  name: string;
  /** Its role in words. */
  role: string;
}

/** What the workspace passes to its tabs. */
export interface AccountTabProps {
  user_id: string;
  username: string;
  name?: string;
  /** The account's role. */
  type?: number;
  /** Called after money was posted to the account, whose balances have changed. */
  onPosted?: () => void;
}

/** The ledger and the other books differ only in what they call the owner and unknown roles. */
const roleLabels =
  (other: string) =>
  ({ role }: { role: number | undefined }) =>
    accountRoleLabel(role, other);

export const ledgerRole = roleLabels("Client Node");
export const bookRole = roleLabels("Client");
type RoleLabels = typeof bookRole;

export const toBookAccount = (account: ListedAccount, labels: RoleLabels): BookAccount => ({
  id: account.id,
  name: account.username,
  role: labels(account),
});

/** `staffName` stands in for a staff login without a stored user name. */
export function useOwnAccount(labels: RoleLabels, staffName = "Self"): BookAccount & { isClient: boolean } {
  const id = useSession((session) => session.id);
  const username = useSession((session) => session.username);
  const role = useSession((session) => session.role);
  const isClient = role === UserRole.client;
  return { id, name: username || (isClient ? "Self" : staffName), role: labels({ role }), isClient };
}
