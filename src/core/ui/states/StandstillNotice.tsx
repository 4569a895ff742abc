import { WifiOff } from "lucide-react";
import { useIsStandstill } from "../../channel/useIsStandstill";

/**
 * Says that the connection is down and prices are frozen. It lies over the upper edge of what follows it and moves
 * nothing: just then people are about to press something. It is no higher than the margin above a header's texts.
 */
export function StandstillNotice() {
  if (!useIsStandstill()) return null;
  return (
    <div className="pointer-events-none relative z-60 h-0 shrink-0">
      <p
        role="status"
        className="absolute inset-x-0 top-0 flex justify-center border-sell border-t-2 font-semibold text-3xs text-white leading-3"
      >
        <span className="flex items-center gap-1 rounded-b-md bg-sell px-2.5">
          <WifiOff aria-hidden="true" className="size-2.5 shrink-0" />
          No connection: prices stand still
        </span>
      </p>
    </div>
  );
}
