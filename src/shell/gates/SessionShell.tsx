import { type ReactNode, useState } from "react";
import { UserRole } from "@/core/roles";
import { getSession, useSession } from "@/core/session/session";
import { isWalletEnabled } from "@/core/session/wallet";
import { SymbolLoader } from "@/core/store/symbols";
import { useKeyboardOpen } from "@/core/ui/useKeyboardOpen";
import { useIsNarrow } from "@/core/ui/useWindowSize";
import { MainFrame } from "../frame/MainFrame";
import { TopNavBar } from "../navigation";
import { BalanceStrip, StatusFooter } from "../status";

export interface SessionShellProps {
  /** The routes of the account's role. */
  screens: ReactNode;
  /** What other features hold ready over every screen: the order panel, the account workspace, the help. */
  hosts?: ReactNode;
}

/** The logged-in application. */
export function SessionShell({ screens, hosts }: SessionShellProps) {
  const role = useSession((session) => session.role);
  const isKeyboardOpen = useKeyboardOpen();
  if (role === UserRole.sharingBroker) return screens;
  return (
    <div className="flex h-full flex-col">
      <FrameGroup screens={screens} />
      {!isKeyboardOpen && <StatusFooter />}
      {hosts}
    </div>
  );
}

function FrameGroup({ screens }: { screens: ReactNode }) {
  const isNarrow = useIsNarrow();
  const [hasWallet] = useState(() => {
    const { role, profile } = getSession();
    return role === UserRole.client && isWalletEnabled(profile);
  });
  return (
    <>
      <SymbolLoader />
      {!isNarrow && <TopNavBar />}
      {isNarrow && hasWallet && <BalanceStrip />}
      <MainFrame screens={screens} />
    </>
  );
}
