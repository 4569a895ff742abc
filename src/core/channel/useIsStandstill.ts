import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { wentSilent, withSocket } from "./channel";

/** A connection that is back within this time shows no notice. One that went silent has used this time up. */
const GRACE = 4000;

const standstill = createStore(() => false);

withSocket((socket) => {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const update = () => {
    clearTimeout(timer);
    if (socket.connected && navigator.onLine) standstill.setState(false);
    else timer = setTimeout(() => standstill.setState(true), wentSilent() ? 0 : GRACE);
  };
  update();
  socket.on("connect", update).on("disconnect", update);
  window.addEventListener("offline", update);
  return () => {
    clearTimeout(timer);
    socket.off("connect", update).off("disconnect", update);
    window.removeEventListener("offline", update);
  };
});

/** Whether every price stands still because there is no connection. */
export const useIsStandstill = (): boolean => useStore(standstill);
