/*
 * Chooses between the phone and the desk layout, each behind its own dynamic import, and shows a
 * loading message until the chosen one has arrived.
 */
import { LazyBoundary, lazyView } from "@/core/lazy";
import { useIsPhoneLayout } from "@/core/ui/breakpoints";
import { Loading } from "@/core/ui/states/Loading";

const DeskTerminal = lazyView(() => import("./desk/DeskTerminal"));
const MobileTerminal = lazyView(() => import("./phone/MobileTerminal"));

/** The full-screen trading layout that fits the window. */
export function Terminal() {
  // When this flips, React unmounts one layout and mounts the other, so state kept inside a layout
  // is lost.
  const isPhone = useIsPhoneLayout();
  return (
    <LazyBoundary fallback={<Loading label="Loading page" />}>
      {isPhone ? <MobileTerminal /> : <DeskTerminal />}
    </LazyBoundary>
  );
}
