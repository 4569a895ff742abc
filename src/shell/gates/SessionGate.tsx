import { useState } from "react";
import { useIsSwitching } from "@/auth";
import { LazyBoundary } from "@/core/lazy";
import { useSession } from "@/core/session/session";
import { needsTransactionPassword } from "@/core/session/transaction-password";
import { Loading } from "@/core/ui/states/Loading";
import { AuthTransactionPasswordDialog } from "./AuthTransactionPasswordDialog";
import { SessionShell, type SessionShellProps } from "./SessionShell";

/** The logged-in application behind its password gates. Another login on this device resets the gates. */
export function SessionGate(props: SessionShellProps) {
  const login = useSession(({ id, token }) => `${id} ${token}`);
  return (
    // While a view loads, React keeps what the boundary showed before: that must not be another account's frame.
    <LazyBoundary key={login} fallback={<Loading label="Loading page" />}>
      <EntryGate {...props} />
    </LazyBoundary>
  );
}

function EntryGate(props: SessionShellProps) {
  const [isClosed, setClosed] = useState(needsTransactionPassword);
  const isSwitching = useIsSwitching();
  const [cameBySwitch] = useState(isSwitching);
  // An account switch is about to reload the page, which would cut off an order that was begun here.
  if (cameBySwitch && isSwitching) return <Loading label="Loading page" />;
  if (isClosed) return <AuthTransactionPasswordDialog onPassed={() => setClosed(false)} />;
  return <SessionShell {...props} />;
}
