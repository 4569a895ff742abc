import { WifiOff } from "lucide-react";
import { useLayoutEffect } from "react";
import { createPortal } from "react-dom";
import { useIsStandstill } from "../../channel/useIsStandstill";

/**
 * Says that the connection is down and prices are frozen. It lies over the upper edge of the window, above every overlay,
 * and takes no room: just then people are about to press something. It is as high as the margin above a dialog. The texts
 * of a low header make way for it, within the header, with the variant `standstill:`.
 */
export function StandstillNotice() {
  const isDown = useIsStandstill();
  useLayoutEffect(() => {
    const { documentElement: root } = document;
    root.toggleAttribute("data-standstill", isDown);
    return () => root.removeAttribute("data-standstill");
  }, [isDown]);
  if (!isDown) return null;
  return createPortal(
    <p
      role="status"
      // Overlays hide everything else behind them from screen readers.
      aria-live="polite"
      className="pointer-events-none fixed inset-x-0 top-[calc(env(safe-area-inset-top,0px)+var(--title-bar,0px))] z-1900000 flex h-4 items-center justify-center gap-1.5 bg-[#b91c1c] font-bold text-white text-xs leading-none"
    >
      <WifiOff aria-hidden="true" className="size-3 shrink-0" />
      No connection: prices stand still
    </p>,
    document.body,
  );
}
