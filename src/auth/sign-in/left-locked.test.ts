/*
 * Checks who can get at remembered passwords once the app lock has been left, by logging out or by
 * the backend ending the session. The platform is replaced by a phone with a map as its vault and
 * a fingerprint check that fails unless a test lets it pass. The backend is a stub that can be
 * told to end the session. Each test starts from lock, with two saved accounts, and then asks
 * rememberedPassword what it gives out.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { request } from "@/core/api/request";
import { stubBackend } from "@/core/api/testing";
import { BiometricService } from "@/core/device/biometrics";
import { setPlatform } from "@/core/platform/platform";
import { deviceStore } from "@/core/platform/storage";
import { logOut } from "@/core/session/logout";
import { emptyDevice } from "@/core/session/testing";
import { rememberedPassword } from "./saved-accounts";
import { performLogin } from "./sign-in";

const verifyIdentity = vi.fn<() => Promise<void>>();
const vault = new Map<string, string>();
/**
 * While true, the stub answers everything but a login with a logout. Logins keep working, so a
 * test can go on with another account afterwards.
 */
let isEnded = false;

beforeEach(() => {
  vi.spyOn(console, "warn").mockReturnValue();
  verifyIdentity.mockRejectedValue({ code: 16 });
  isEnded = false;
  setPlatform({
    kind: "phone",
    system: "android",
    biometrics: { verifyIdentity, isAvailable: async () => ({ isAvailable: true }) },
    credentials: {
      // An entry that does not exist gives an empty password and no error.
      getCredentials: async ({ server }) => ({ username: "", password: vault.get(server) ?? "" }),
      setCredentials: async ({ server, password }) => void vault.set(server, password),
      deleteCredentials: async ({ server }) => void vault.delete(server),
    },
  });
  stubBackend((operation, { username, password }) => {
    if (operation !== "login") return isEnded ? { error: "True", logout: 1 } : { error: "False" };
    // The password view stands for a view-only login; any other one gives full access.
    const invester = password === "view" ? 1 : 0;
    return { error: "False", id: username, username, token: `t-${username}`, type: 4, invester };
  });
});
afterEach(() => {
  setPlatform();
  emptyDevice();
  vault.clear();
  verifyIdentity.mockReset();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/**
 * The password defaults to typed, which is therefore the value that later checks expect from the
 * vault.
 */
const logIn = async (username: string, password = "typed") => {
  deviceStore.set("appSound", "0");
  expect(await performLogin({ server: "VELMORA", username, password }, {})).toBe(true);
};

/** Two accounts are saved; the phone is locked while `asha` is logged in. */
async function lock() {
  await logIn("rohan");
  await logIn("asha");
  // Switched on only after both logins, so both passwords are already in the vault when the lock
  // begins.
  BiometricService.setEnabled(true);
  BiometricService.isOpen = false;
}

const endByBackend = async () => {
  isEnded = true;
  // The request is there for its effect on the session; its own failure does not matter and is
  // swallowed.
  await request("watchlist").catch(() => undefined);
};

test.each<[string, () => unknown]>([
  ["was left by logging out", logOut],
  ["hid a session that the backend ended", endByBackend],
  [
    "was just opened when the backend ended the session",
    async () => {
      // Lets exactly one fingerprint pass. Later checks fall back to the rejection set before each
      // test.
      verifyIdentity.mockResolvedValueOnce();
      await BiometricService.authenticate();
      BiometricService.isOpen = true;
      await endByBackend();
    },
  ],
])("a lock that %s keeps every remembered password for the owner of the phone", async (_, leave) => {
  await lock();
  await leave();
  const remembered = () => Promise.all(["asha", "rohan"].map(rememberedPassword));
  expect(await remembered()).toEqual([undefined, undefined]);

  // Neither an account of the finder's own nor a view-only login opens it.
  for (const [username, password] of [["stranger"], ["asha", "view"]] as const) {
    // The stranger has no password in the list, so the default one is used.
    await logIn(username, password);
    // Switching the lock off from such a login must not release the passwords, neither at once nor
    // after logging out.
    BiometricService.setEnabled(false);
    expect(await rememberedPassword("rohan")).toBeUndefined();
    logOut();
    expect(await rememberedPassword("rohan")).toBeUndefined();
  }

  // A full login to a saved account proves the owner. It also brings the lock back, although it
  // was switched off twice in the loop.
  await logIn("asha");
  expect(await rememberedPassword("rohan")).toBe("typed");
  expect(BiometricService.isEnabled()).toBe(true);
});

test("one fingerprint brings the owner back, into whichever account, and the lock with him", async () => {
  await lock();
  await endByBackend();
  // The reset also clears the earlier calls, so the count below covers only what follows.
  verifyIdentity.mockReset().mockResolvedValue();
  expect(await rememberedPassword("rohan")).toBe("typed");
  await logIn("rohan");
  expect(await rememberedPassword("asha")).toBe("typed");
  expect(verifyIdentity).toHaveBeenCalledOnce();
  expect(BiometricService.isEnabled()).toBe(true);
});

test("a fingerprint holds for a minute", async () => {
  await lock();
  await endByBackend();
  verifyIdentity.mockResolvedValueOnce();
  expect(await rememberedPassword("rohan")).toBe("typed");
  // The clock then stands still one minute ahead. The next fingerprint is rejected, so undefined
  // shows that the first no longer counted.
  vi.spyOn(Date, "now").mockReturnValue(Date.now() + 60_000);
  expect(await rememberedPassword("rohan")).toBeUndefined();
});

test("who logs out of the open app finds his password remembered, and no lock", async () => {
  await lock();
  BiometricService.isOpen = true;
  logOut();
  expect(await rememberedPassword("asha")).toBe("typed");
  expect(BiometricService.isEnabled()).toBe(false);
  expect(verifyIdentity).not.toHaveBeenCalled();
});
