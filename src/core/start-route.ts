const OWN_NAVIGATION = Symbol();

/**
 * Opens "/" from outside the router. Assigning `location.hash` would fire the same `popstate` as the back button, and
 * an open overlay would take it for one and restore the old address.
 */
export function openStartRoute(): void {
  window.history.replaceState(window.history.state, "", "#/");
  window.dispatchEvent(new PopStateEvent("popstate", { state: OWN_NAVIGATION }));
}

export const isOwnNavigation = ({ state }: PopStateEvent): boolean => state === OWN_NAVIGATION;

/** Whether the address is the start page's, and not that of a screen that was reloaded. */
export const isStartRoute = (): boolean => /^(#\/?)?$/.test(window.location.hash);
