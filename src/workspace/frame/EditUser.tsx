/*
 * Opens the workspace of one account as a dialog and remembers which tab is chosen. The account is
 * loaded once here and passed down, so the tab bar, the tab and the summary strip work from the
 * same record. The frame does not wait for it: the tabs and the close button are there at once,
 * and the strip follows when there is an account.
 */
import { useRef, useState } from "react";
import { LazyBoundary } from "@/core/lazy";
import { useCoverScreen } from "@/core/live/covered";
import { Dialog } from "@/core/overlay/Dialog";
import { useToastsRight } from "@/core/theme/Toasts";
import { useBelow } from "@/core/ui/breakpoints";
import { Tabs } from "@/core/ui/controls/Tabs";
import { Loading } from "@/core/ui/states/Loading";
import { useAccount } from "../account/useAccount";
import { AccountSummaryStrip } from "./AccountSummaryStrip";
import { AccountTabBar } from "./AccountTabBar";
import { entriesFor, SETTINGS_TAB, TabContent } from "./tabs";

/** Toasts stand at the left of "CLOSE", which is often pressed right after a change. Phones have them below it. */
const LEFT_OF_CLOSE = "calc(max(1rem, 50vw - 40rem) + 7rem)";

/** The workspace of one account. Only the chosen tab is mounted, so each visit loads afresh. */
export default function EditUser({ id, onClose }: { id: string; onClose: () => void }) {
  const load = useAccount(id);
  const account = load.open?.account;
  // The choice is a number here but text inside Tabs, hence the conversion in both directions. It
  // is kept apart from the account, so a reload leaves the user on the same tab.
  const [chosen, setChosen] = useState(SETTINGS_TAB);
  // Receives the focus when the dialog opens. The tabIndex of -1 makes the div focusable from code
  // without adding a stop for the Tab key.
  const panel = useRef<HTMLDivElement>(null);
  const fillsWindow = useBelow("sm");
  useCoverScreen();
  useToastsRight(LEFT_OF_CLOSE);
  return (
    <Dialog
      open
      bare
      sticky
      fullPage={fillsWindow}
      label="Account workspace"
      initialFocus={panel}
      className="sm:h-[92dvh] sm:max-w-7xl"
      onClose={onClose}
    >
      <div
        ref={panel}
        tabIndex={-1}
        data-tour="edit-user"
        className="flex min-h-0 flex-1 flex-col bg-page outline-none"
      >
        <Tabs
          label="Account"
          className="flex-1"
          value={String(chosen)}
          onChange={(value) => setChosen(Number(value))}
          items={entriesFor(account)}
          renderBar={(row) => (
            <AccountTabBar account={account} onClose={onClose}>
              {row}
            </AccountTabBar>
          )}
        >
          <LazyBoundary fallback={<Loading />}>
            <TabContent number={chosen} load={load} />
          </LazyBoundary>
        </Tabs>
        {account && <AccountSummaryStrip account={account} />}
      </div>
    </Dialog>
  );
}
