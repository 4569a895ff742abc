import { afterEach, expect, test } from "vitest";
import { deviceStore } from "../platform/storage";
import { emit } from "../signals";
import { logOut } from "./logout";
import { getSession, onSessionEnd } from "./session";

afterEach(() => deviceStore.clear());

const everything = () => ({ ...localStorage });

test("a logout leaves what belongs to the device and its look, and nothing of the account", () => {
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

test("without a server of its own the device goes back to the page's", () => {
  deviceStore.set("appSound", "0");
  logOut();
  expect(everything()).toEqual({ server: "VELMORA", active_server: "VELMORA" });
});
