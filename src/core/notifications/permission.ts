/*
 * Prepares the platform for notifications: it creates the Android channel and obtains the user's
 * permission, through the plugins in the phone app and through the web Notification API elsewhere.
 * Channel creation and both ways of asking run inside `attempt`, so a failure is logged, and a
 * failed request comes out as "denied" instead of a rejection.
 */
import type { NotificationChannel } from "../platform/bridge";
import { getPlatform, isPhoneApp } from "../platform/platform";
import { attempt } from "./attempt";

export const CHANNEL: NotificationChannel = {
  id: "default",
  name: "Trading & Market Alerts",
  description: "Instant alerts for orders, trades, and market executions",
  importance: 5,
  visibility: 1,
  vibration: true,
  sound: "default",
};

export async function createNotificationChannel(): Promise<void> {
  const { system, notifications } = getPlatform();
  if (system !== "android") return;
  await attempt("Notification channel creation error:", async () => {
    await notifications?.createChannel(CHANNEL);
    console.debug("[Android Channel] Ready:", CHANNEL.id);
  });
}

/** Prompts if the user has not decided yet; returns the resulting permission. */
export async function requestNotificationPermission(): Promise<string> {
  const asking = isPhoneApp() ? askOnPhone : askInBrowser;
  return (await attempt("Request notification permission error:", asking)) ?? "denied";
}

/** Asks when the application starts. Firefox and Safari ask only within a press, so a browser waits for the first one. */
export async function requestPermissionAtStart(): Promise<void> {
  // In a browser this resolves as soon as the listener is attached, not when the user has
  // answered, so start-up is not held up.
  if (isPhoneApp()) await requestNotificationPermission();
  else window.addEventListener("click", requestNotificationPermission, { capture: true, once: true });
}

async function askOnPhone(): Promise<string> {
  const { push, notifications } = getPlatform();
  const received = await push?.checkPermissions().catch(() => undefined);
  // A failed push request is swallowed, because the returned permission depends on the
  // notifications plugin alone.
  if (push && received?.receive !== "granted") await push.requestPermissions().catch(() => undefined);
  const shown = await notifications?.checkPermissions();
  // Without the plugin the result is "denied"; an existing grant returns without a second prompt.
  if (!notifications || shown?.display === "granted") return shown?.display ?? "denied";
  return (await notifications.requestPermissions()).display;
}

async function askInBrowser(): Promise<string> {
  if (!("Notification" in window)) return "denied";
  return Notification.permission === "default" ? Notification.requestPermission() : Notification.permission;
}
