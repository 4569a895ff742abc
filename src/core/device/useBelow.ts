import { useCallback, useSyncExternalStore } from "react";

/** Whether the window is narrower than so many pixels, followed as it changes. */
export function useBelow(width: number): boolean {
  const query = `(width < ${width}px)`;
  const subscribe = useCallback(
    (hear: () => void) => {
      const media = window.matchMedia(query);
      media.addEventListener("change", hear);
      return () => media.removeEventListener("change", hear);
    },
    [query],
  );
  return useSyncExternalStore(subscribe, () => window.matchMedia(query).matches);
}
