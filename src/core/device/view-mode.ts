import { reloadUnasked } from "../api/busy";
import { isDesktopShell } from "../platform/platform";
import { deviceStore } from "../platform/storage";
import { UserRole } from "../roles";
import { getSession } from "../session/session";
import { onSignal } from "../signals";

/** The page width of the desktop view, which staff can choose on a phone or tablet. */
const DESKTOP_WIDTH = 1280;
const PHONE_VIEWPORT =
  "width=device-width, initial-scale=1.0, maximum-scale=1.0, user-scalable=no, viewport-fit=cover, minimum-scale=1.0";

const isMobileDevice = (): boolean => /mobi|android|iphone|ipad|ipod|tablet/i.test(navigator.userAgent);

/** The screen's short and long side, in any orientation. */
function screenSides() {
  const { width, height } = window.screen;
  const sides = [width || 390, height || 844] as const;
  return { shorter: Math.min(...sides), longer: Math.max(...sides) };
}

export const canUseDesktopView = (): boolean => getSession().role !== UserRole.client;

export const isDesktopViewActive = (): boolean =>
  canUseDesktopView() && deviceStore.get("desktopView") === "1";

export function isViewSwitchDevice(): boolean {
  if (isDesktopShell()) return false;
  const { width, height } = window.screen;
  const hasSmallScreen = Math.min(width || 9999, height || 9999) < 1024;
  return isMobileDevice() || (hasSmallScreen && navigator.maxTouchPoints > 0);
}

/** A phone or tablet that is not in desktop view; fixed until the next reload, whatever the window's width. */
export const isMobileView: boolean = isMobileDevice() && !isDesktopViewActive();

/** Writes the viewport meta tag for the current view mode. */
export function applyViewportMode(): void {
  const root = document.documentElement;
  const isDesktopView = isDesktopViewActive() && isViewSwitchDevice();
  root.classList.toggle("desktop-view", isDesktopView);
  if (!isDesktopView) {
    viewport().content = PHONE_VIEWPORT;
    root.style.removeProperty("--dv-k");
    root.style.removeProperty("--dv-height");
    return;
  }
  const { shorter, longer } = screenSides();
  const isLandscape = window.innerWidth > window.innerHeight;
  const scale = ((isLandscape ? longer : shorter) / DESKTOP_WIDTH).toFixed(3);
  viewport().content =
    `width=${DESKTOP_WIDTH}, initial-scale=${scale}, minimum-scale=${scale}, ` +
    "maximum-scale=3, user-scalable=yes, viewport-fit=cover";
  root.style.setProperty("--dv-k", (1 / Number(scale)).toFixed(3));
  root.style.setProperty("--dv-height", `${Math.round((isLandscape ? shorter : longer) / Number(scale))}px`);
}

function viewport(): HTMLMetaElement {
  const present = document.querySelector<HTMLMetaElement>('meta[name="viewport"]');
  if (present) return present;
  const made = document.createElement("meta");
  made.name = "viewport";
  document.head.append(made);
  return made;
}

/** Reloads the application in the chosen view. */
export function setDesktopView(on: boolean): void {
  deviceStore.set("desktopView", on ? "1" : "0");
  applyViewportMode();
  reloadUnasked();
}

/** The factor by which a control must be enlarged to keep its physical size in desktop view. */
export const desktopViewFactor = (): number =>
  Math.max(1, (document.documentElement.clientWidth || DESKTOP_WIDTH) / screenSides().shorter);

function lockZoom(event: Event): void {
  const isPinch = !("touches" in event) || (event as TouchEvent).touches.length > 1;
  if (isPinch && event.cancelable && !document.documentElement.classList.contains("desktop-view"))
    event.preventDefault();
}

/** Updates the usable height, which changes as a phone's address bar comes and goes. */
function fitFrame(): void {
  const { style } = document.documentElement;
  style.setProperty("--app-height", style.getPropertyValue("--dv-height") || `${window.innerHeight}px`);
}

function fitViewport(): void {
  applyViewportMode();
  fitFrame();
}

/** Call once before the first render: sets up viewport, frame height and zoom lock, and follows rotation. */
export function installViewMode(): void {
  fitViewport();
  // A client has no desktop view, and staff may have left the device in it.
  onSignal("auth_state_changed", () => canUseDesktopView() || fitViewport());
  window.addEventListener("orientationchange", () => setTimeout(fitViewport, 300));
  for (const resized of [window, window.visualViewport]) resized?.addEventListener("resize", fitFrame);
  for (const gesture of ["gesturestart", "gesturechange", "touchmove"])
    document.addEventListener(gesture, lockZoom, { passive: false });
}
