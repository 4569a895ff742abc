/*
 * Checks what a logout leaves on the device: the store is filled, `logOut` runs, and the whole of
 * `localStorage` is compared, so a key too many fails as well as a missing one.
 */
import { afterEach, expect, test } from "vitest";
import { deviceStore } from "../platform/storage";
import { emit } from "../signals";
import { logOut } from "./logout";
import { getSession, onSessionEnd } from "./session";
import { emptyDevice } from "./testing";

afterEach(emptyDevice);

const everything = () => ({ ...localStorage });

test("a logout keeps the device's settings and its seen guides, and nothing of the account", () => {
  const kept = {
    accountsList: '[{"username":"asha"}]',
    metaSavePw: "0",
    desktopView: "1",
    selectedServer: "TORVANE",
    appLayout: "a",
    tour_seen_v1: '{"client-basics":1}',
    tour_tips_off: "1",
  };
  const account = {
    id: "7",
    token: "t",
    IsLoggedIn: "1",
    userdata: "{}",
    rules_accepted: "true",
    user_location: "{}",
    savedUsername: "asha",
  };
  const stored = { ...kept, ...account, server: "TORVANE", themeType: "", appSound: "0" };
  for (const [key, value] of Object.entries(stored)) deviceStore.set(key, value);
  // Writing the store doesn't change the session by itself; the signal makes it read the login,
  // which the logout can then end.
  emit("auth_state_changed");
  let isOver = false;
  const stop = onSessionEnd(() => {
    isOver = true;
  });
  logOut();
  stop();
  // `themeType` is on the list of kept keys but goes because it is empty; `appSound` isn't on it.
  expect(everything()).toEqual({ ...kept, server: "TORVANE", active_server: "TORVANE" });
  expect(getSession()).toMatchObject({ isLoggedIn: false, id: "", token: "" });
  expect(isOver).toBe(true);
});

test("without a stored server a logout stores the active brand's", () => {
  deviceStore.set("appSound", "0");
  logOut();
  expect(everything()).toEqual({ server: "VELMORA", active_server: "VELMORA" });
});
