import { useState } from "react";
import { directoryTexts, type ListedAccount, useAccounts } from "@/core/accounts/directory";
import { accountRoleLabel } from "@/core/accounts/levels";
import type { Load } from "@/core/api/useLoad";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";

const auditRoleLabel = (role: number | undefined): string => accountRoleLabel(role, "Client Node");

export const roleBadgeOf = ({ role }: ListedAccount): string => auditRoleLabel(role);

export interface ActiveAccount {
  name: string;
  role: string;
}

const NO_ACCOUNTS: ListedAccount[] = [];

/** Whose log an audit screen shows. A client always sees his own; staff pick an account of their downline. */
export function useAuditTarget({ startsOnViewer }: { startsOnViewer: boolean }) {
  const viewer = useSession((session) => session);
  const canPick = viewer.role !== UserRole.client;
  const directory = useAccounts({ when: canPick, texts: directoryTexts() });
  const accounts = directory.data ?? NO_ACCOUNTS;
  const [chosen, choose] = useState<ListedAccount>();
  const picked = chosen ?? (startsOnViewer && !viewer.id ? accounts[0] : undefined);

  const isOnViewer = !picked && (startsOnViewer || !canPick);
  const own = { name: viewer.username || "Self", role: auditRoleLabel(viewer.role) };
  const active: ActiveAccount | undefined = isOnViewer
    ? own
    : picked && { name: picked.username, role: auditRoleLabel(picked.role) };
  return {
    /** Empty while there is no account. */
    id: isOnViewer ? viewer.id : (picked?.id ?? ""),
    active,
    canPick,
    accounts,
    isLoadingAccounts: directory.isFirst,
    pick: (id: string) => choose(accounts.find((account) => account.id === id)),
  };
}

export type AuditTarget = ReturnType<typeof useAuditTarget>;

/** An audit screen has one loading state for its log and its account list. */
export const withAccountsLoading = <T>(load: Load<T>, { isLoadingAccounts }: AuditTarget): Load<T> => ({
  ...load,
  isLoading: load.isLoading || isLoadingAccounts,
  isFirst: load.isFirst || (isLoadingAccounts && !load.data),
});
