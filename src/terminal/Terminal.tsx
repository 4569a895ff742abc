import { Suspense } from "react";
import { lazyView } from "@/core/lazy";
import { useIsPhoneLayout } from "@/core/ui/breakpoints";
import { Loader } from "@/core/ui/states/Loader";

const DeskTerminal = lazyView(() => import("./desk/DeskTerminal"));
const MobileTerminal = lazyView(() => import("./phone/MobileTerminal"));

/** The full-screen trading layout that fits the window. */
export function Terminal() {
  const isPhone = useIsPhoneLayout();
  return (
    <Suspense fallback={<Loader label="Loading page" />}>
      {isPhone ? <MobileTerminal /> : <DeskTerminal />}
    </Suspense>
  );
}
