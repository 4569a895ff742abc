import { afterEach, expect, test, vi } from "vitest";
import { getBrandConfig, refreshBrand } from "../brand/brand";
import { deviceStore } from "../platform/storage";
import { emit } from "../signals";
import { logOut } from "./logout";
import { endSession, getSession, onSessionEnd, startSession } from "./session";

afterEach(() => deviceStore.clear());

const everything = () => ({ ...localStorage });

test("a logout keeps the device and appearance settings, and nothing of the account", () => {
  const kept = {
    accountsList: '[{"username":"asha"}]',
    desktopView: "1",
    selectedServer: "TORVANE",
    appLayout: "a",
  };
  const account = {
    id: "7",
    token: "t",
    IsLoggedIn: "1",
    userdata: "{}",
    rules_accepted: "true",
    user_location: "{}",
  };
  const stored = { ...kept, ...account, server: "TORVANE", themeType: "", appSound: "0" };
  for (const [key, value] of Object.entries(stored)) deviceStore.set(key, value);
  emit("auth_state_changed");
  let isOver = false;
  const stop = onSessionEnd(() => {
    isOver = true;
  });
  logOut();
  stop();
  expect(everything()).toEqual({ ...kept, server: "TORVANE", active_server: "TORVANE" });
  expect(getSession()).toMatchObject({ isLoggedIn: false, id: "", token: "" });
  expect(isOver).toBe(true);
});

test("without a stored server a logout stores the active brand's", () => {
  deviceStore.set("appSound", "0");
  logOut();
  expect(everything()).toEqual({ server: "VELMORA", active_server: "VELMORA" });
});

/** Observes the store as another window does: change by change. */
function followed(change: () => void): string[] {
  const seen: string[] = [];
  const spies = (["set", "remove", "clear"] as const).map((name) => {
    const act = deviceStore[name] as (...args: string[]) => boolean;
    return vi.spyOn(deviceStore, name).mockImplementation((...args: string[]) => {
      const outcome = act(...args);
      window.dispatchEvent(new Event("storage"));
      const { id, token, username } = getSession();
      seen.push([id, token, username, getBrandConfig().SERVER].join(" ").trim());
      return outcome;
    });
  });
  change();
  for (const spy of spies) spy.mockRestore();
  return [...new Set(seen)];
}

test("another window sees a login whole or not at all, and its brand all the time", () => {
  deviceStore.set("selectedServer", "TORVANE");
  refreshBrand();
  startSession({ id: 7, token: "t", username: "asha", type: 4 });
  emit("auth_state_changed");
  const next = { id: 8, token: "u", username: "rohan", type: 3 };
  expect(followed(() => startSession(next))).toEqual(["TORVANE", "8 u rohan TORVANE"]);
  expect(followed(endSession)).toEqual(["TORVANE"]);
});
