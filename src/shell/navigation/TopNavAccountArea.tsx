/*
 * Draws the right end of the top bar: a few icon buttons and a popover with the user's name, font
 * size and saved accounts. The theme comes from context and the name and role from the session,
 * each with a fallback, so the area also renders when they are absent. The popover's open state
 * lives in UserMenu, which lets the account list close it.
 */
import { ChevronDown, LogOut, Moon, Sun } from "lucide-react";
import { useState } from "react";
import { roleLabel } from "@/core/accounts/levels";
import { askToLogOut } from "@/core/overlay/ask-to-log-out";
import { Popover } from "@/core/overlay/Popover";
import { text } from "@/core/read";
import { useSession } from "@/core/session/session";
import { FONT_SIZES } from "@/core/theme/document";
import { useTheme } from "@/core/theme/ThemeProvider";
import { HelpButton } from "@/core/ui/controls/HelpButton";
import { IconButton } from "@/core/ui/controls/IconButton";
import { SegmentedControl } from "@/core/ui/controls/SegmentedControl";
import { cx } from "@/core/ui/cx";
import { Avatar } from "@/core/ui/display/Avatar";
import { SavedAccounts } from "./SavedAccounts";

/** Help, theme toggle, account menu and logout. */
export function TopNavAccountArea() {
  // The theme can be absent. The button then shows the sun with "Light theme", and pressing it
  // does nothing.
  const theme = useTheme();
  // Icon and label announce the theme that a press leads to, not the present one: the light theme
  // shows the moon and "Dark theme".
  const isLight = theme?.themeName === "light";
  return (
    <div className="flex shrink-0 items-center gap-1">
      <HelpButton label="Help: how this app works" />
      <IconButton
        label={isLight ? "Dark theme" : "Light theme"}
        onClick={(press) => theme?.toggleTheme(press)}
      >
        {isLight ? <Moon /> : <Sun />}
      </IconButton>
      <UserMenu />
      <IconButton label="Log out" className="enabled:hover:text-sell" onClick={askToLogOut}>
        <LogOut />
      </IconButton>
    </div>
  );
}

const HEADING = "font-semibold text-2xs text-muted tracking-wide";

function UserMenu() {
  // Controlled here because two sides close the popover: Popover itself through onChange, and
  // SavedAccounts through its close callback.
  const [isOpen, setOpen] = useState(false);
  // The profile's name wins over the login's. The || operators matter: an empty string also falls
  // through, down to "GUEST", where ?? would keep it and leave the button without a name.
  const name = useSession(({ profile, username }) => text(profile.username) || username) || "GUEST";
  const role = useSession((session) => session.role);
  // The empty object keeps the destructuring from throwing when there is no theme; the control
  // then shows "normal" and a change has no effect.
  const { fontSize = "normal", setFontSize } = useTheme() ?? {};
  return (
    <Popover
      open={isOpen}
      onChange={setOpen}
      align="end"
      label="Account"
      className="w-72 gap-4 p-4"
      trigger={
        <button
          type="button"
          data-tour="user-menu"
          className="flex h-8 max-w-48 items-center gap-2 rounded-lg px-1.5 -outline-offset-2 hover:bg-hover"
        >
          <Avatar name={name} className="size-6.5! text-xs!" />
          <span className="min-w-0 text-left leading-tight">
            <span className="block truncate font-semibold text-ink text-xs uppercase">{name}</span>
            <span className="hidden text-3xs text-muted leading-3 2xl:block">
              {roleLabel(role) ?? "Account"}
            </span>
          </span>
          <ChevronDown className={cx("size-3.5 shrink-0 text-muted transition", isOpen && "rotate-180")} />
        </button>
      }
    >
      <p className={HEADING}>
        CURRENT USER:{" "}
        <span className="block truncate pt-0.5 font-bold text-ink text-sm uppercase">{name}</span>
      </p>
      <div className="grid gap-1.5">
        <span className={HEADING}>Font Size</span>
        <SegmentedControl
          label="Font Size"
          value={fontSize}
          onChange={(size) => setFontSize?.(size)}
          options={FONT_SIZES}
        />
      </div>
      <div className="grid gap-1.5">
        <span className={HEADING}>SWITCH ACCOUNT</span>
        <SavedAccounts place="topBar" close={() => setOpen(false)} className="max-h-[180px]" />
      </div>
    </Popover>
  );
}
