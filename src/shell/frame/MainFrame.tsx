import type { ReactNode } from "react";
import { useLocation, useNavigate } from "react-router";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { useKeyboardOpen } from "@/core/ui/useKeyboardOpen";
import { BottomNav } from "../navigation";
import { FrameDrawer } from "./FrameDrawer";
import { useDrawer } from "./useDrawer";

/** What stands around every screen: the drawer with the side panel, and the bottom navigation. */
export function MainFrame({ screens }: { screens: ReactNode }) {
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
  return (
    <div className="flex min-h-0 flex-1">
      <FrameDrawer {...drawer} openTab={openTab} />
      <div className="flex min-w-0 flex-1 flex-col">
        <main className="min-h-0 flex-1 overflow-y-auto">{screens}</main>
        {!isKeyboardOpen && <BottomNav activeTab={activeTab} openTab={openTab} />}
      </div>
    </div>
  );
}
