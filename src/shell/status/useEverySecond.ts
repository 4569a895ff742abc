import { useSyncExternalStore } from "react";

function onSecond(hear: () => void): () => void {
  const timer = setInterval(hear, 1000);
  return () => clearInterval(timer);
}

/** What `read` makes of the time of day, looked at every second; the view is drawn again only when it differs. */
export const useEverySecond = <T extends string | boolean>(read: () => T): T =>
  useSyncExternalStore(onSecond, read);
