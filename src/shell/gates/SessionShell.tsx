import { Fragment, type ReactNode } from "react";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { isWalletEnabled } from "@/core/session/wallet";
import { SymbolLoader } from "@/core/symbols/symbols";
import { useIsPhoneLayout } from "@/core/ui/breakpoints";
import { StandstillNotice } from "@/core/ui/states/StandstillNotice";
import { MainFrame } from "../frame/MainFrame";
import { TopNavBar } from "../navigation/TopNavBar";
import { useKeyboardOpen } from "../navigation/useKeyboardOpen";
import { BalanceStrip } from "../status/BalanceStrip";
import { StatusFooter } from "../status/StatusFooter";
import { openSegments, useFreshProfile } from "./profile";
import { TransactionPasswordGate } from "./TransactionPasswordGate";

export interface SessionShellProps {
  /** The routes of the account's role. */
  screens: ReactNode;
  /** Other features' overlays, mounted over every screen: the order panel, the account workspace, the help. */
  hosts?: ReactNode;
  /** Rendered at the right end of the bottom navigation, where it covers nothing: the support button. */
  corner?: ReactNode;
  /** A full-screen layout that takes the place of the frame, its routes and its footer. */
  layout?: ReactNode;
}

/** The logged-in application. A sharing broker gets a single screen, without the frame. */
export function SessionShell({ screens, hosts, corner, layout }: SessionShellProps) {
  useFreshProfile();
  const role = useSession((session) => session.role);
  const segments = useSession(({ profile }) => openSegments(profile));
  const isKeyboardOpen = useKeyboardOpen();
  if (role === UserRole.sharingBroker) return <main className="h-full overflow-y-auto">{screens}</main>;
  return (
    <TransactionPasswordGate>
      <div className="flex h-full flex-col pt-[env(safe-area-inset-top)] pr-[env(safe-area-inset-right)] pb-[env(safe-area-inset-bottom)] pl-[env(safe-area-inset-left)]">
        {!layout && <SkipToPage />}
        <StandstillNotice />
        {/* Symbols, menus and routes follow the segments that are open to the account. */}
        <Fragment key={segments}>
          <SymbolLoader />
          {!layout && <Frame screens={screens} corner={corner} />}
        </Fragment>
        {layout}
        {!layout && !isKeyboardOpen && <StatusFooter />}
        {hosts}
      </div>
    </TransactionPasswordGate>
  );
}

/** A skip link: menus and side panel put dozens of tab stops before the page. */
const SkipToPage = () => (
  <button
    type="button"
    onClick={() => document.querySelector("main")?.focus()}
    className="sr-only focus:not-sr-only focus:absolute focus:z-20 focus:m-1 focus:rounded-lg focus:bg-brand focus:px-4 focus:py-1.5 focus:font-semibold focus:text-on-brand focus:text-sm"
  >
    Skip to the page
  </button>
);

function Frame(props: Pick<SessionShellProps, "screens" | "corner">) {
  const isPhone = useIsPhoneLayout();
  const hasWallet = useSession(({ role, profile }) => role === UserRole.client && isWalletEnabled(profile));
  return (
    <>
      {!isPhone && <TopNavBar />}
      {isPhone && hasWallet && <BalanceStrip />}
      <MainFrame {...props} />
    </>
  );
}
