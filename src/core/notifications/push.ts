import { call } from "../api/client";
import type { PushMessage } from "../platform/bridge";
import { getPlatform, hearNative } from "../platform/platform";
import { deviceStore } from "../platform/storage";
import { record, text } from "../read";
import { attempt } from "./attempt";
import { createNotificationChannel, requestNotificationPermission } from "./permission";
import { showNotification } from "./show";

const TOKEN = "fcm_token";
const TOKEN_WAIT = 3500;

/** Once, when the application starts. */
export async function initializeNotificationService(): Promise<void> {
  await createNotificationChannel();
  await requestNotificationPermission();
  await registerPush();
}

/** Settled by the first answer of the push service in this run, with a token or without one. */
let settleFirstToken: (token?: string) => void;
const firstToken = new Promise<string | undefined>((resolve) => {
  settleFirstToken = resolve;
});
let isSubscribed = false;

/** Asks the push service for this device's token, which comes as an event. */
export async function registerPush(): Promise<void> {
  const { push } = getPlatform();
  if (!push) return;
  if (!isSubscribed) {
    isSubscribed = true;
    hearNative(push, "registration", ({ value }) => takeToken(value));
    hearNative(push, "registrationError", ({ error }) => {
      console.warn("[Push Notifications] Registration failed:", text(error));
      settleFirstToken();
    });
    hearNative(push, "pushNotificationReceived", ({ title, body, data }) => {
      if (title || body) showNotification({ title, body, data: record(data) });
    });
    hearNative(push, "pushNotificationActionPerformed", ({ notification }) => announceTap(notification));
  }
  await attempt("PushNotifications register error:", () => push.register());
}

function takeToken(token: string): void {
  deviceStore.set(TOKEN, token);
  settleFirstToken(token);
  window.dispatchEvent(new CustomEvent("fcm_token_ready", { detail: token }));
  syncPushToken(token);
}

function announceTap({ data }: PushMessage): void {
  if (record(data).symbol) window.dispatchEvent(new CustomEvent("notification_action", { detail: data }));
}

/** Gives the backend the token under which it reaches the logged-in account. */
export async function syncPushToken(token: string): Promise<void> {
  const id = deviceStore.get("id");
  if (!token || !id) return;
  await attempt("FCM token backend sync error:", () =>
    call("update_fcm_token", { id, fcm_token: token.trim() }),
  );
}

const isPlaceholder = (token: string): boolean =>
  !token || /^fcm_(web|android|ios|desktop|fallback)_/.test(token);

function placeholder(): string {
  const { kind, system } = getPlatform();
  const word = kind === "desktop" ? "desktop" : system;
  const random = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => (byte % 36).toString(36));
  return `fcm_${word}_${Date.now().toString(36)}_${random.join("")}`;
}

/** The token that a login carries: the push service's own if it comes in time, else a made-up one that is kept. */
export async function ensurePushToken(): Promise<string> {
  let token = (deviceStore.get(TOKEN) ?? "").trim();
  if (getPlatform().push) {
    await registerPush();
    if (isPlaceholder(token)) {
      const late = new Promise<undefined>((resolve) => setTimeout(resolve, TOKEN_WAIT));
      token = (await Promise.race([firstToken, late])) ?? token;
    }
  }
  token ||= placeholder();
  deviceStore.set(TOKEN, token);
  return token;
}
