import { ChevronLeft, ChevronRight } from "lucide-react";
import { type ReactNode, useLayoutEffect, useRef } from "react";
import { useLocation, useNavigate } from "react-router";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { useIsPhoneLayout } from "@/core/ui/breakpoints";
import { BottomNav } from "../navigation/BottomNav";
import { useKeyboardOpen } from "../navigation/useKeyboardOpen";
import { FrameDrawer } from "./FrameDrawer";
import { LockAccountDialog } from "./LockAccountDialog";
import { type DrawerState, useDrawer } from "./useDrawer";

/** The frame around every screen: the drawer with the side panel, and the bottom navigation. */
export function MainFrame({ screens, corner }: { screens: ReactNode; corner?: ReactNode }) {
  const navigate = useNavigate();
  const { pathname } = useLocation();
  const isClient = useSession(({ role }) => role === UserRole.client);
  const drawer = useDrawer();
  const isKeyboardOpen = useKeyboardOpen();
  const activeTab = pathname.split("/")[1] || (isClient ? "Watchlist" : "Home");
  const openTab = (value: string) => {
    // As a link does: "Back" leads to another screen, however often a tab was pressed.
    navigate(`/${value}`, { replace: value === activeTab });
    if (drawer.isOver) drawer.setOpen(false);
  };
  const main = useRef<HTMLElement>(null);
  const shownPath = useRef(pathname);
  useLayoutEffect(() => {
    if (shownPath.current === pathname) return;
    shownPath.current = pathname;
    main.current?.scrollTo(0, 0);
    // Tab continues in the new screen, unless the screen or a modal has taken the focus itself.
    if (!document.activeElement?.closest("main, [role=dialog]")) main.current?.focus({ preventScroll: true });
  }, [pathname]);
  return (
    <div className="flex min-h-0 flex-1">
      <FrameDrawer {...drawer} openTab={openTab} />
      <div className="relative flex min-w-0 flex-1 flex-col" inert={drawer.isOver && drawer.isOpen}>
        <DrawerHandle {...drawer} />
        <main ref={main} tabIndex={-1} className="min-h-0 flex-1 overflow-y-auto outline-none">
          {screens}
        </main>
        <div className="flex shrink-0">
          <div className="min-w-0 flex-1">
            {!isKeyboardOpen && <BottomNav activeTab={activeTab} openTab={openTab} />}
          </div>
          {corner}
        </div>
      </div>
      <LockAccountDialog />
    </div>
  );
}

/** On the edge between the drawer and the page. */
function DrawerHandle({ isOpen, isOver, setOpen }: DrawerState) {
  const isPhone = useIsPhoneLayout();
  if (isOpen ? isOver : isPhone) return null;
  const label = isOpen ? "Close Watchlist" : "Open Watchlist";
  const Icon = isOpen ? ChevronLeft : ChevronRight;
  return (
    <button
      type="button"
      title={label}
      aria-label={label}
      onClick={() => setOpen(!isOpen)}
      className="absolute top-1/2 left-0 z-30 grid h-12 w-4 -translate-y-1/2 place-items-center rounded-r-md border border-line border-l-0 bg-surface text-muted hover:w-5 hover:text-ink"
    >
      <Icon className="size-3.5" />
    </button>
  );
}
