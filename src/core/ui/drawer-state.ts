import { useSyncExternalStore } from "react";
import { onSignal } from "../signals";

/** Whether the frame's side drawer is open; undefined where there is no frame. */
export function isDrawerOpen(): boolean | undefined {
  const drawer = document.querySelector<HTMLElement>("[data-drawer-open]");
  return drawer ? drawer.dataset.drawerOpen === "true" : undefined;
}

const subscribe = (listener: () => void) => onSignal("drawer_state_changed", listener);

export const useIsDrawerOpen = (): boolean => useSyncExternalStore(subscribe, isDrawerOpen) ?? false;
