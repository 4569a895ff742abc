import { type ComponentType, type ReactNode, useEffect, useState } from "react";
import { LazyBoundary, lazyView } from "@/core/lazy";
import { getPlatform, isDesktopShell } from "@/core/platform/platform";
import { cx } from "@/core/ui/cx";

/** These are optional: if a chunk fails to load, render nothing. */
const nothing = (): { default: ComponentType } => ({ default: () => null });
const DesktopTitleBar = lazyView<ComponentType>(() => import("./DesktopTitleBar").catch(nothing));
const UpdateChecker = lazyView<ComponentType>(() => import("./UpdateChecker").catch(nothing));

/** The shell may inject its API a moment after the page has started. */
function useDesktopShell(): boolean {
  const [isShell, setShell] = useState(isDesktopShell);
  useEffect(() => {
    const timers = [100, 500].map((wait) => setTimeout(() => setShell(isDesktopShell()), wait));
    return () => timers.forEach(clearTimeout);
  }, []);
  return isShell;
}

/** The full-height root. In the desktop shell it puts the title bar on top, where nothing can cover it. */
export function AppFrame({ children }: { children: ReactNode }) {
  const isShell = useDesktopShell();
  const hasBuilds = ["android", "windows", "mac"].includes(getPlatform().system);
  return (
    <div className="flex h-(--app-height,100dvh) flex-col print:h-auto">
      <LazyBoundary fallback={null}>
        {isShell && <DesktopTitleBar />}
        {hasBuilds && <UpdateChecker />}
      </LazyBoundary>
      <div
        className={cx(
          "min-h-0 flex-1 overflow-hidden print:overflow-visible",
          // The transform makes fixed elements position within the page, below the title bar.
          isShell && "transform-gpu",
        )}
      >
        {children}
      </div>
    </div>
  );
}
