/*
 * Renders the session gate against a stubbed backend and checks which screen the user ends up
 * with, what is stored and which toasts appear. The rendering tests prepare the answers, store a
 * session and then open the gate, in that order, because the gate reads the session and asks the
 * backend as it mounts. Two gates are exercised: the one that the login's tpassword value asks
 * for, and the owner's own gate behind it. The last test covers only the lock-out text.
 */
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { type ReactNode, StrictMode } from "react";
import { afterEach, expect, test, vi } from "vitest";
import type { AnswerOf } from "@/core/api/contract";
import { stubBackend } from "@/core/api/testing";
import { deviceStore, windowStore } from "@/core/platform/storage";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { sleep } from "@/core/sleep";
import { shownToasts } from "@/core/toast";
import { lockOutText } from "./owner-gate";
import { SessionGate } from "./SessionGate";

// The mocked frame renders the bare routes, so the text "Screens" appears only once the gates have
// let the user through.
vi.mock("../frame/MainFrame", () => ({ MainFrame: ({ screens }: { screens: ReactNode }) => screens }));
vi.mock("../navigation/TopNavBar", () => ({ TopNavBar: () => null }));
vi.mock("../status/StatusFooter", () => ({ StatusFooter: () => null }));

// Clearing the window store removes the marks of passed owner gates, which could otherwise open
// the gate for a later test with the same session.
afterEach(() => {
  cleanup();
  windowStore.clear();
  emptyDevice();
  vi.unstubAllGlobals();
});

const REFUSED = { error: "True", message: "Not this one" };

/** Answers by operation; anything else is refused. */
function backend(answers: Fields) {
  // Each call of backend starts its own list, so a test can tell the requests of a second mount
  // from those of the first.
  const asked: string[] = [];
  stubBackend((operation) => {
    asked.push(operation);
    // Looked up when a request arrives, so a test may add answers to the object after the stub is
    // in place.
    return answers[operation] ?? REFUSED;
  });
  return { asked: (operation: string) => asked.includes(operation) };
}

async function open() {
  // The async act lets the answers of the stub settle, so the assertions see the phase after
  // "loading". StrictMode mounts effects twice in development, which the gates must bear.
  await act(async () => {
    render(<SessionGate screens="Screens" />, { wrapper: StrictMode });
  });
}

const ENTRY = "🔐 Enter Auth Transaction Password";
const ENTER = "Enter transaction password";
const SET_UP = "Set a strong transaction password";
const status = (answer: AnswerOf<"tpassword_status">) => ({
  tpassword_status: { error: "False", ...answer },
});

// The columns are the user type, the stored tpassword, the backend's answers and the one expected
// title. An owner with "1" meets the login's gate first, although his status already demands his
// own; with "0" he goes straight to his own gate. The empty answers of the last row make the
// status request fail, which must still end at the entry form.
test.each([
  ["a client, whatever his login asked for", "4", "1", {}, "Screens"],
  ["an admin whose login asked for nothing", "1", "0", {}, "Screens"],
  ["an admin", "1", "1", {}, ENTRY],
  ["an admin who has proved it with an answer kept as text", "1", '"1"', {}, "Screens"],
  ["a sharing broker", "6", "1", {}, ENTRY],
  ["an owner before his own gate", "0", "1", status({ required: true }), ENTRY],
  ["an owner", "0", "0", status({ required: true }), ENTER],
  ["an owner after a reset", "0", "0", status({ required: true, needs_setup: true }), SET_UP],
  ["an owner without a transaction password", "0", "0", status({ required: false }), "Screens"],
  ["an owner whose backend does not answer", "0", "0", {}, ENTER],
])("%s gets the right gate", async (_, userType, tpassword, answers, expected) => {
  backend(answers);
  storeSession({ userType, tpassword });
  await open();
  // All four titles are looked for, so a second screen shown beside the right one fails the test
  // as well.
  const titles = ["Screens", ENTRY, ENTER, SET_UP];
  expect(titles.filter((title) => screen.queryByText(title))).toEqual([expected]);
});

const type = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
const press = (name: string) => act(async () => fireEvent.click(screen.getByRole("button", { name })));

test("the gate opens only with the right password, and stores the response's values", async () => {
  const answers: Fields = {};
  backend(answers);
  storeSession({ userType: "1", tpassword: "1" });
  await open();
  // After the attempt "short" stays in the field, while the refused longer password is wiped. Both
  // leave the gate closed and one toast on show.
  for (const [wrong, left] of [
    ["short", "short"],
    ["a-long-one#2", ""],
  ] as const) {
    type("Transaction Password", wrong);
    await press("Set Password");
    expect(screen.getByLabelText<HTMLInputElement>("Transaction Password").value).toBe(left);
    expect(screen.queryByText("Screens")).toBeNull();
    expect(shownToasts.getState()).toHaveLength(1);
    await act(() => sleep(500));
  }
  // From here the same stub accepts the password. The number 0 in its answer must reach the device
  // store as the text "0".
  answers.check_tpassword = { error: "False", tpassword: 0 };
  type("Transaction Password", "a-long-one#1");
  await press("Set Password");
  expect(screen.getByText("Screens")).toBeTruthy();
  expect(deviceStore.get("tpassword")).toBe("0");
  expect(shownToasts.getState()).toEqual([]);
});

test("who is refused at the gate can log out", async () => {
  const { asked } = backend({});
  storeSession({ userType: "3", tpassword: "1" });
  await open();
  type("Transaction Password", "wrong-1");
  await press("Set Password");
  expect(shownToasts.getState()).toMatchObject([{ message: REFUSED.message }]);
  // The owner's status is of no concern to another role, so it must not be requested.
  expect(asked("tpassword_status")).toBe(false);
  await press("Log out");
  expect(deviceStore.get("token")).toBeNull();
});

// The first row fails at the login's gate, the second at the owner's own; tpassword also decides
// which field label is used below.
test.each([
  ["1", "1", "Set Password"],
  ["0", "0", "Unlock"],
])(
  "role %s: a gate whose session has ended gives way to the login, and says why once",
  async (userType, tpassword, submit) => {
    const answers: Fields = { ...status({ required: true }), profile: { error: "False" } };
    // Every operation not listed is refused with a logout flag, while the profile is still
    // answered normally.
    stubBackend((operation) => answers[operation] ?? { ...REFUSED, logout: 1 });
    storeSession({ userType, tpassword });
    await open();
    const attempt = async () => {
      type(tpassword === "1" ? "Transaction Password" : "Transaction password", "246810");
      await press(submit);
    };
    await attempt();
    // The refusal alone does not end the session as long as the profile request succeeds.
    expect(deviceStore.get("token")).toBe("t");
    await act(() => sleep(500));
    // Empties the toasts of the first attempt, so that the last assertion counts only those of the
    // second.
    shownToasts.setState([], true);
    // Now the profile confirms the end of the session: the token goes, and exactly one toast gives
    // the reason.
    answers.profile = { error: "True", message: "Expired", logout: 1 };
    await attempt();
    expect(deviceStore.get("token")).toBeNull();
    expect(shownToasts.getState()).toMatchObject([{ message: "Expired" }]);
  },
);

test("a window asks the owner once per login", async () => {
  const answers = { ...status({ required: true }), tpassword_verify: { error: "False" } };
  const { asked } = backend(answers);
  storeSession({ userType: "0" });
  await open();
  type("Transaction password", "246810");
  await press("Unlock");
  expect(screen.getByText("Screens")).toBeTruthy();

  // Unmounts the application but leaves the window store alone, so the mark of the passed gate is
  // still there for the next mount.
  cleanup();
  const again = backend(answers);
  await open();
  expect(screen.getByText("Screens")).toBeTruthy();
  expect(asked("tpassword_status") && !again.asked("tpassword_status")).toBe(true);

  // Another token means another login: the old mark is removed and the password is asked for
  // again.
  await act(async () => storeSession({ userType: "0", token: "token-of-another-login" }));
  expect(windowStore.keys()).toEqual([]);
  expect(screen.queryByText("Screens")).toBeNull();
  expect(screen.getByText(ENTER)).toBeTruthy();
});

test("if the password was reset meanwhile, a wrong attempt leads to setting a strong new one", async () => {
  const { asked } = backend({
    ...status({ required: true }),
    tpassword_verify: { ...REFUSED, needs_setup: true },
    tpassword_set: { error: "False" },
  });
  storeSession({ userType: "0" });
  await open();
  type("Transaction password", "246810");
  await press("Unlock");
  // The entry form clears its text before the request and hands over without setting a new one, so
  // the set-up form starts without an alert.
  expect(screen.queryByRole("alert")).toBeNull();

  // Returns the alert's text, or undefined when none is shown.
  const attempt = async (login: string, password: string, repeated: string) => {
    type("Your login password", login);
    type("New transaction password", password);
    type("New transaction password again", repeated);
    await press("Save and open app");
    return screen.queryByRole("alert")?.textContent;
  };
  // Each attempt gets one check further: no login password, no number, no symbol, then two
  // different entries. In "abcdef 1" the space counts as the symbol and makes up the eighth
  // character.
  expect(await attempt("", "", "")).toBe("Enter your login password.");
  expect(await attempt("trade123", "abcdefgh", "")).toBe("New transaction password: a number is missing.");
  expect(await attempt("trade123", "abcdefg1", "")).toMatch("a symbol, for example @ # $ ! is missing");
  expect(await attempt("trade123", "abcdef 1", "abcdef 2")).toMatch("are not the same");
  // The four attempts above were stopped by the local validation, before any request.
  expect(asked("tpassword_set")).toBe(false);
  await attempt("trade123", "abcdef 1", "abcdef 1");
  expect(screen.getByText("Screens")).toBeTruthy();
});

test("a lock-out message names the time of day at which it ends", () => {
  // The date is built in local time and formatted in local time, so 15:04:09 reads 3:04:09 in
  // every time zone. The dot before "pm" accepts whichever kind of space the formatter puts there.
  expect(lockOutText(new Date(2026, 0, 5, 15, 4, 9).toISOString())).toMatch(
    /^Too many wrong tries\. Try again after 3:04:09.pm\.$/,
  );
  // Undefined cannot be parsed as a date, which counts as not locked out.
  expect(lockOutText(undefined)).toBe("");
});
