import { afterEach, expect, test, vi } from "vitest";
import { setPlatform } from "@/core/platform/platform";
import { deviceStore, windowStore } from "@/core/platform/storage";
import { getSession } from "@/core/session/session";
import { emit } from "@/core/signals";
import { shakeCounter } from "./shake";
import { wipeDevice } from "./wipe-device";

afterEach(() => {
  setPlatform();
  deviceStore.clear();
  vi.unstubAllGlobals();
});

test("a locked account leaves nothing on the device but the device's id, even when a step fails", async () => {
  const forgotten: string[] = [];
  const databases = ["app_device", "remembered_accounts", "firebase"];
  setPlatform({
    credentials: {
      getCredentials: async () => ({ username: "", password: "" }),
      setCredentials: async () => {},
      deleteCredentials: async ({ server }) => void forgotten.push(server),
    },
  });
  vi.stubGlobal("indexedDB", {
    databases: async () => databases.map((name) => ({ name })),
    deleteDatabase(name: string) {
      databases.splice(databases.indexOf(name), 1);
      const deletion = { onblocked: () => {} };
      queueMicrotask(() => deletion.onblocked());
      return deletion;
    },
  });
  vi.stubGlobal("caches", { keys: () => Promise.reject(new Error("not allowed")) });
  const stored = {
    id: "7",
    token: "t",
    IsLoggedIn: "1",
    device_uid: "dev-1",
    accountsList: '[{"username":"Asha"}]',
  };
  for (const [key, value] of Object.entries(stored)) deviceStore.set(key, value);
  windowStore.set("tp_ok_7_t", "1");
  emit("auth_state_changed");

  await wipeDevice();
  expect({ ...localStorage }).toEqual({ device_uid: "dev-1" });
  expect(sessionStorage).toHaveLength(0);
  expect(databases).toEqual(["app_device"]);
  expect(forgotten).toEqual(["saved-account:asha"]);
  expect(getSession().isLoggedIn).toBe(false);
});

/** Feeds a jolt at each of these times. */
function shake(...times: number[]): boolean[] {
  const isShaken = shakeCounter();
  isShaken({ x: 0, y: 0, z: 0 }, 0);
  return times.map((time, index) => isShaken({ x: index % 2 ? 0 : 40, y: null, z: 0 }, time));
}

test.each([
  ["three jolts within two seconds", [1000, 1500, 2000], true],
  ["jolts of one movement", [1000, 1100, 1200], false],
  ["jolts far apart", [1000, 2500, 4000], false],
])("%s: %o", (_, times, isDeliberate) => {
  expect(shake(...times).includes(true)).toBe(isDeliberate);
});

test("ordinary movement does not count as a shake", () => {
  const isShaken = shakeCounter();
  const steps = [0, 20, 40, 60, 80].map((x, index) => isShaken({ x, y: 9.8, z: 0 }, index * 300));
  expect(steps).not.toContain(true);
});
