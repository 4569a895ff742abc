/*
 * Lays out the side panel in two forms: a column in the page on wide windows, and a sliding sheet
 * with a backdrop on narrow ones. The caller owns the open state and the choice of form; this code
 * derives classes, layer and backdrop from them. The sheet gets an extra header with account,
 * theme and logout controls. The account popover in that header keeps its own open state, so
 * closing it leaves the drawer open.
 */
import { LogOut, Moon, Sun, X } from "lucide-react";
import { useState } from "react";
import { roleLabel } from "@/core/accounts/levels";
import { DesktopViewButton } from "@/core/device/ViewModeButtons";
import { askToLogOut } from "@/core/overlay/ask-to-log-out";
import { BAND, LayerContext, useLayer } from "@/core/overlay/layers";
import { Popover } from "@/core/overlay/Popover";
import { text } from "@/core/read";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { useTheme } from "@/core/theme/ThemeProvider";
import { HelpButton } from "@/core/ui/controls/HelpButton";
import { IconButton } from "@/core/ui/controls/IconButton";
import { cx } from "@/core/ui/cx";
import { Avatar } from "@/core/ui/display/Avatar";
import { Badge } from "@/core/ui/display/Badge";
import { SavedAccounts } from "../navigation/SavedAccounts";
import { SidePanel } from "../navigation/SidePanel";
import type { OpenTab } from "../navigation/tabs";
import type { DrawerState } from "./useDrawer";

/** The side panel, beside the page on wide windows and over it on narrow ones. It stays mounted while closed. */
export function FrameDrawer({ isOpen, isOver, setOpen, openTab }: DrawerState & { openTab: OpenTab }) {
  const close = () => setOpen(false);
  // The drawer acts as an overlay just in this case. Beside the page it blocks nothing, so it gets
  // no backdrop and its content no layer of its own.
  const covers = isOver && isOpen;
  const layer = useLayer(covers, close, { priority: BAND.drawer });
  // `inert` keeps the mounted but closed panel out of reach of focus and clicks. A closed sheet
  // moves out to the left, and `visibility` is part of the transition so that it stays visible
  // until the slide ends. A closed column is simply not displayed. The backdrop is left out of the
  // tab order, as the header has its own close button.
  return (
    <LayerContext value={covers ? layer : undefined}>
      {covers && (
        <button
          type="button"
          tabIndex={-1}
          aria-label="Close Drawer"
          data-back-close="true"
          className="fixed inset-0 z-40 cursor-default bg-black/50"
          onClick={close}
        />
      )}
      <aside
        data-drawer-open={isOpen}
        inert={!isOpen}
        className={cx(
          "flex w-[280px] shrink-0 flex-col border-line border-r bg-surface",
          isOver &&
            "fixed inset-y-0 left-0 z-50 pt-[env(safe-area-inset-top)] pb-[env(safe-area-inset-bottom)] shadow-2xl transition-[translate,visibility] duration-300",
          !isOpen && (isOver ? "invisible -translate-x-full" : "hidden"),
        )}
      >
        {isOver && <DrawerHead close={close} />}
        <SidePanel open={isOpen} openTab={openTab} />
      </aside>
    </LayerContext>
  );
}

/** The drawer's header offers what the top bar does on wide windows: account, theme and logout. */
function DrawerHead({ close }: { close: () => void }) {
  // May be undefined without a theme provider, hence the optional calls; the moon icon is shown
  // then.
  const theme = useTheme();
  return (
    <header className="flex h-14 shrink-0 items-center border-line border-b pr-1 pl-2">
      <AccountSwitcher />
      <span className="flex-1" />
      <IconButton label="Light / dark theme" onClick={(press) => theme?.toggleTheme(press)}>
        {theme?.isDark ? <Sun /> : <Moon />}
      </IconButton>
      <HelpButton />
      <DesktopViewButton color="var(--muted-ink)" />
      <IconButton
        label="Logout"
        onClick={() => {
          // The drawer closes first, so the question about logging out does not open on top of it.
          close();
          askToLogOut();
        }}
      >
        <LogOut />
      </IconButton>
      <IconButton label="Close Drawer" onClick={close}>
        <X />
      </IconButton>
    </header>
  );
}

function AccountSwitcher() {
  const [isOpen, setOpen] = useState(false);
  // `||` also catches an empty name, so the avatar and the label have text without a logged-in
  // account.
  const name = useSession(({ profile }) => text(profile.username)) || "GUEST";
  const role = useSession((session) => session.role);
  // The owner role is shown as "Member"; other roles use their usual label. Choosing an account
  // calls `close` for this popover, not for the drawer.
  return (
    <Popover
      open={isOpen}
      onChange={setOpen}
      label="Account Switcher"
      className="w-72 gap-3 p-4"
      trigger={
        <button type="button" aria-label={`Account ${name}`} className="rounded-full p-0.5">
          <Avatar name={name} />
        </button>
      }
    >
      <div className="flex items-center gap-3">
        <span className="min-w-0 flex-1">
          <span className="block truncate font-bold text-ink text-sm">{name}</span>
          <span className="block text-muted text-xs">Account Switcher</span>
        </span>
        <Badge tone="brand">{role === UserRole.owner ? "Member" : roleLabel(role)}</Badge>
      </div>
      <SavedAccounts place="drawer" close={() => setOpen(false)} className="max-h-80" />
    </Popover>
  );
}
