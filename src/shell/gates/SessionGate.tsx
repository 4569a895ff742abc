import { SessionShell, type SessionShellProps } from "./SessionShell";

export function SessionGate(props: SessionShellProps) {
  return <SessionShell {...props} />;
}
