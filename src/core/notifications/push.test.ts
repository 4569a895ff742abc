/*
 * Checks how a push token is obtained, stored and sent to the backend, and which incoming messages
 * become notifications. The push code keeps its state in module variables, so the module registry
 * is reset before each test and the code is imported inside the test. A test for the phone calls
 * `phone()` first, which installs a fake platform and lets the test fire its events. Timers are
 * faked, so the login's wait for a token ends only when a test advances the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { deviceStore } from "../platform/storage";

/**
 * Hoisted because `vi.mock` moves above the imports, where an ordinary constant would not be
 * initialised yet.
 */
const call = vi.hoisted(() => vi.fn(async () => ({})));
vi.mock("../api/client", async (original) => ({ ...(await original<object>()), call }));

/** A fake phone whose push events are emitted by the test. */
async function phone() {
  // Imported here because, after the reset, the code under test loads a new platform module; one
  // imported at the top would be a different instance.
  const { setPlatform } = await import("../platform/platform");
  const listeners = new Map<string, (detail: unknown) => void>();
  const schedule = vi.fn(async () => undefined);
  const granted = async () => ({ receive: "granted", display: "granted" }) as const;
  setPlatform({
    kind: "phone",
    system: "android",
    push: {
      addListener: async (event, listener) => {
        listeners.set(event, listener as (detail: unknown) => void);
        return { remove: async () => undefined };
      },
      checkPermissions: granted,
      requestPermissions: granted,
      register: async () => undefined,
    },
    notifications: {
      checkPermissions: granted,
      requestPermissions: granted,
      createChannel: async () => undefined,
      schedule,
    },
  });
  return { emit: (event: string, detail: unknown) => listeners.get(event)?.(detail), schedule };
}

beforeEach(() => {
  vi.resetModules();
  vi.useFakeTimers();
  for (const level of ["warn", "debug"] as const) vi.spyOn(console, level).mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  deviceStore.clear();
  call.mockClear();
});

test("a browser makes a token once and keeps it", async () => {
  const { ensurePushToken } = await import("./push");
  const token = await ensurePushToken();
  // The last part has one base-36 digit for each of 16 random bytes, hence exactly 16 characters.
  expect(token).toMatch(/^fcm_web_[a-z\d]+_[a-z\d]{16}$/);
  expect(deviceStore.get("fcm_token")).toBe(token);
  expect(await ensurePushToken()).toBe(token);
});

test("a browser asks for notifications at the first press, once", async () => {
  const requestPermission = vi.fn(async () => "default");
  // The stubbed permission stays "default" after the first request, so only the listener's `once`
  // can keep the second press from asking again.
  vi.stubGlobal("Notification", { permission: "default", requestPermission });
  const { initializeNotificationService } = await import("./push");
  await initializeNotificationService();
  expect(requestPermission).not.toHaveBeenCalled();
  for (let press = 0; press < 2; press++) document.body.click();
  expect(requestPermission).toHaveBeenCalledOnce();
  vi.unstubAllGlobals();
});

test("a login waits for the phone's own token, which the backend gets only for a known account", async () => {
  const { emit } = await phone();
  const { ensurePushToken } = await import("./push");
  // This prefix marks a generated token, so the login does not settle for it and waits for the
  // registration event.
  deviceStore.set("fcm_token", "fcm_android_old");
  const token = ensurePushToken();
  await vi.advanceTimersByTimeAsync(1000);
  emit("registration", { value: "real" });
  expect(await token).toBe("real");
  // No account id is stored yet, so the sync returns before it calls the backend.
  expect(call).not.toHaveBeenCalled();
  deviceStore.set("id", "7");
  emit("registration", { value: "newer" });
  expect(call).toHaveBeenCalledWith("update_fcm_token", { id: "7", fcm_token: "newer" });
  expect(deviceStore.get("fcm_token")).toBe("newer");
});

test("a token that arrives while a login registers is not lost to the older one", async () => {
  const { emit } = await phone();
  const { ensurePushToken } = await import("./push");
  deviceStore.set("fcm_token", "real");
  const token = ensurePushToken();
  // Fired without awaiting the login first: the listeners must already be attached when
  // `ensurePushToken` reaches its first wait, and it reads the stored token only after that.
  emit("registration", { value: "newer" });
  expect(await token).toBe("newer");
  expect(deviceStore.get("fcm_token")).toBe("newer");
});

test("a phone whose push service stays silent logs in with a made-up token after 3.5 seconds", async () => {
  await phone();
  const { ensurePushToken } = await import("./push");
  const token = ensurePushToken();
  // One millisecond short of the 3500 ms wait nothing may be stored; the next one ends it.
  await vi.advanceTimersByTimeAsync(3499);
  expect(deviceStore.get("fcm_token")).toBeNull();
  await vi.advanceTimersByTimeAsync(1);
  expect(await token).toMatch(/^fcm_android_/);
});

test.each([
  [{ body: "Filled" }, "Trading Alert"],
  [{ title: "Order", body: "Filled" }, "Order"],
  [{ data: { symbol: "GOLD" } }, undefined],
])("a message %o that arrives while the app is open shows as %s", async (message, title) => {
  const { emit, schedule } = await phone();
  await (await import("./push")).registerPush();
  emit("pushNotificationReceived", message);
  // The push listener does not await the notification, so this lets its pending promises run
  // before the check.
  await vi.advanceTimersByTimeAsync(0);
  if (!title) return expect(schedule).not.toHaveBeenCalled();
  const shown = expect.objectContaining({ title, channelId: "default" });
  expect(schedule).toHaveBeenCalledWith({ notifications: [shown] });
});
