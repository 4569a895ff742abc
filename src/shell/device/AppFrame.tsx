import { type ComponentType, lazy, type ReactNode, Suspense, useEffect, useState } from "react";
import { getPlatform, isDesktopShell } from "@/core/platform/platform";
import { cx } from "@/core/ui/cx";

/** What cannot be fetched is done without: it is there for comfort. */
const nothing = (): { default: ComponentType } => ({ default: () => null });
const DesktopTitleBar = lazy<ComponentType>(() => import("./DesktopTitleBar").catch(nothing));
const UpdateChecker = lazy<ComponentType>(() => import("./UpdateChecker").catch(nothing));

/** The shell may announce itself a moment after the page has started. */
function useDesktopShell(): boolean {
  const [isShell, setShell] = useState(isDesktopShell);
  useEffect(() => {
    const timers = [100, 500].map((wait) => setTimeout(() => setShell(isDesktopShell()), wait));
    return () => timers.forEach(clearTimeout);
  }, []);
  return isShell;
}

/** The window's full height. In the desktop shell its title bar stands on top, and nothing of the page covers it. */
export function AppFrame({ children }: { children: ReactNode }) {
  const isShell = useDesktopShell();
  const hasBuilds = ["android", "windows", "mac"].includes(getPlatform().system);
  return (
    <div className="flex h-(--app-height,100dvh) flex-col print:h-auto">
      <Suspense fallback={null}>
        {isShell && <DesktopTitleBar />}
        {hasBuilds && <UpdateChecker />}
      </Suspense>
      <div
        className={cx(
          "min-h-0 flex-1 overflow-hidden print:overflow-visible",
          // What is fixed to the window stays within the page.
          isShell && "transform-gpu",
        )}
      >
        {children}
      </div>
    </div>
  );
}
