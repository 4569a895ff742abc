import { WifiOff } from "lucide-react";
import { useIsStandstill } from "../../channel/useIsStandstill";

/** A banner shown while the connection is down and prices are frozen. */
export function StandstillNotice() {
  if (!useIsStandstill()) return null;
  return (
    <p
      role="status"
      className="flex shrink-0 items-center justify-center gap-2 bg-sell px-4 py-1 font-semibold text-white text-xs"
    >
      <WifiOff aria-hidden="true" className="size-3.5 shrink-0" />
      No connection: prices stand still
    </p>
  );
}
