import { call } from "../api/client";
import { isSuccess } from "../api/success";
import type { PushMessage } from "../platform/bridge";
import { getPlatform, onNativeEvent } from "../platform/platform";
import { deviceStore } from "../platform/storage";
import { record, text } from "../read";
import { emit } from "../signals";
import { attempt } from "./attempt";
import { createNotificationChannel, requestPermissionAtStart } from "./permission";
import { showNotification } from "./show";

const TOKEN = "fcm_token";
const TOKEN_WAIT = 3500;

/** Once, when the application starts. */
export async function initializeNotificationService(): Promise<void> {
  await createNotificationChannel();
  await requestPermissionAtStart();
  await registerPush();
}

/** Resolved by the push service's first reply since start-up, with or without a token. */
let settleFirstToken: (token?: string) => void;
const firstToken = new Promise<string | undefined>((resolve) => {
  settleFirstToken = resolve;
});
let isSubscribed = false;

/** Requests this device's push token, which arrives as an event. */
export async function registerPush(): Promise<void> {
  const { push } = getPlatform();
  if (!push) {
    console.debug("[NotificationService] Push messages come as web notifications here");
    return;
  }
  if (!isSubscribed) {
    isSubscribed = true;
    onNativeEvent(push, "registration", ({ value }) => onToken(value));
    onNativeEvent(push, "registrationError", ({ error }) => {
      console.warn("[Push Notifications] Registration failed:", text(error));
      settleFirstToken();
    });
    onNativeEvent(push, "pushNotificationReceived", ({ title, body, data }) => {
      if (title || body) showNotification({ title, body, data: record(data) });
    });
    onNativeEvent(push, "pushNotificationActionPerformed", ({ notification }) => onTap(notification));
  }
  await attempt("PushNotifications register error:", () => push.register());
}

/** Kept in memory as well, because a logout clears the store. */
let lastToken = "";

const storedToken = (): string => (deviceStore.get(TOKEN) ?? "").trim();

/** The device's push token or its generated substitute; empty before the first login or registration. */
export const getPushToken = (): string => storedToken() || lastToken;

function storeToken(token: string): string {
  deviceStore.set(TOKEN, token);
  lastToken = token;
  return token;
}

function onToken(token: string): void {
  storeToken(token);
  settleFirstToken(token);
  emit("fcm_token_ready", token);
  syncPushToken(token);
}

function onTap({ data }: PushMessage): void {
  if (record(data).symbol) emit("notification_action", data);
}

/** Registers the push token for the logged-in account with the backend. */
async function syncPushToken(token: string): Promise<void> {
  const id = deviceStore.get("id");
  if (!token || !id) return;
  await attempt("FCM token backend sync error:", async () => {
    const answer = await call("update_fcm_token", { id, fcm_token: token.trim() });
    if (!isSuccess(answer)) throw new Error(text(answer.message));
    console.debug("[FCM Sync] Token synchronized to backend for user:", id);
  });
}

const isPlaceholder = (token: string): boolean =>
  !token || /^fcm_(web|android|ios|desktop|fallback)_/.test(token);

function placeholder(): string {
  const { kind, system } = getPlatform();
  const word = kind === "desktop" ? "desktop" : system;
  const random = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => (byte % 36).toString(36));
  return `fcm_${word}_${Date.now().toString(36)}_${random.join("")}`;
}

/** The token for a login request: the push service's if it arrives in time, else a generated one that is stored. */
export async function ensurePushToken(): Promise<string> {
  if (getPlatform().push) {
    await registerPush();
    if (isPlaceholder(storedToken())) {
      const late = new Promise<undefined>((resolve) => setTimeout(resolve, TOKEN_WAIT));
      const token = await Promise.race([firstToken, late]);
      if (token) return storeToken(token);
    }
  }
  return storeToken(storedToken() || placeholder());
}
