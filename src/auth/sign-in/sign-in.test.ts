/*
 * Runs the real login, account switch and password reset against a stubbed `fetch`, then reads the
 * outcome back from device storage, the session, the saved accounts and the toasts. Most tests
 * queue backend answers, log in once to get a saved account, queue new answers and act on that
 * account. Storage, vault and toasts are emptied after each test. The module state of the switch
 * is not: names whose password was refused and the flag of a switch under way carry over, so the
 * order of the tests matters.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { AnswerOf } from "@/core/api/contract";
import { adoptBrand, getBrandConfig } from "@/core/brand/brand";
import { setPlatform } from "@/core/platform/platform";
import { deviceStore } from "@/core/platform/storage";
import { endSession, getSession } from "@/core/session/session";
import { shownToasts } from "@/core/toast";
import { resetPassword } from "../actions";
import { getSavedAccounts, rememberedPassword, type SavedAccount } from "./saved-accounts";
import { performLogin } from "./sign-in";
import { prepareSwitch, switchSavedAccount } from "./switch-account";

const PASSWORD = "s3cret-password";
/**
 * Stands in for the platform's credential store, keyed by the `server` string that the credential
 * calls receive.
 */
const vault = new Map<string, string>();

beforeEach(() => {
  deviceStore.set("appSound", "0");
  setPlatform({
    credentials: {
      // An absent entry reads as an empty password instead of a rejection.
      getCredentials: async ({ server }) => ({ username: "", password: vault.get(server) ?? "" }),
      setCredentials: async ({ server, password }) => void vault.set(server, password),
      deleteCredentials: async ({ server }) => void vault.delete(server),
    },
  });
});

afterEach(() => {
  deviceStore.clear();
  vault.clear();
  // `true` replaces the state. Without it zustand would merge the empty array into the old toasts,
  // which would then show up in the next test.
  shownToasts.setState([], true);
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** A profile can carry these; the device must not keep them. */
const secrets = { password: PASSWORD, tpassword: "246810", token: "t-1" };
/**
 * The name is spelled "Asha" while the tests type "asha", so an assertion shows which of the two
 * was stored. There is no `message`, so the success toast falls back to its fixed text.
 */
const accepted: AnswerOf<"login"> = {
  error: "False",
  userdata: { name: "Asha", ...secrets },
  id: 7,
  server: "VELMORA",
  username: "Asha",
  token: "t-1",
  type: 4,
  tpassword: 0,
  fcm_token: "push-1",
};

/** Stubs the backend with these responses in turn; a function may throw instead. */
function backend(...answers: unknown[]) {
  const fetch = vi.fn(async (_address: string, _request: RequestInit) => {
    // Answers go out in order of the calls, whatever the address, so any extra request uses up an
    // answer meant for a later one. On an empty queue the response has status 200 and no body.
    const answer = answers.shift();
    // An `Error` in the queue makes `fetch` reject, as a lost connection does.
    if (answer instanceof Error) throw answer;
    // A string is sent as it is, which allows a body that is not JSON; `null` becomes the JSON
    // text "null".
    return new Response(typeof answer === "string" ? answer : JSON.stringify(answer));
  });
  vi.stubGlobal("fetch", fetch);
  return fetch;
}

const logIn = (username = "asha", savesPassword = true) =>
  performLogin({ server: "VELMORA", username, password: PASSWORD }, { savesPassword });
const toasts = () => shownToasts.getState().map(({ message }) => message);

// The second column overlays the accepted answer, the third the expected storage, where numbers
// become strings: `type: 3` is stored as "3". Type 0 must count as present, since `logIn` compares
// the text with "" and does not test for truth.
test.each([
  ["a client", {}, { userType: "4", invester: "0", tpassword: "0" }],
  ["a view-only login", { invester: 1 }, { invester: "1" }],
  ["a view-only login of an older backend", { investor: "1" }, { invester: "1" }],
  ["staff with a transaction password", { type: 3, tpassword: 1 }, { userType: "3", tpassword: "1" }],
  ["the top owner", { type: 0 }, { userType: "0" }],
  ["a demo account", { server: "DEMO" }, { server: "DEMO" }],
])("stores the session of %s, without its secrets", async (_who, changes, stored) => {
  backend({ ...accepted, ...changes });
  expect(await logIn()).toBe(true);
  const all = { ...localStorage };
  expect(all).toMatchObject({
    id: "7",
    username: "Asha",
    token: "t-1",
    IsLoggedIn: "1",
    sound: "true",
    ...stored,
  });
  // `logIn` takes over the answer's push token because the request of `performLogin` carries one
  // itself.
  expect(all.fcm_token).toBe("push-1");
  expect(JSON.parse(all.userdata)).toEqual({ name: "Asha" });
  // Searches the whole storage, so a password inside the list of saved accounts would fail the
  // test too.
  expect(JSON.stringify(all)).not.toContain(PASSWORD);
  expect(getSession().isLoggedIn).toBe(true);
  expect(toasts()).toEqual(["Successfully Logged In"]);
});

// The last two answers say "False" for `error` but fail the completeness check in `logIn`: one
// lacks token and type, the other has a boolean as token. That throws a plain error, which gets
// the network text.
test.each([
  ["a refusal", { error: "True", message: "Your account is locked." }, "Your account is locked."],
  ["a refusal without words", { error: "True" }, "Invalid Credentials"],
  ["no connection", new TypeError("Failed to fetch"), "Gateway Timeout. Please try again."],
  ["a page in place of an answer", "<html>502</html>", "Gateway Timeout. Please try again."],
  ["null", null, "Gateway Timeout. Please try again."],
  ["a success that opens no session", { error: "False", id: 7 }, "Gateway Timeout. Please try again."],
  ["a success without a token", { ...accepted, token: false }, "Gateway Timeout. Please try again."],
])("%s stores no session, leaves the brand and shows the reason", async (_what, answer, message) => {
  backend(answer);
  // Logs in at a brand other than the active one, so that a brand adopted too early would show.
  expect(await performLogin({ server: "DUNMARK", username: "asha", password: PASSWORD }, {})).toBe(false);
  expect(toasts()).toEqual([message]);
  expect(getBrandConfig().SERVER).toBe("VELMORA");
  expect(deviceStore.get("IsLoggedIn")).toBeNull();
  expect(deviceStore.get("accountsList")).toBeNull();
});

test("unavailable storage is reported as such, not as a backend failure", async () => {
  backend(accepted);
  // With `set` reporting failure no session can start. `logIn` then throws a `Refusal` with its
  // own text, which is shown in place of the gateway message.
  const full = vi.spyOn(deviceStore, "set").mockReturnValue(false);
  expect(await logIn()).toBe(false);
  // Restored here because `afterEach` restores no spies and the next `beforeEach` writes to the
  // store.
  full.mockRestore();
  expect(toasts()).toEqual([expect.stringMatching(/^This device cannot keep your login/)]);
});

test("a corrupt list of saved accounts does not block the login", async () => {
  deviceStore.set("accountsList", '[{"username":');
  backend(accepted);
  expect(await logIn()).toBe(true);
  expect(getSavedAccounts()).toMatchObject([{ username: "Asha", server: "VELMORA", user_type: 4 }]);
});

test("one name in any letter case is one saved account, with the last password", async () => {
  backend(accepted, { ...accepted, username: "ASHA", server: "dunmark" });
  await logIn();
  await logIn("ASHA");
  // `toMatchObject` also compares the array's length, so a second entry would fail. The entry has
  // the server of the second login, in capitals.
  expect(getSavedAccounts()).toMatchObject([{ username: "Asha", server: "DUNMARK" }]);
  expect(await rememberedPassword("asha")).toBe(PASSWORD);
});

test('"Save password" off forgets the password and keeps the account', async () => {
  backend(accepted, accepted);
  await logIn();
  await logIn("asha", false);
  expect(getSavedAccounts()).toHaveLength(1);
  expect(await rememberedPassword("Asha")).toBeUndefined();
});

test("passwords that an earlier version kept in the clear move into the vault at the first read", async () => {
  deviceStore.set(
    "accountsList",
    JSON.stringify([{ username: "Old", server: "VELMORA", password: "clear-1" }]),
  );
  // A browser sends no storage event to the window that made the change, so the test dispatches
  // one.
  window.dispatchEvent(new StorageEvent("storage"));
  // Nothing is awaited before this check: the clear password must be gone from the list as soon as
  // the event was handled.
  expect(deviceStore.get("accountsList")).not.toContain("clear-1");
  expect(await rememberedPassword("old")).toBe("clear-1");
});

test("two taps on a saved account send one login; a refused one leaves the session as it was", async () => {
  backend(accepted);
  await logIn();
  const [account] = getSavedAccounts();
  if (!account) throw new Error("No account was saved");
  // Two answers are queued so that a second login would be served and counted.
  const fetch = backend({ error: "True", message: "Wrong password" }, { error: "True", message: "Twice" });
  // The first call sets the switching flag before its first `await`, so the second finds it set
  // and returns.
  await Promise.all([switchSavedAccount("drawer", account), switchSavedAccount("drawer", account)]);
  const logins = fetch.mock.calls.filter(([address]) => String(address).endsWith("/login"));
  expect(logins).toHaveLength(1);
  expect(getSession()).toMatchObject({ id: "7", token: "t-1", isLoggedIn: true });
});

test("an account switch does not wait for the lookup of the device's address", async () => {
  backend(accepted);
  await logIn();
  const sent: string[] = [];
  // Only logins are answered; the promise for any other address stays pending, so a switch that
  // waited for the lookup would hang the test.
  vi.stubGlobal("fetch", (address: string) => {
    sent.push(address);
    return address.endsWith("/login")
      ? Promise.resolve(Response.json({ error: "True" }))
      : new Promise(() => {});
  });
  prepareSwitch();
  await switchSavedAccount("drawer", getSavedAccounts()[0] as SavedAccount);
  expect(sent).toEqual([expect.not.stringMatching(/login$/), expect.stringMatching(/login$/)]);
});

// The columns after the title are changes to the login answer, whether the password is saved, the
// server of the reset and the password expected afterwards. The account is saved under VELMORA, so
// a reset at DUNMARK must not touch it.
test.each([
  ["replaces the remembered password", {}, true, "VELMORA", "new-one"],
  ["remembers nothing that was not remembered", {}, false, "VELMORA", undefined],
  ["leaves a view-only entry its investor password", { invester: 1 }, true, "VELMORA", PASSWORD],
  ["leaves a namesake at another broker alone", {}, true, "DUNMARK", PASSWORD],
])("a password reset %s", async (_, changes, savesPassword, server, remembered) => {
  backend({ ...accepted, ...changes }, { error: "False" });
  await logIn("asha", savesPassword);
  endSession();
  await resetPassword({ server, username: "ASHA", mobile: "1", domain: "", otp: "1", password: "new-one" });
  expect(await rememberedPassword("asha")).toBe(remembered);
});

test("a saved demo account logs in at the brand that holds it, whichever brand is active", async () => {
  backend({ ...accepted, server: "DEMO" });
  await performLogin({ server: "DEMO", username: "asha", password: PASSWORD }, { brand: "DUNMARK" });
  // Makes another brand active, so the request can reach dunmark only through the `brand` kept
  // with the account.
  adoptBrand("VELMORA");
  const fetch = backend({ error: "True" }, { error: "True" });
  await switchSavedAccount("drawer", getSavedAccounts()[0] as SavedAccount);
  const logins = fetch.mock.calls.map(([address]) => address).filter((address) => address.endsWith("/login"));
  expect(logins).toEqual([expect.stringContaining("//dunmark.")]);
});

// Drawer and top bar stop at their `missing` check and never call `askPassword`. The profile's
// check ignores the password, so it asks, and the undefined reply cancels without a toast.
test.each([
  ["drawer", "Missing account credentials!"],
  ["topBar", "Password Not Found!"],
  ["profile", undefined],
] as const)("%s: without a password nothing is sent for a switch", async (place, message) => {
  backend(accepted);
  await logIn("asha", false);
  shownToasts.setState([], true);
  const fetch = backend();
  const account = getSavedAccounts()[0] as SavedAccount;
  await switchSavedAccount(place, account, { askPassword: async () => undefined });
  expect(toasts()).toEqual(message ? [message] : []);
  expect(fetch).not.toHaveBeenCalled();
});

test("the profile asks for a password that was refused at the next switch", async () => {
  // Needs a name that no earlier test had refused: "Asha" is already in the switch's set of
  // refused names, so her remembered password would be skipped at once.
  backend({ ...accepted, username: "bina" });
  await logIn("bina");
  shownToasts.setState([], true);
  const refused = { error: "True", message: "Wrong password." };
  const fetch = backend(refused, refused);
  const options = { askPassword: async () => "new-one" };
  const account = getSavedAccounts().find(({ username }) => username === "bina") as SavedAccount;
  // The first round sends the remembered password and its refusal is noted; the second therefore
  // asks and sends "new-one".
  for (const _ of ["remembered", "typed"]) await switchSavedAccount("profile", account, options);
  const sent = fetch.mock.calls.map(([, { body }]) => JSON.parse(String(body)).data.password);
  expect(sent).toEqual([PASSWORD, "new-one"]);
  expect(toasts()).toEqual(["Wrong password."]);
});

// Has to stay the last test that switches: a success leaves the switching flag set until a reload,
// and later switches would return at once.
test('a switch keeps the push token, and remembers no typed password while "Save password" is off', async () => {
  backend(accepted);
  await logIn("asha", false);
  deviceStore.set("metaSavePw", "0");
  // The page would reload after the test.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  // A switch sends no push token, so `logIn` ignores the one in this answer and "push-1" from the
  // first login stays.
  backend({ ...accepted, token: "t-2", fcm_token: "another device's" });
  const account = getSavedAccounts()[0] as SavedAccount;
  await switchSavedAccount("profile", account, { askPassword: async () => PASSWORD });
  expect(getSession().token).toBe("t-2");
  expect(deviceStore.get("fcm_token")).toBe("push-1");
  expect(await rememberedPassword("asha")).toBeUndefined();
  expect(deviceStore.get("accountsList")).not.toContain(PASSWORD);
});
