/*
 * Exercises the lock screen against a fake phone platform and a stubbed backend: when it locks,
 * how a fingerprint or password opens it, and what must not. Each test starts with the lock
 * switched on and a stored session, then moves fake time forward to reach the automatic prompt.
 * Returning from the background is simulated by calling the listener that the component
 * registered.
 */
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { BiometricService } from "@/core/device/biometrics";
import { BackButtonManager } from "@/core/overlay/back-button";
import { setPlatform } from "@/core/platform/platform";
import { deviceStore } from "@/core/platform/storage";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { emit } from "@/core/signals";
import BiometricLockScreen from "./BiometricLockScreen";

const verifyIdentity = vi.fn<() => Promise<void>>();
const answer = vi.fn<() => unknown>();
/**
 * Does nothing until the component has subscribed to the app's state; the fake platform then
 * replaces it.
 */
let comeBack = () => {};

beforeEach(() => {
  vi.useFakeTimers();
  stubBackend(answer);
  vi.spyOn(console, "warn").mockReturnValue();
  verifyIdentity.mockResolvedValue();
  // This time is shared by all tests in the file, so a success in one would otherwise count as
  // recent in the next.
  BiometricService.lastAuthSuccessTime = 0;
  setPlatform({
    kind: "phone",
    system: "android",
    biometrics: { verifyIdentity, isAvailable: async () => ({ isAvailable: true, biometryType: 3 }) },
    app: {
      addListener: async (event, listener) => {
        if (event === "appStateChange") comeBack = () => act(() => listener({ isActive: true } as never));
        return { remove: async () => undefined };
      },
      exitApp: async () => undefined,
    },
  });
  BiometricService.setEnabled(true);
  storeSession();
});
afterEach(() => {
  // Unmounts while the fake platform and timers are still in place, so that the component's own
  // cleanup meets the same surroundings as its start.
  cleanup();
  setPlatform();
  emptyDevice();
  answer.mockReset();
  verifyIdentity.mockReset();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

const pass = (time: number) => act(() => vi.advanceTimersByTimeAsync(time));
const isLocked = () => document.querySelector("[data-lock-screen]") !== null;
/**
 * Takes the last button of that name, as more than one may be on the page.
 */
const press = (name: string) =>
  act(async () => fireEvent.click(screen.getAllByRole("button", { name }).at(-1) as HTMLElement));
/**
 * Advancing by zero lets the promises of the first render settle without reaching the prompt.
 */
const start = async () => {
  render(<BiometricLockScreen />);
  await pass(0);
};

test("locks and prompts at start, and again only after ten seconds in the background", async () => {
  await start();
  expect(isLocked()).toBe(true);
  // The prompt comes 650 ms after the start: nothing at 649, one call a millisecond later.
  await pass(649);
  expect(verifyIdentity).not.toHaveBeenCalled();
  await pass(1);
  expect(verifyIdentity).toHaveBeenCalledOnce();
  expect(isLocked()).toBe(false);
  // Counted from the unlocking: 9,999 ms is still short, and one more makes the ten seconds.
  await pass(9999);
  comeBack();
  expect(isLocked()).toBe(false);
  await pass(1);
  comeBack();
  expect(isLocked()).toBe(true);
});

test("locks after ten seconds also when the device's clock was set back", async () => {
  await start();
  await pass(650);
  expect(isLocked()).toBe(false);
  await pass(60_000);
  // By the wall clock the absence is now 60,000 - 3,600,000 = -3,540,000 ms, so a plain "more than
  // ten seconds" on it would leave the app open.
  vi.setSystemTime(Date.now() - 3_600_000);
  comeBack();
  expect(isLocked()).toBe(true);
});

test("follows its setting, and does not appear after a login", async () => {
  BiometricService.setEnabled(false);
  await start();
  comeBack();
  expect(isLocked()).toBe(false);
  BiometricService.setEnabled(true);
  // The setting is on by now, yet the signal of a login must not bring up the lock; the setting's
  // own signal does.
  act(() => emit("auth_state_changed"));
  expect(isLocked()).toBe(false);
  act(() => emit("biometric_status_changed"));
  expect(isLocked()).toBe(true);
  BiometricService.setEnabled(false);
  act(() => emit("biometric_status_changed"));
  expect(isLocked()).toBe(false);
});

test("shows a failure only when the user started the check", async () => {
  verifyIdentity.mockRejectedValue({ code: 10, message: "Wet finger" });
  await start();
  // The automatic prompt has failed by now and must stay silent; only the button's attempt below
  // may show the message.
  await pass(650);
  expect(screen.queryByRole("alert")).toBeNull();
  await pass(500);
  await press("Use Fingerprint");
  expect(screen.getByRole("alert").textContent).toBe("Wet finger");
  expect(isLocked()).toBe(true);
});

// Each row gives the typed password, the reply, the expected message and what stays in the field.
// A refused password is cleared, but one that could not be checked is kept for another try. The
// reply for the empty one would unlock, so that row passes only if nothing is sent.
test.each([
  ["a wrong one", "secret", () => ({ error: "True", message: "No." }), "No.", ""],
  ["one refused without words", "secret", () => ({ error: true }), "Wrong password. Try again.", ""],
  [
    "one that nobody could check",
    "secret",
    () => Promise.reject(new Error("offline")),
    "Couldn't reach the server. Check your connection and try again.",
    "secret",
  ],
  ["none", "", () => ({ error: "False" }), "Enter your password", ""],
])("of the passwords, %s keeps it locked", async (_, typed, reply, message, left) => {
  answer.mockImplementation(reply);
  await start();
  await press("Use account password");
  const field = screen.getByLabelText<HTMLInputElement>("Password");
  fireEvent.change(field, { target: { value: typed } });
  await press("Unlock");
  expect(isLocked()).toBe(true);
  expect(screen.getByRole("alert").textContent).toBe(message);
  expect(field.value).toBe(left);
  // An empty password is turned down without asking the backend.
  expect(answer).toHaveBeenCalledTimes(typed ? 1 : 0);
});

test("the right password unlocks it; going back does not bypass it", async () => {
  // With the fingerprint failing throughout, only the password can open the lock.
  verifyIdentity.mockRejectedValue({ code: 16 });
  answer.mockReturnValue({ error: false });
  await start();
  await press("Use account password");
  // The first step back leaves the password form; the second must change nothing. The heading
  // lookup throws if the lock screen has gone.
  for (const _ of ["out of the password", "and no further"]) {
    await pass(400);
    act(() => void BackButtonManager.executeBackAction());
    screen.getByRole("heading", { name: "Unlock Velmora" });
  }
  await press("Use account password");
  fireEvent.change(screen.getByLabelText("Password"), { target: { value: "secret" } });
  await press("Unlock");
  expect(isLocked()).toBe(false);
  // Unlocking by password counts as recent too, so an immediate return does not lock again.
  comeBack();
  expect(isLocked()).toBe(false);
});

test("a user who cannot unlock can log out", async () => {
  await start();
  await press("Use account password");
  await press("Log out instead");
  // Logging out removes the lock along with the token, and switches the setting off so that it
  // does not carry over to the next login.
  expect(isLocked()).toBe(false);
  expect(deviceStore.get("token")).toBeNull();
  expect(BiometricService.isEnabled()).toBe(false);
});
