import { ChevronLeft, ChevronRight } from "lucide-react";
import { type ReactNode, useLayoutEffect, useRef } from "react";
import { useLocation, useNavigate } from "react-router";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { useIsPhoneLayout } from "@/core/ui/breakpoints";
import { cx } from "@/core/ui/cx";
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
    navigate(`/${value}`);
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
        <DrawerHandle {...drawer} isAside={activeTab === "Chart"} />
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

/** On the edge between the drawer and the page; on the chart it leaves room for the drawing tools. */
function DrawerHandle({ isOpen, isOver, setOpen, isAside }: DrawerState & { isAside: boolean }) {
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
      className={cx(
        "absolute top-1/2 z-30 grid h-12 w-4 -translate-y-1/2 place-items-center rounded-r-md border border-line bg-surface text-muted hover:w-5 hover:text-ink",
        isAside ? "left-13 rounded-l-md" : "left-0 border-l-0",
      )}
    >
      <Icon className="size-3.5" />
    </button>
  );
}
