/*
 * Lists the remembered accounts inside a menu and marks the one in use. The list, the switching
 * state and the actions come from the auth module, so this component keeps no state of its own. A
 * press on "Switch" goes through switchTo, which decides when the menu closes and hands the
 * account on.
 */
import { CircleUserRound, RefreshCw, Trash2 } from "lucide-react";
import { useEffect } from "react";
import {
  prepareSwitch,
  removeSavedAccount,
  type SavedAccount,
  switchSavedAccount,
  useIsSwitching,
  useSavedAccounts,
} from "@/auth";
import { text } from "@/core/read";
import { useSession } from "@/core/session/session";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";

/**
 * The keys are also the permitted values of `place`, so a further place needs its texts here. With
 * the empty text of the top bar, the current account is marked only by its background and
 * aria-current.
 */
const TEXTS = {
  drawer: { switch: "Switch to this account", remove: "Remove from saved list", current: "Active Session" },
  topBar: { switch: "Switch Account", remove: "Remove from list", current: "" },
};

interface SavedAccountsProps {
  /** Where the list is shown; the switch and some texts differ. */
  place: keyof typeof TEXTS;
  /** Closes the surrounding menu. */
  close: () => void;
  className?: string;
}

/** The accounts remembered on this device: each can be switched to or forgotten, except the current one. */
export function SavedAccounts({ place, close, className }: SavedAccountsProps) {
  const accounts = useSavedAccounts();
  // The name in the profile comes first, the one in the session is the fallback. It is lowered
  // here and again for each row, so "Asha" matches "asha".
  const current = useSession(({ profile, username }) => text(profile.username) || username).toLowerCase();
  // One flag for the whole list: while a switch runs, the buttons of all rows are disabled, so
  // that no second switch or removal can be pressed.
  const isSwitching = useIsSwitching();
  const texts = TEXTS[place];
  // Starts on mount and not on the press, so the preparation is already under way when an account
  // is chosen.
  useEffect(prepareSwitch, []);
  const switchTo = (account: SavedAccount) => {
    // The top bar's menu stays open when something is missing.
    if (place === "drawer") close();
    // onStart closes the top bar's menu once the switch really starts. In the drawer it may call
    // `close` a second time, so `close` has to tolerate that.
    void switchSavedAccount(place, account, { onStart: close });
  };
  // Must stay below the hooks, which have to run in the same order even when the list is empty.
  if (accounts.length === 0) return <p className="py-2 text-muted text-sm">No saved accounts found.</p>;
  return (
    <ul className={cx("grid grid-cols-1 gap-1 overflow-y-auto overscroll-contain", className)}>
      {accounts.map((account) => {
        const { username } = account;
        // The current account gets a label in place of the two buttons, so it can be neither
        // switched to nor removed from here.
        const isCurrent = username.toLowerCase() === current;
        return (
          <li
            key={`${account.server} ${username}`}
            aria-current={isCurrent || undefined}
            className={cx("flex min-h-10 items-center gap-2 rounded-lg pl-2.5", isCurrent && "bg-brand/10")}
          >
            <CircleUserRound aria-hidden="true" className="size-4 shrink-0 text-muted" />
            <span title={username} className="min-w-0 flex-1 truncate font-medium text-ink text-sm">
              {username}
            </span>
            {isCurrent ? (
              <span className="pr-2.5 font-semibold text-brand text-xs">{texts.current}</span>
            ) : (
              <>
                <button
                  type="button"
                  title={texts.switch}
                  disabled={isSwitching}
                  onClick={() => switchTo(account)}
                  className="flex h-10 shrink-0 items-center gap-1.5 rounded-md px-2 font-semibold text-brand text-xs enabled:hover:bg-hover disabled:opacity-60 lg:h-8"
                >
                  <RefreshCw className={cx("size-3.5", isSwitching && "animate-spin")} />
                  Switch
                </button>
                <IconButton
                  label={texts.remove}
                  disabled={isSwitching}
                  onClick={() => removeSavedAccount(username)}
                >
                  <Trash2 className="size-4!" />
                </IconButton>
              </>
            )}
          </li>
        );
      })}
    </ul>
  );
}
