/*
 * Checks that token, account and brand change together, whether the login changes here, in another
 * window or while the page was cached. One page plays both windows: a "storage" event after each
 * change of the store makes the session follow it step by step, and what is seen in between is
 * compared with the states allowed. The rest covers the notice about an account switch, a store
 * that refuses a value, and a brand chosen while logged out.
 */
import { afterEach, expect, test, vi } from "vitest";
import { request } from "../api/request";
import { getBrandConfig, onBrandChange } from "../brand/brand";
import { deviceStore } from "../platform/storage";
import { emit, onSignal } from "../signals";
import { shownToasts } from "../toast";
import { endSession, getSession, onSessionEnd, startSession } from "./session";
import { emptyDevice, storeSession } from "./testing";

// `followed` removes its spies itself, but not when `change` throws; this does it then.
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  emptyDevice();
});

/** Runs `change` as another window sees it: change by change of the store, and `look` after each. */
function followed(change: () => void, look: () => void): void {
  // `act` is taken before the spy replaces the method, so the store really changes before the
  // event is sent and `look` runs.
  const spies = (["set", "remove", "clear"] as const).map((name) => {
    const act = deviceStore[name] as (...args: string[]) => boolean;
    return vi.spyOn(deviceStore, name).mockImplementation((...args: string[]) => {
      const outcome = act(...args);
      window.dispatchEvent(new Event("storage"));
      look();
      return outcome;
    });
  });
  change();
  for (const spy of spies) spy.mockRestore();
}

const next = { id: 8, token: "new", username: "rohan", type: 3 };
const switchBrands = () => void startSession(next, { brand: "dunmark" });

test("another window sees a login whole or not at all, and with its own brand", () => {
  storeSession({ selectedServer: "TORVANE", server: "TORVANE" });
  const seen = (change: () => void) => {
    const states = new Set<string>();
    followed(change, () => {
      const { id, token, username } = getSession();
      states.add([id, token, username, getBrandConfig().SERVER].join(" ").trim());
    });
    return [...states];
  };
  window.location.hash = "#/Symbols";
  // The first write removes `IsLoggedIn`, so the old account is not seen again; the old brand
  // stays until `IsLoggedIn` is stored last.
  expect(seen(switchBrands)).toEqual(["TORVANE", "8 new rohan DUNMARK"]);
  expect(window.location.hash).toBe("#/");
  expect(seen(endSession)).toEqual(["DUNMARK"]);
});

test("a window that follows another one to another account says so, and only then", () => {
  storeSession();
  const told = (change: () => void) => {
    change();
    return shownToasts.getState().map(({ message }) => message);
  };
  const elsewhere = (change: () => void) => () => followed(change, () => {});
  const logIn = (id: number, username: string, token: string) => () =>
    void startSession({ ...next, id, username, token });
  const notice = (name: string) =>
    `You logged in as ${name} in another window. This window now shows that account too.`;
  // Account 7 with a new token is still the same account, so nothing is said.
  expect(told(elsewhere(logIn(7, "asha", "anew")))).toEqual([]);
  expect(told(elsewhere(logIn(8, "rohan", "new")))).toEqual([notice("rohan")]);
  expect(told(logIn(9, "meera", "here"))).toEqual([]);
  expect(told(elsewhere(endSession))).toEqual([]);
  // The logout before kept 9 as the last account shown, so its return is no switch.
  expect(told(elsewhere(logIn(9, "meera", "anew")))).toEqual([]);
  expect(told(elsewhere(logIn(7, "asha", "new")))).toEqual([notice("asha")]);
});

/** A page in the back/forward cache gets no storage events. */
function comeBack(): void {
  // Stored without an event for each write; `IsLoggedIn` stays "1", so the next look meets the
  // other login at once.
  const stored = { selectedServer: "DUNMARK", server: "DUNMARK", id: "8", token: "new" };
  for (const [key, value] of Object.entries(stored)) deviceStore.set(key, value);
  window.dispatchEvent(new Event("pageshow"));
}

test.each<[string, (look: () => void) => void]>([
  ["this window", switchBrands],
  ["another window", (look) => followed(switchBrands, look)],
  ["another window, while this one was in the back/forward cache", comeBack],
])("after a switch of brands in %s every token goes to its own brand", (_where, change) => {
  const sent = new Set<string>();
  vi.stubGlobal("fetch", async (address: string, { headers }: { headers: Record<string, string> }) => {
    sent.add(`${headers.token} to ${new URL(address).hostname}`);
    return Response.json({ error: "False" });
  });
  const send = () => void request("load_position").catch(() => undefined);
  storeSession({ token: "old" });
  // Requests go out in the middle of the change too: the clean-up still sends the old token to the
  // old brand, and a mixture such as "new to velmora.localhost" would add a third entry.
  const stops = [onSessionEnd(send), onBrandChange(send), onSignal("auth_state_changed", send)];
  change(send);
  send();
  for (const stop of stops) stop();
  expect([...sent]).toEqual(["old to velmora.localhost", "new to dunmark.localhost"]);
});

test("a login that the device cannot store leaves the running session and its brand as they were", () => {
  storeSession({ selectedServer: "TORVANE" });
  const before = { ...localStorage };
  const { set } = deviceStore;
  // Refuses only the token, by which time `userdata`, `id`, `server` and `username` are already
  // written and must be put back.
  vi.spyOn(deviceStore, "set").mockImplementation((key, value) => value !== "new" && set(key, value));
  expect(startSession(next, { brand: "dunmark" })).toBe(false);
  // Makes the session read the store again, so the check covers what a later refresh would give.
  emit("auth_state_changed");
  expect({ ...localStorage }).toEqual(before);
  expect([getSession().token, getBrandConfig().SERVER]).toEqual(["t", "TORVANE"]);
});

test("while nobody is logged in, another window's choice of a brand is taken over and closes no dialog", () => {
  const end = vi.fn();
  const stop = onSessionEnd(end);
  deviceStore.set("selectedServer", "DUNMARK");
  deviceStore.set("server", "DUNMARK");
  window.dispatchEvent(new Event("storage"));
  stop();
  // Logged out before and after counts as the same login whatever the `server`, so no clean-up
  // runs.
  expect(end).not.toHaveBeenCalled();
  expect([getSession().server, getBrandConfig().SERVER]).toEqual(["DUNMARK", "DUNMARK"]);
});
