/*
 * Drives presence reporting through a fake socket whose recorded emits show what would be sent to
 * the backend. A login announces the account at once and starts a position request that ends
 * later, so such results are awaited with `vi.waitFor`. Socket, platform and device storage are
 * shared between the tests and are reset after each one.
 */
import { afterEach, expect, test, vi } from "vitest";
import { setPlatform } from "../platform/platform";
import { deviceStore } from "../platform/storage";
import { endSession } from "../session/session";
import { emptyDevice, storeSession } from "../session/testing";
import { emit } from "../signals";
import { storeLocation } from "./location";
import { findPosition, startPresence } from "./presence";

/**
 * Hoisted because `vi.mock` is moved above the imports and its factory needs this object.
 * `connected` must be true, or `announce` returns before it emits.
 */
const socket = vi.hoisted(() => ({ connected: true, on: vi.fn(), off: vi.fn(), emit: vi.fn() }));
vi.mock("../channel/channel", () => ({
  getSocket: () => socket,
  withSocket: (use: (present: typeof socket) => () => void) => use(socket),
  onVisible: () => () => undefined,
}));

afterEach(() => {
  setPlatform();
  emptyDevice();
  socket.emit.mockClear();
});

const logIn = (id: string) => storeSession({ id, username: `user${id}` });

test("announces who is logged in at the moment, and nobody after a logout", () => {
  vi.stubGlobal("fetch", async () => Response.error());
  setPlatform({});
  const stop = startPresence();
  expect(socket.emit).not.toHaveBeenCalled();
  logIn("7");
  // `announce` falls back to these zeros and the empty source as long as no position is stored.
  const nowhere = { latitude: 0, longitude: 0, accuracy: 0, source: "", platform: "web" };
  const user = { id: "7", type: 4, username: "user7", server: "VELMORA" };
  expect(socket.emit).toHaveBeenLastCalledWith("active", { ...user, ...nowhere });
  logIn("8");
  expect(socket.emit).toHaveBeenLastCalledWith("active", expect.objectContaining({ id: "8" }));
  socket.emit.mockClear();
  emptyDevice();
  // The signal still runs `announce`, which finds no session id and returns before it emits.
  emit("user_location_updated");
  expect(socket.emit).not.toHaveBeenCalled();
  stop();
});

test("a GPS fix is stored and reported; the IP lookup is only the fallback", async () => {
  const lookup = vi.fn(async () =>
    Response.json({ success: true, ip: "1.2.3.4", latitude: 19, longitude: 73 }),
  );
  vi.stubGlobal("fetch", lookup);
  setPlatform({});
  await findPosition();
  // The lookup's answer names no country, so `findPosition` fills in "India".
  expect(deviceStore.json("user_location")).toMatchObject({ latitude: 19, source: "ip", country: "India" });
  logIn("7");
  const granted = async () => ({ location: "granted" }) as const;
  // The accuracy is rounded before it is stored and sent: 11.6 becomes 12.
  const coords = { latitude: 23, longitude: 72, accuracy: 11.6 };
  const location = { checkPermissions: granted, requestPermissions: granted };
  setPlatform({ location: { ...location, getCurrentPosition: async () => ({ coords }) } });
  const stop = startPresence();
  await vi.waitFor(() =>
    expect(socket.emit).toHaveBeenLastCalledWith(
      "update_location",
      expect.objectContaining({ id: "7", latitude: 23, accuracy: 12, source: "gps" }),
    ),
  );
  stop();
  setPlatform({});
  // With a GPS fix stored, `findPosition` still asks the lookup but drops its answer, so latitude
  // 23 is not replaced by 19.
  storeLocation({ latitude: 23, longitude: 72, source: "gps" });
  await findPosition();
  expect(deviceStore.json("user_location")).toMatchObject({ latitude: 23, source: "gps" });
});

test.each([
  ["phone", 0],
  ["browser", 60_000],
] as const)("a %s reports a position that is at most %i ms old", async (kind, maximumAge) => {
  const granted = async () => ({ location: "granted" }) as const;
  const getCurrentPosition = vi.fn(async () => ({ coords: { latitude: 23, longitude: 72, accuracy: 5 } }));
  setPlatform({
    kind,
    location: { checkPermissions: granted, requestPermissions: granted, getCurrentPosition },
  });
  logIn("7");
  // Stopping at once is enough: the start has already announced the session and begun a position
  // request, which the stop does not cancel. The login has to come first, since nothing is
  // requested without an id.
  startPresence()();
  await vi.waitFor(() =>
    expect(getCurrentPosition).toHaveBeenCalledWith(expect.objectContaining({ maximumAge })),
  );
});

test("after a logout and a login on the same page the account is on the map again", async () => {
  vi.stubGlobal("fetch", async () => Response.json({ success: true, latitude: 19, longitude: 73 }));
  setPlatform({});
  storeLocation({ latitude: 23, longitude: 72, source: "gps" });
  const stop = startPresence();
  logIn("7");
  // The logout erases the stored GPS fix. The login of "8" therefore announces zeros first, then
  // looks the position up, and the signal after that announces 19 and 73.
  endSession();
  logIn("8");
  await vi.waitFor(() =>
    expect(socket.emit).toHaveBeenLastCalledWith(
      "active",
      expect.objectContaining({ id: "8", latitude: 19, longitude: 73, source: "ip" }),
    ),
  );
  stop();
});
