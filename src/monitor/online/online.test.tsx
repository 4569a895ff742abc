/*
 * Checks how a backend row becomes location, time and device texts, then how place lookups are
 * queued and how the online list reloads on notices. The first three tests are plain calls on
 * sample values. The last two replace the network, and the reload test also runs on fake time, so
 * the teardown has to put timers and globals back before the next test starts.
 */
import { act, cleanup, renderHook } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import type { AnswerOf } from "@/core/api/contract";
import type { OnlineFields } from "@/core/api/records";
import { stubBackend } from "@/core/api/testing";
import { openTestChannel } from "@/core/channel/testing";
import { storeSession } from "@/core/session/testing";
import { toast } from "@/core/toast";
import { lookUpPlace } from "./geocoder";
import { initialPlaceText, locationQuality, locationText } from "./location";
import { deviceShares, formatOpenTime, readOnlineUser } from "./records";
import { useOnlineUsers } from "./useOnlineUsers";

afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * The latitude is text on purpose: the expected "19.0760" shows that reading the row turns it into
 * a number.
 */
const AT = { latitude: "19.076", longitude: 72.8777 };
const GPS = { ...AT, location_source: "GPS" };

// After the row come the screen text, the sorting text and the quality label, in the order of the
// array built below. A latitude of 91 is out of range, so that row falls back to its IP. The city
// "Unknown" is kept on screen but skipped for sorting, and undefined means that the place must be
// looked up.
test.each<[OnlineFields, string | undefined, string, string]>([
  [{}, "Location Not Available", "Location not available", "No location"],
  [{ ip: "10.0.0.1", latitude: 91, longitude: 1 }, "IP: 10.0.0.1", "IP 10.0.0.1", "No location"],
  [{ ...AT, city: "Unknown", country: "India" }, "Unknown, India", "19.0760, 72.8777", "Approx. (IP)"],
  [{ ...GPS, city: "Pune", country: "India" }, "Pune, India", "Pune, India", "GPS"],
  [{ ...GPS, location_address: " Fort ", location_accuracy: 999 }, "Fort", "Fort", "GPS ±999 m"],
  [{ ...GPS, location_accuracy: "1500" }, undefined, "19.0760, 72.8777", "GPS ±1.5 km"],
])("the location of %j", (row, ...texts) => {
  const user = readOnlineUser(row);
  expect([initialPlaceText(user), locationText(user), locationQuality(user).label]).toEqual(texts);
});

test("open times", () => {
  // Negative times and those under a second give "0m". 3599 is rounded down to 59 minutes, and
  // 3660 leaves 60 seconds after the hour, hence "1h 1m".
  const seconds = [-5, 0.5, 30, 60, 3599, 3660];
  expect(seconds.map(formatOpenTime)).toEqual(["0m", "0m", "<1m", "1m", "59m", "1h 1m"]);
});

test("unknown devices count as web browsers", () => {
  // "IOS" is lower-cased and matches; the other three, the empty row included, fall to the web
  // family, so it gets 3 of 4. "constructor" is there because every plain object inherits a
  // property of that name.
  const users = [{ device: "IOS" }, { device: "mobile-web" }, { device: "constructor" }, {}].map(
    readOnlineUser,
  );
  expect(deviceShares(users).map(({ percent }) => percent)).toEqual([0, 75, 0, 25]);
});

test("the geocoder is asked once per place, three at a time, and not for rows that have left", async () => {
  const asked: string[] = [];
  const responders: ((response: Response) => void)[] = [];
  vi.stubGlobal("fetch", (address: string) => {
    asked.push(new URL(address).searchParams.get("lat") ?? "");
    return new Promise((resolve) => responders.push(resolve));
  });
  const listener = vi.fn();
  const lookUp = (latitude: number) =>
    lookUpPlace({ latitude, longitude: 70 }, (name) => listener(latitude, name));
  // 1 and 1.0001 both round to the key "1.000,70.000", so they share one request but each listener
  // still gets its answer.
  for (const latitude of [1, 1.0001, 2, 3]) lookUp(latitude);
  // Stopped while it is still waiting for a free slot, so 4 must never be asked.
  lookUp(4)();
  lookUp(5);
  expect(asked).toEqual(["1", "2", "3"]);

  // The three outcomes in turn: a place found, an answer without a place, and a refused request.
  responders[0]?.(Response.json({ features: [{ properties: { town: "Diu", country: "India" } }] }));
  responders[1]?.(Response.json({ features: [] }));
  responders[2]?.(Response.json({}, { status: 429 }));
  // Four calls are those for 1, 1.0001, 2 and 3; the request for 5 is under way by then and stays
  // unanswered.
  await vi.waitUntil(() => listener.mock.calls.length === 4);
  expect(listener).toHaveBeenCalledWith(1.0001, "Diu, India");
  // The name alone is stored. The empty answer for 2 is not in here, yet it is not asked for again
  // below.
  expect(sessionStorage.getItem("geo_addr_cache")).toBe('{"1.000,70.000":"Diu, India"}');

  // Only the failed lookup is repeated.
  for (const latitude of [1, 2, 3]) lookUp(latitude);
  // The 5 went out when a slot became free; the last 3 is the repeat.
  expect(asked).toEqual(["1", "2", "3", "5", "3"]);
});

test("a burst of notices for the viewer gives one reload, which fails without a toast", async () => {
  storeSession({ id: "42", server: "VELMORA", userType: "1" });
  const channel = await openTestChannel();
  // Fails on every call but the first, which the next line answers with one row.
  const answer = vi.fn((): AnswerOf<"online_user"> => ({ error: "True" }));
  answer.mockReturnValueOnce({ error: "False", data: [{ id: 1 }] });
  stubBackend(answer);
  const showError = vi.spyOn(toast, "error");
  // Before the list loads, since its next reload is measured from then.
  vi.useFakeTimers();
  const wait = (time: number) => act(() => vi.advanceTimersByTimeAsync(time));
  // Moves the fake clock by a millisecond before each check, since nothing would advance by
  // itself.
  const comesTrue = (check: () => void) =>
    vi.waitFor(async () => {
      await wait(1);
      check();
    });
  const { result } = renderHook(useOnlineUsers);
  await comesTrue(() => expect(result.current.load.data).toBeDefined());

  // Neither the server nor the admin matches the session, so even 2000 ms later, past the delay of
  // 1500, no reload may follow.
  channel.say("online_user", { server: "OTHER", admin_id: 7 });
  await wait(2000);
  for (let count = 0; count < 5; count++) {
    // The server differs, but the numeric 42 equals the session's "42" once it is read as text.
    channel.say("userreload", { server: "OTHER", admin_id: 42 });
    await wait(1000);
  }
  // Now 1499 ms have passed since the last notice, one short of the delay, so the first load is
  // still the only call.
  await wait(499);
  expect(answer).toHaveBeenCalledTimes(1);
  await comesTrue(() => expect(result.current.load.problem).toBe("Failed to load online users"));
  expect(answer).toHaveBeenCalledTimes(2);
  // A failed reload keeps the rows that were loaded before.
  expect(result.current.load.data?.users).toHaveLength(1);
  expect(showError).not.toHaveBeenCalled();
});
