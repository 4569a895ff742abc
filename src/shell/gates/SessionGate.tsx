import { useState } from "react";
import { deviceStore } from "@/core/platform/storage";
import { num } from "@/core/read";
import { UserRole } from "@/core/roles";
import { getSession, useSession } from "@/core/session/session";
import { AuthTransactionPasswordDialog } from "./AuthTransactionPasswordDialog";
import { SessionShell, type SessionShellProps } from "./SessionShell";

/** The login answer says whether the account proves its transaction password first; a client never does. */
const mustProve = (): boolean =>
  getSession().role !== UserRole.client && num(deviceStore.get("tpassword")) === 1;

/** What a logged-in visitor sees. Another login on this device starts before the gates again. */
export function SessionGate(props: SessionShellProps) {
  const login = useSession(({ id, token }) => `${id} ${token}`);
  return <EntryGate key={login} {...props} />;
}

function EntryGate(props: SessionShellProps) {
  const [isClosed, setClosed] = useState(mustProve);
  if (isClosed) return <AuthTransactionPasswordDialog onPassed={() => setClosed(false)} />;
  return <SessionShell {...props} />;
}
