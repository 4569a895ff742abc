import { useEffect, useState } from "react";
import { withSocket } from "./channel";

/** A connection that is back within this time was hardly missed. */
const PATIENCE = 4000;

/** Whether every price stands still because there is no connection. */
export function useIsStandstill(): boolean {
  const [isStandstill, setStandstill] = useState(false);
  useEffect(
    () =>
      withSocket((socket) => {
        let timer: ReturnType<typeof setTimeout> | undefined;
        const look = () => {
          clearTimeout(timer);
          if (socket.connected && navigator.onLine) setStandstill(false);
          else timer = setTimeout(setStandstill, PATIENCE, true);
        };
        look();
        socket.on("connect", look).on("disconnect", look);
        window.addEventListener("offline", look);
        return () => {
          clearTimeout(timer);
          socket.off("connect", look).off("disconnect", look);
          window.removeEventListener("offline", look);
        };
      }),
    [],
  );
  return isStandstill;
}
