import { closeDrawer } from "../entry-points";
import { getPlatform, isPhoneApp, onNativeEvent } from "../platform/platform";
import { toast } from "../toast";
import { BAND, goBackInLayers, hasLayers, lastPlace, rememberPlace, useLayer } from "./layers";

/** A second gesture within this time belongs to the first one. */
const REPEAT_MS = 400;
const EXIT_MS = 2000;
const START_ROUTES = ["", "/", "/home", "/watchlist"];

let navigate: ((steps: -1) => void) | undefined;
let path: string | undefined;
let lastActionTime = 0;
let lastExitPromptTime = 0;
let stopListening: (() => void) | undefined;

/** What a view without a layer of its own leaves on "back": the open drawer, or a backdrop that carries the mark. */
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

/** Runs one back gesture; true when something took it. Only the device's own button leaves the route or the app. */
function executeBackAction(isHardware = true): boolean {
  const now = Date.now();
  if (now - lastActionTime < REPEAT_MS) return true;
  const isTaken = goBackInLayers() || closeMarked();
  if (!isTaken && !isHardware) return false;
  lastActionTime = now;
  if (!isTaken) leaveRoute(now);
  return true;
}

/**
 * The browser's back has already changed the address when it is heard. A gesture that only closed a layer puts the
 * address back before the router sees it, so the screen below neither changes nor starts anew.
 */
function onHistoryBack(event: PopStateEvent): void {
  if (isPhoneApp() || !hasLayers() || !executeBackAction(false)) return;
  event.stopImmediatePropagation();
  const { address, state } = lastPlace();
  window.history.pushState(state, document.title, address);
}

function listen(): () => void {
  const { system, app } = getPlatform();
  return system === "android" ? onNativeEvent(app, "backButton", () => executeBackAction()) : () => {};
}

// The window tells its listeners in the order in which they came: this one has to stand before the router's.
if (typeof window !== "undefined") window.addEventListener("popstate", onHistoryBack);

/** The one owner of the device's back button and the browser's back. */
export const BackButtonManager = {
  /** Called with every change of the route; the first call takes over the device's own button. */
  init(goTo: (steps: -1) => void, location: { pathname: string }): void {
    navigate = goTo;
    path = location.pathname;
    rememberPlace();
    stopListening ??= listen();
  },
  executeBackAction,
  destroy(): void {
    stopListening?.();
    stopListening = undefined;
    navigate = undefined;
    path = undefined;
    lastActionTime = 0;
    lastExitPromptTime = 0;
  },
};

/**
 * Gives the back gesture to the calling view while it is active, for a state that is no overlay of the kit: a search
 * to empty, a mode to leave. A handler that returns false declines.
 */
export function useBackHandler(
  isActive: boolean,
  handler: () => unknown,
  priority: number = BAND.search,
): void {
  useLayer(isActive, handler, { priority, covers: false });
}
