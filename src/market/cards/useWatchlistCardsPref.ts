/*
 * Keeps the preference in device storage and lets React read it from there, so that all views
 * follow one value.
 */
import { useSyncExternalStore } from "react";
import { deviceStore } from "@/core/platform/storage";
import { emit, onSignal } from "@/core/signals";

const KEY = "showWatchlistCards";
/**
 * Only a stored "0" hides the cards; with nothing stored they are shown.
 */
const isShown = (): boolean => deviceStore.get(KEY) !== "0";

function setShown(shown: boolean): void {
  // Stored before the signal, because listeners read the store again when it arrives.
  deviceStore.set(KEY, shown ? "1" : "0");
  emit("watchlistcards-pref");
}

/**
 * Browsers send the storage event only to other windows, so changes made in this one need the
 * signal.
 */
function onChange(listener: () => void): () => void {
  const stop = onSignal("watchlistcards-pref", listener);
  // Another window of the application changed it.
  window.addEventListener("storage", listener);
  return () => {
    stop();
    window.removeEventListener("storage", listener);
  };
}

/** The "show watchlist cards" preference, shared by all views. */
export const useWatchlistCardsPref = (): [shown: boolean, setShown: (shown: boolean) => void] => [
  useSyncExternalStore(onChange, isShown),
  setShown,
];
