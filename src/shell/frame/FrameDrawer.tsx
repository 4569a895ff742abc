import { cx } from "@/core/ui/cx";
import { type OpenTab, SidePanel } from "../navigation";
import type { DrawerState } from "./useDrawer";

/** The side panel, beside the page on wide windows and over it on narrow ones. It stays mounted while closed. */
export function FrameDrawer({ isOpen, isOver, setOpen, openTab }: DrawerState & { openTab: OpenTab }) {
  return (
    <>
      {isOver && isOpen && (
        // biome-ignore lint/a11y: the drawer's own button and the back button close it too
        <div
          data-back-close="true"
          className="fixed inset-0 z-40 bg-black/50"
          onClick={() => setOpen(false)}
        />
      )}
      <aside
        data-drawer-open={isOpen}
        inert={!isOpen}
        className={cx(
          "flex w-[280px] shrink-0 flex-col border-line border-r bg-surface",
          isOver && "fixed inset-y-0 left-0 z-50 max-w-[85vw] transition-transform duration-300",
          !isOpen && (isOver ? "-translate-x-full" : "hidden"),
        )}
      >
        <SidePanel open={isOpen} openTab={openTab} />
      </aside>
    </>
  );
}
