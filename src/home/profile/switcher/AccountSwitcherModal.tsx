/*
 * Shows the signed-in account and the other saved ones in a bottom sheet, where a saved account
 * can be switched to or removed. The list comes from the auth module's hook. A press on Switch
 * hands the account to switchSavedAccount, which calls back for a password and to report its
 * start; meanwhile the shared switching flag disables the buttons, and the local target marks
 * which row is busy.
 */
import { Plus, Trash2 } from "lucide-react";
import { type ReactNode, useEffect, useState } from "react";
import {
  getSavedAccounts,
  prepareSwitch,
  removeSavedAccount,
  type SavedAccount,
  switchSavedAccount,
  useIsSwitching,
  useSavedAccounts,
} from "@/auth";
import { BottomSheet } from "@/core/overlay/BottomSheet";
import { BAND } from "@/core/overlay/layers";
import { logOut } from "@/core/session/logout";
import { toast } from "@/core/toast";
import { useBrandStyle } from "@/core/ui/brand-style";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { Avatar } from "@/core/ui/display/Avatar";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { profileRoleLabel } from "../account";
import { askAccountPassword } from "./ask-account-password";

const HEADING = "mb-2 font-semibold text-muted text-xs uppercase tracking-wide";

/**
 * Saved names may differ from the current one in case alone, so both the list and the removal
 * compare them this way.
 */
const isSameName = (a: string, b: string) => a.toLowerCase() === b.toLowerCase();

async function removeAccount(username: string): Promise<void> {
  // Removing "Anna" also removes an entry saved as "ANNA"; otherwise a second spelling would stay
  // in the list.
  const namesakes = getSavedAccounts().filter((account) => isSameName(account.username, username));
  // Goes one by one, so the toast comes after the last removal has finished. If one rejects, the
  // rest are not tried and no success is reported.
  for (const account of namesakes) await removeSavedAccount(account.username);
  toast.success(`Removed ${username} from saved list`);
}

interface AccountSwitcherModalProps {
  open: boolean;
  onClose: () => void;
  current: { username: string; role: number };
}

export function AccountSwitcherModal({ open, onClose, current }: AccountSwitcherModalProps) {
  const { rows } = useBrandStyle();
  // The current account has its own section above, so it is left out here under any spelling. The
  // count in the heading and the empty state both follow from this filtered list.
  const others = useSavedAccounts().filter(({ username }) => !isSameName(username, current.username));
  const isSwitching = useIsSwitching();
  // Username of the row being switched to. The isSwitching flag says that a switch is running but
  // not which one, so the rows need this to choose the one that reads "Switching".
  const [target, setTarget] = useState("");
  // Runs on mount, even if the sheet is still closed. The function is passed directly, so anything
  // it returned would be treated as the effect's cleanup.
  useEffect(prepareSwitch, []);

  async function switchTo(account: SavedAccount) {
    // The password prompt is passed as a function, so it opens only if switchSavedAccount asks for
    // it. The row is marked from onStart and not from the press itself.
    await switchSavedAccount("profile", account, {
      askPassword: () => askAccountPassword(account.username),
      onStart: () => setTarget(account.username),
    });
    // Once the call has resolved, the row goes back to "Switch" in case the sheet is still on
    // screen.
    setTarget("");
  }

  return (
    <BottomSheet
      open={open}
      onClose={onClose}
      priority={BAND.stacked}
      title="Switch account"
      footer={
        <Button size="large" icon={<Plus className="size-4" />} disabled={isSwitching} onClick={logOut}>
          Log in to another account
        </Button>
      }
    >
      <h3 className={HEADING}>Signed in</h3>
      <div className="mb-5 rounded-xl bg-brand/8 px-3">
        <AccountLine username={current.username} detail={profileRoleLabel(current.role)}>
          <span className="flex items-center gap-1.5 font-semibold text-buy text-xs">
            <span className="size-2 rounded-full bg-buy" />
            Active
          </span>
        </AccountLine>
      </div>
      <h3 className={HEADING}>Saved accounts ({others.length})</h3>
      {others.length === 0 ? (
        <EmptyState
          title="No other accounts yet"
          sub="Log in to another account once, then switch with one tap."
        />
      ) : (
        <ul
          className={
            rows === "group"
              ? "divide-y divide-line rounded-xl border border-line *:pr-1 *:pl-3"
              : "*:border-line *:border-b"
          }
        >
          {others.map((account) => {
            // The server is part of the row's key, so equal usernames on two servers would still
            // get separate rows.
            const { server, username, user_type } = account;
            return (
              <li key={`${server} ${username}`}>
                <AccountLine username={username} detail={`${profileRoleLabel(user_type)} account`}>
                  <Button
                    size="small"
                    variant="primary"
                    busy={target === username}
                    disabled={isSwitching}
                    onClick={() => switchTo(account)}
                  >
                    {target === username ? "Switching" : "Switch"}
                  </Button>
                  <IconButton
                    label="Remove account"
                    disabled={isSwitching}
                    onClick={() => removeAccount(username)}
                  >
                    <Trash2 className="size-4!" />
                  </IconButton>
                </AccountLine>
              </li>
            );
          })}
        </ul>
      )}
    </BottomSheet>
  );
}

/**
 * Used for the signed-in account and the saved ones alike, so both line up; the children are the
 * status or the buttons at the right.
 */
function AccountLine({
  username,
  detail,
  children,
}: {
  username: string;
  detail: string;
  children: ReactNode;
}) {
  // The avatar's corners follow the brand's icon shape: round for "circle", slightly rounded for
  // the others.
  const { icon } = useBrandStyle();
  return (
    <div className="flex items-center gap-1 py-2.5">
      <Avatar name={username} className={cx("mr-1.5", icon !== "circle" && "rounded-lg!")} />
      <p className="min-w-0 flex-1 *:block *:truncate">
        <span className="font-semibold text-sm">{username}</span>
        <span className="text-muted text-xs">{detail}</span>
      </p>
      {children}
    </div>
  );
}
