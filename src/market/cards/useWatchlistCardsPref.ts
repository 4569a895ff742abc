import { useSyncExternalStore } from "react";
import { deviceStore } from "@/core/platform/storage";
import { emit, onSignal } from "@/core/signals";

const KEY = "showWatchlistCards";
const isShown = (): boolean => deviceStore.get(KEY) !== "0";

function setShown(shown: boolean): void {
  deviceStore.set(KEY, shown ? "1" : "0");
  emit("watchlistcards-pref");
}

function onChange(hear: () => void): () => void {
  const stop = onSignal("watchlistcards-pref", hear);
  // Another window of the application changed it.
  window.addEventListener("storage", hear);
  return () => {
    stop();
    window.removeEventListener("storage", hear);
  };
}

/** Whether the watchlist cards are shown, and how to choose; every view that asks agrees at once. */
export const useWatchlistCardsPref = (): [shown: boolean, setShown: (shown: boolean) => void] => [
  useSyncExternalStore(onChange, isShown),
  setShown,
];
