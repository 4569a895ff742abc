/*
 * Runs the launcher icon code against a fake phone whose current icon is the variable "native",
 * which the mocked change and reset overwrite. Modules are reset before each test, and the phone
 * is set up before the code under test is imported, so both use the same fresh platform module. On
 * Android a choice is only stored until "leave" reports the app as inactive; on iOS it is applied
 * at once.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { deviceStore } from "../platform/storage";

/**
 * vi.mock is moved above the imports, so the mock it hands out has to be hoisted too.
 */
const request = vi.hoisted(() => vi.fn());
vi.mock("../api/request", () => ({ request }));

let leave = () => {};
let native: string;
const change = vi.fn(async ({ name }: { name: string }) => {
  native = name;
});
const reset = vi.fn(async () => {
  native = "";
});

async function phone(system: "android" | "ios") {
  const { setPlatform } = await import("../platform/platform");
  setPlatform({
    kind: "phone",
    system,
    launcherIcon: { getName: async () => ({ value: native }), change, reset },
    app: {
      addListener: async (_, listener) => {
        leave = () => listener({ isActive: false } as never);
        return { remove: async () => undefined };
      },
      exitApp: async () => undefined,
    },
  });
  return import("./launcher-icon");
}

beforeEach(() => {
  // The code registers its app listener once per module instance; without a reset, a later test
  // would get none on its own phone.
  vi.resetModules();
  vi.clearAllMocks();
  deviceStore.clear();
  native = "";
});
afterEach(() => vi.useRealTimers());

test("on Android a chosen icon waits until the app is left, and is tried again when that failed", async () => {
  const { chooseAppIcon, getPendingAppIcon } = await phone("android");
  expect(await chooseAppIcon("Dark", "Default")).toBe(true);
  expect(change).not.toHaveBeenCalled();
  change.mockRejectedValueOnce(new Error());
  leave();
  // The pending icon is removed before the change is tried and put back only when the rejection
  // arrives, hence the wait.
  await vi.waitFor(() => expect(getPendingAppIcon()).toBe("Dark"));
  leave();
  expect(native).toBe("IconDark");
  // Of 4 base and 14 festival icons, the main one and the chosen one are left out: 18 - 2 = 16 to
  // disable.
  expect(change).toHaveBeenLastCalledWith({
    name: "IconDark",
    suppressNotification: true,
    disable: expect.toSatisfy((others: string[]) => others.length === 16 && !others.includes("IconDark")),
  });
  expect(getPendingAppIcon()).toBeNull();
});

test("choosing the current icon again cancels the pending change", async () => {
  const { chooseAppIcon, getPendingAppIcon } = await phone("android");
  await chooseAppIcon("Dark", "Default");
  expect(await chooseAppIcon("Default", "Default")).toBe(false);
  expect(getPendingAppIcon()).toBeNull();
});

// "monday" gives FestMonday, which is no known festival icon, so the stored choice Mono returns.
// In the last case the prefixes "com.app." and "AppIcon-" are stripped, leaving Mono, which is
// already current, so nothing is changed.
test.each([
  [{ current: { icon: "diwali" } }, "", "FestDiwali"],
  [{ current: { icon: "monday" } }, "AppIcon-FestDiwali", "Mono"],
  [{}, "com.app.AppIcon-Mono", "Mono"],
])("a festival answer %o over %s settles on %s, once in half an hour", async (answer, before, icon) => {
  native = before;
  deviceStore.set("appIcon", "Mono");
  request.mockResolvedValue(answer);
  const { syncFestivalIcon, currentAppIcon } = await phone("ios");
  expect(await syncFestivalIcon()).toBe(icon);
  expect(await currentAppIcon()).toBe(icon);
  // The first call has stored the time of its check, so this one stops before the request.
  expect(await syncFestivalIcon()).toBeUndefined();
  expect(request).toHaveBeenCalledOnce();
});
