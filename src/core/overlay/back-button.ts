import { closeDrawer } from "../entry-points";
import { getPlatform, isPhoneApp, onNativeEvent } from "../platform/platform";
import { isOwnNavigation } from "../start-route";
import { toast } from "../toast";
import { BAND, goBackInLayers, hasLayers, savedHistoryEntry, saveHistoryEntry, useLayer } from "./layers";

/** A repeated gesture within this time is ignored. */
const REPEAT_MS = 400;
const EXIT_MS = 2000;
const START_ROUTES = ["", "/", "/home", "/watchlist"];

let navigate: ((steps: -1) => void) | undefined;
let path: string | undefined;
let lastActionTime = Number.NEGATIVE_INFINITY;
let lastExitPromptTime = Number.NEGATIVE_INFINITY;
let stopListening: (() => void) | undefined;

/** Closes what is not on the layer stack: the side drawer, or a backdrop marked `data-back-close`. */
function closeMarked(): boolean {
  if (closeDrawer.isProvided() && document.querySelector('aside[data-drawer-open="true"]')) {
    closeDrawer();
    return true;
  }
  const backdrop = document.querySelector<HTMLElement>("[data-back-close]");
  backdrop?.click();
  return backdrop !== null;
}

function leaveRoute(now: number): void {
  const route = (path ?? window.location.pathname).toLowerCase();
  if (navigate && !START_ROUTES.includes(route)) {
    navigate(-1);
  } else if (now - lastExitPromptTime < EXIT_MS) {
    if (getPlatform().system === "android") void getPlatform().app?.exitApp();
  } else {
    lastExitPromptTime = now;
    toast.info("Press back again to exit");
  }
}

/** Runs one back gesture; true when it was handled. Only the hardware button leaves the route or the app. */
function executeBackAction(isHardware = true): boolean {
  const now = performance.now();
  if (now - lastActionTime < REPEAT_MS) return true;
  const isHandled = goBackInLayers() || closeMarked();
  if (!isHandled && !isHardware) return false;
  lastActionTime = now;
  if (!isHandled) leaveRoute(now);
  return true;
}

/**
 * The URL has already changed when `popstate` fires. If the gesture only closed a layer, the page returns to its entry,
 * and the router sees neither of the two, so the screen underneath does not remount. A new entry would not do: browsers
 * skip all entries of a page that adds one without a press, and the next gesture would leave the application.
 */
function onHistoryBack(event: PopStateEvent): void {
  const screenEntry = savedHistoryEntry();
  if (isPhoneApp() || isOwnNavigation(event) || screenEntry === undefined) return;
  const { state } = window.history;
  // The router numbers no address that was typed: that is a new entry after the screen's.
  if (state?.idx === undefined) window.history.replaceState({ ...state, idx: screenEntry + 1 }, "");
  const steps = screenEntry - window.history.state.idx;
  if (steps !== 0) {
    if (!hasLayers() || !executeBackAction(false)) {
      // The router does not tell of a move between two entries of the same address.
      saveHistoryEntry();
      return;
    }
    window.history.go(steps);
  }
  event.stopImmediatePropagation();
}

function listen(): () => void {
  const { system, app } = getPlatform();
  return system === "android" ? onNativeEvent(app, "backButton", () => executeBackAction()) : () => {};
}

// Listeners run in registration order, and this one must run before the router's.
if (typeof window !== "undefined") window.addEventListener("popstate", onHistoryBack);

/** Handles the hardware back button and the browser's back navigation. */
export const BackButtonManager = {
  /** Call on every route change. The first call subscribes to the hardware button. */
  init(goTo: (steps: -1) => void, location: { pathname: string }): void {
    navigate = goTo;
    path = location.pathname;
    saveHistoryEntry();
    stopListening ??= listen();
  },
  executeBackAction,
  destroy(): void {
    stopListening?.();
    stopListening = undefined;
    navigate = undefined;
    path = undefined;
    lastActionTime = Number.NEGATIVE_INFINITY;
    lastExitPromptTime = Number.NEGATIVE_INFINITY;
  },
};

/**
 * Handles the back gesture while active, for state that is not an overlay: a search to clear, a mode to leave.
 * Return false to pass the gesture on.
 */
export function useBackHandler(
  isActive: boolean,
  handler: () => unknown,
  priority: number = BAND.search,
): void {
  useLayer(isActive, handler, { priority, covers: false });
}
