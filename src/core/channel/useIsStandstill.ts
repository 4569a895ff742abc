import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { withSocket } from "./channel";

/** A connection that is back within this time was hardly missed. */
const PATIENCE = 4000;

const standstill = createStore(() => false);

withSocket((socket) => {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const look = () => {
    clearTimeout(timer);
    if (socket.connected && navigator.onLine) standstill.setState(false);
    else timer = setTimeout(() => standstill.setState(true), PATIENCE);
  };
  look();
  socket.on("connect", look).on("disconnect", look);
  window.addEventListener("offline", look);
  return () => {
    clearTimeout(timer);
    socket.off("connect", look).off("disconnect", look);
    window.removeEventListener("offline", look);
  };
});

/** Whether every price stands still because there is no connection. */
export const useIsStandstill = (): boolean => useStore(standstill);
