/*
 * Drives the form through its labels and button while the `answer` mock stands in for the backend,
 * so each case chooses the reply and then reads the toast store and the fields. The first table
 * checks strengthOf on its own. The others go from input that is refused before sending, through
 * refusals and missing answers, to a successful change.
 */
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { deviceStore } from "@/core/platform/storage";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { shownToasts } from "@/core/toast";
import ChangePassword from "./ChangePassword";
import { strengthOf } from "./new-password";

// The number is how many rules match, not which. "Abcdefg-" gets 2 because the hyphen is not among
// the accepted symbols, and "Éabcdef1" gets 2 because only A to Z count as uppercase.
test.each([
  ["Abcdefg1", 3],
  ["abcdefg1", 2],
  ["Abcdefgh", 2],
  ["Abcdefg-", 2],
  ['Abcdefg"', 3],
  ["Éabcdef1", 2],
  ["A1b2c", 2],
  ["abc", 0],
])("%s meets %d of the rules", (password, met) => {
  expect(strengthOf(password)).toBe(met);
});

const field = (label: string) => screen.getByLabelText<HTMLInputElement>(label);
const toasts = () => shownToasts.getState().map(({ type, message }) => [type, message]);

/**
 * Both clicks happen before the first request can finish, so every case that submits also covers a
 * double press.
 */
async function submit(current: string, fresh: string, again: string) {
  const typed = { "Current password": current, "New password": fresh, "Confirm new password": again };
  for (const [label, value] of Object.entries(typed)) fireEvent.change(field(label), { target: { value } });
  const button = screen.getByRole("button", { name: "Update password" });
  await act(async () => {
    fireEvent.click(button);
    fireEvent.click(button);
  });
}

const answer = vi.fn<(operation: string, data: object) => unknown>();
// The backend stub and the session have to be in place before the form renders, since it reads the
// session while rendering.
beforeEach(() => {
  stubBackend(answer);
  vi.spyOn(console, "warn").mockReturnValue();
  storeSession();
  render(<ChangePassword />);
});
// Resetting `answer` drops its reply and its recorded calls; otherwise a later "not called" check
// would see those of an earlier test.
afterEach(() => {
  cleanup();
  answer.mockReset();
  shownToasts.setState([], true);
  emptyDevice();
  vi.unstubAllGlobals();
});

// In the second row the two new passwords differ as well, which pins the order: strength is
// reported before a mismatch.
test.each([
  ["", "Abcdefg1", "Abcdefg1", "All fields must be filled."],
  ["old", "abcdefg1", "other", "New password does not meet system security criteria."],
  ["old", "Abcdefg1", "Abcdefg2", "New passwords do not match."],
])("with %j, %j and %j nothing is sent", async (current, fresh, again, problem) => {
  await submit(current, fresh, again);
  expect(toasts()).toEqual([["error", problem]]);
  expect(answer).not.toHaveBeenCalled();
});

// The error flag counts as a refusal both as the text "True" and as a boolean. Without a message,
// the form's own `refused` text is shown.
test.each([
  ["a refusal", () => ({ error: "True", message: "Wrong password." }), ["error", "Wrong password."]],
  [
    "a refusal without words",
    () => ({ error: true }),
    ["error", "Verification failed. Check your current password."],
  ],
])("%s is shown and keeps what was typed", async (_, reply, toast) => {
  answer.mockImplementation(reply);
  await submit("old", "Abcdefg1", "Abcdefg1");
  expect(toasts()).toEqual([toast]);
  expect(field("New password").value).toBe("Abcdefg1");
  expect(deviceStore.get("IsLoggedIn")).toBe("1");
});

// Neither outcome tells whether the password was changed, so the user is asked to sign in with it.
test.each([
  ["an answer that says nothing", () => ({})],
  ["a lost connection", () => Promise.reject(new Error("offline"))],
])("after %s the new password is to be tried, not sent again", async (_, reply) => {
  answer.mockImplementation(reply);
  await submit("old", "Abcdefg1", "Abcdefg1");
  expect(toasts()).toEqual([["warning", expect.stringMatching(/^No answer came. Try to sign in/)]]);
  expect(field("New password").value).toBe("");
});

test("a change is sent once, toasted, and clears the form", async () => {
  answer.mockReturnValue({ error: false });
  await submit("old", "Abcdefg1", "Abcdefg1");
  expect(answer).toHaveBeenCalledExactlyOnceWith(
    "change_password",
    expect.objectContaining({ id: "7", user_id: "7", password: "Abcdefg1", old_password: "old" }),
  );
  expect(toasts()).toEqual([["success", "Password updated successfully."]]);
  // The joined text is empty only if both fields are.
  expect(field("Current password").value + field("Confirm new password").value).toBe("");
});
