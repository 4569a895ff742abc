/*
 * Runs the sign-up and password reset screens as a user would, through labels and buttons, against
 * a scripted server. Each test passes `open` its answers in the order the requests will come; the
 * stubbed `fetch` takes one for each POST and notes the endpoint in `posted`. Timers are faked, so
 * the resend countdown and the delayed move to the login advance only through `pass`. The last
 * tests call the field checks directly, without a screen.
 */
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { MemoryRouter, Route, Routes } from "react-router";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { ApiAnswer } from "@/core/api/contract";
import { adoptBrand } from "@/core/brand/brand";
import { setSoundEnabled } from "@/core/sound/sound";
import { shownToasts } from "@/core/toast";
import CPassword from "../reset/CPassword";
import { accountMessages } from "../reset/useReset";
import SignUp from "../signup/SignUp";
import { newPasswordMessages, personMessages } from "../signup/useSignUp";

/**
 * A plain answer comes at once, a promise when the test resolves it, and an `Error` stands for a
 * request that failed on the network.
 */
type Answer = ApiAnswer | Promise<ApiAnswer> | Error;

/**
 * Success is the text "False". The boolean `false` does not count as success, as a test below
 * shows.
 */
const ok = { error: "False" };
/**
 * Filled by `open` and emptied from the front, so a test's list must follow the order of its
 * requests.
 */
let answers: Answer[] = [];
let posted: string[] = [];

beforeEach(() => {
  vi.useFakeTimers();
  setSoundEnabled(false);
  posted = [];
  // The toasts live in a module, so those of the test before would otherwise still be there.
  shownToasts.setState([], true);
  vi.stubGlobal("fetch", async (address: string, { method, signal }: RequestInit) => {
    // Requests other than POST get a fixed answer and are not noted, so they cannot use up a
    // test's answers.
    if (method !== "POST") return Response.json({ success: false });
    posted.push(address.split("/").at(-1) ?? "");
    // A request beyond the script fails like a lost connection, which shows up in the toasts or in
    // `posted`.
    const answer = answers.shift() ?? new Error("unexpected request");
    if (answer instanceof Error) throw answer;
    // Real `fetch` rejects when its signal is aborted. Without this race, a request that was given
    // up would hang on a held answer.
    const left = new Promise<never>((_, reject) =>
      signal?.addEventListener("abort", () => reject(signal.reason)),
    );
    return Response.json(await Promise.race([answer, left]));
  });
});

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

function open(path: "/CPassword" | "/SignUp", coming: Answer[]) {
  answers = coming;
  render(
    <MemoryRouter initialEntries={[path]}>
      <Routes>
        <Route path="/CPassword" element={<CPassword />} />
        <Route path="/SignUp" element={<SignUp />} />
        <Route path="/login" element={<p>the login</p>} />
        <Route path="*" element={<p>elsewhere</p>} />
      </Routes>
    </MemoryRouter>,
  );
}

/**
 * The async form also lets pending promises settle, so `pass()` with no time is enough to see an
 * answer arrive.
 */
const pass = (milliseconds = 0) => act(() => vi.advanceTimersByTimeAsync(milliseconds));
const button = (name: string | RegExp) => screen.getByRole<HTMLButtonElement>("button", { name });
const type = (label: RegExp, value: string) =>
  fireEvent.input(screen.getByLabelText(label), { target: { value } });
const toasts = () => shownToasts.getState().map(({ type: kind, message }) => `${kind}: ${message}`);

/** Presses twice, as an impatient user would, half a second after the last press. */
async function press(name: string | RegExp) {
  // Moves the clock by 500 ms before the click, which the countdown sums below have to include.
  await pass(500);
  // Looked up once, because the label may change after the first click and the second must hit the
  // same button.
  const pressed = button(name);
  fireEvent.click(pressed);
  fireEvent.click(pressed);
  await pass();
}

async function typeCode(code: string) {
  // Each digit goes into its own box, labelled by position from 1. A shorter code leaves the later
  // boxes as they were.
  for (const [index, digit] of [...code].entries()) type(new RegExp(`^Character ${index + 1} `), digit);
  await pass();
}

const typedCode = () =>
  screen.getAllByLabelText<HTMLInputElement>(/^Character/).reduce((code, { value }) => code + value, "");

async function askForReset() {
  type(/^Username/, "client");
  // Typed with prefix and blanks to send it through the digit filter.
  type(/^Mobile Number/, "+91 98765 43210");
  await press("Get OTP");
}

test("a new password is set with the code that was sent, and every button posts once", async () => {
  const refused = { error: "True", message: "Invalid OTP." };
  // In order: code sent, code refused, code sent again, code accepted, password updated.
  open("/CPassword", [ok, refused, ok, ok, ok]);
  await askForReset();
  // Only the last four digits of the number are shown.
  screen.getByText(/XXXXXX3210$/);

  await typeCode("12345");
  await press("Verify OTP");
  // Five digits are turned down on the page itself: `posted` below has no request for them.
  expect(screen.getByRole("alert").textContent).toBe("Please enter 6-digit OTP code");
  await typeCode("123456");
  await press("Verify OTP");
  expect(screen.getByRole("alert").textContent).toBe("Invalid OTP.");
  expect(screen.getByLabelText(/^Character 1 /)).toBe(document.activeElement);

  expect(button(/^Resend/).disabled).toBe(true);
  // The two presses of "Verify OTP" have taken 1 s since the code was sent, so 58 s more make 59
  // of the 60.
  await pass(58_000);
  expect(button("Resend in 1s").disabled).toBe(true);
  await pass(1000);
  await press("Resend OTP");
  expect(button("Resend in 60s").disabled).toBe(true);

  await typeCode("723456");
  await press("Verify OTP");
  type(/^New Password/, "secret1");
  type(/^Confirm Password/, "secret1");
  await press("Reset Password");
  expect(button("Reset Password").disabled).toBe(true);
  // Every button was clicked twice, yet each accepted press appears once.
  expect(posted.join()).toBe(
    "cpassword_send_otp,cpassword_verify_otp,cpassword_send_otp,cpassword_verify_otp,cpassword_update",
  );
  await pass(1200);
  screen.getByText("the login");
});

// Only an explicit success counts: a boolean or a missing `error` is a failure with the standard
// text, and the server's own message is used when there is one.
test.each([
  [{ error: false }, "error: Failed to send OTP"],
  [{}, "error: Failed to send OTP"],
  [{ error: "True", message: "No such account." }, "error: No such account."],
  [new Error("offline"), "error: Network error. Please try again."],
])("no code was sent when the answer is %o", async (answer, message) => {
  open("/CPassword", [answer]);
  await askForReset();
  expect(toasts()).toEqual([message]);
  // The button must work again, so that the user can retry.
  expect(button("Get OTP").disabled).toBe(false);
});

test("a code that has expired by the last step can be asked for again", async () => {
  open("/CPassword", [ok, ok, { error: "True", message: "The OTP has expired." }, ok]);
  await askForReset();
  await typeCode("123456");
  await press("Verify OTP");
  type(/^New Password/, "secret1");
  type(/^Confirm Password/, "secret1");
  await press("Reset Password");
  // Leads from the password step to the code step, where the resend button is.
  await press("Back");
  await pass(60_000);
  await press("Resend OTP");
  expect(posted.at(-1)).toBe("cpassword_send_otp");
  expect(toasts()[0]).toBe("success: OTP resent successfully");
});

test("a typed code goes only when a new one was sent, and not what was typed meanwhile", async () => {
  let answer = (_: ApiAnswer) => {};
  // The promise is made while the list for `open` is built, so `answer` already resolves it when
  // the request comes.
  const late = () => new Promise<ApiAnswer>((resolve) => (answer = resolve));
  // In order: code sent, code accepted, resend refused, resend accepted, resend held back, code
  // sent again.
  open("/CPassword", [ok, ok, { error: "True" }, ok, late(), ok]);
  await askForReset();
  await typeCode("123456");
  await press("Verify OTP");
  await press("Back");
  expect(typedCode()).toBe("123456");

  await pass(60_000);
  await press("Resend OTP");
  expect(toasts()[0]).toBe("error: Failed to resend OTP");
  // A refused resend leaves the typed code, since the code sent earlier may still be good.
  expect(typedCode()).toBe("123456");
  await press("Resend OTP");
  expect(typedCode()).toBe("");

  await typeCode("123456");
  await pass(60_000);
  await press("Resend OTP");
  // Changes the first box while the resend is still waiting. The code then differs from the one
  // present at the press, so the late answer must not clear it.
  await typeCode("7");
  answer(ok);
  await pass();
  expect(typedCode()).toBe("723456");

  // Asking anew from the first step does clear the code, though it was edited before.
  await press("Edit Details");
  await press("Get OTP");
  expect(typedCode()).toBe("");
});

// The numbers are positions in `answer`: 0 is the resend, pressed first, and 1 the check of the
// code. `[0, 1]` therefore answers the resend before the check.
test.each([
  ["before", [0, 1]],
  ["after", [1, 0]],
] as const)("an accepted code stays, though a resend is answered just %s it", async (_, order) => {
  const answer: ((given: ApiAnswer) => void)[] = [];
  const late = () => new Promise<ApiAnswer>((resolve) => answer.push(resolve));
  open("/CPassword", [ok, late(), late()]);
  await askForReset();
  await typeCode("123456");
  await pass(60_000);
  await press("Resend OTP");
  await press("Verify OTP");
  for (const at of order) {
    answer[at]?.(ok);
    await pass();
  }
  await press("Back");
  // The accepted code is needed again at the last step, so a resend that overlaps its check must
  // not clear it.
  expect(typedCode()).toBe("123456");
});

test("the response to a code is ignored after its step was left", async () => {
  let accept = (_: typeof ok) => {};
  const late = new Promise<typeof ok>((resolve) => {
    accept = resolve;
  });
  open("/CPassword", [ok, late]);
  await askForReset();
  await typeCode("123456");
  await press("Verify OTP");
  // Leaves the code step while its check is still unanswered.
  await press("Edit Details");
  accept(ok);
  await pass();
  // Had the late answer counted, the form would have moved on to the password and this button
  // would be gone. The single toast is the one for the code sent at the start.
  expect(button("Get OTP").disabled).toBe(false);
  expect(toasts()).toHaveLength(1);
});

test("a refused registration can be retried, and a late success does not navigate", async () => {
  open("/SignUp", [ok, { error: "True" }, ok]);
  type(/^Full Name/, "Asha Rao");
  type(/^Username/, "asha");
  type(/^Mobile Number/, "9876543210");
  await press("Continue");
  type(/^Password/, "secret1");
  type(/^Confirm Password/, "secret1");
  await press("Continue");
  await typeCode("123456");
  await press("Create Account");
  // The refusal came without a message, so the field shows the hook's own text and the toast a
  // shorter one.
  expect(screen.getByRole("alert").textContent).toBe("Invalid OTP code or registration failed");
  expect(toasts()[0]).toBe("error: Registration failed");
  await press("Create Account");
  expect(posted).toEqual(["signup_send_otp", "signup_register", "signup_register"]);
  // Leaves the page after the successful retry but before the delayed move to the login.
  fireEvent.click(screen.getAllByRole("link", { name: /Terms/ })[0] as HTMLElement);
  // Longer than the 1.2 s after which the login opens in other tests, so a leftover timer would
  // have fired by now.
  await pass(2000);
  screen.getByText("elsewhere");
});

test("a user name that is taken is corrected in its field", async () => {
  open("/SignUp", [{ error: "True", message: "This username is already registered." }]);
  type(/^Full Name/, "Asha Rao");
  type(/^Username/, "asha");
  type(/^Mobile Number/, "9876543210");
  await press("Continue");
  // The refusal arrives when the code is requested, and its message is shown at a field of the
  // first step.
  expect(screen.getByRole("alert").textContent).toBe("This username is already registered.");
  const field = screen.getByLabelText<HTMLInputElement>(/^Username/);
  expect(document.activeElement).toBe(field);
  // All four letters of "asha" are selected, ready to be typed over.
  expect([field.selectionStart, field.selectionEnd]).toEqual([0, 4]);
});

test("after a lost answer nothing is sent again: the login shows whether it went through", async () => {
  // The connection fails on the password update, when the page cannot know whether the server
  // carried it out.
  open("/CPassword", [ok, ok, new Error("offline")]);
  await askForReset();
  await typeCode("123456");
  await press("Verify OTP");
  type(/^New Password/, "secret1");
  type(/^Confirm Password/, "secret1");
  await press("Reset Password");
  expect(toasts()[0]).toBe("warning: No answer came. It may have gone through: try to sign in.");
  await press("Reset Password");
  // Code sent, code accepted and one update: the second press of "Reset Password" posts nothing.
  expect(posted).toHaveLength(3);
  await pass(1200);
  screen.getByText("the login");
});

test("a brand change switches the skin and keeps the input", async () => {
  open("/SignUp", []);
  type(/^Username/, "asha");
  act(() => adoptBrand("TORVANE"));
  screen.getByText("CREATE DEMO ACCOUNT");
  expect(screen.getByLabelText<HTMLInputElement>(/Username/).value).toBe("asha");
  // The adopted brand outlasts the test, and `beforeEach` does not reset it, so the default skin
  // is put back here.
  act(() => adoptBrand("VELMORA"));
});

/**
 * Together with `secrets` this is a form without errors; each row below changes one field of it.
 */
const person = { fullName: "Asha", username: "asha", email: "", phone: "9876543210" };
const secrets = { password: "secret1", confirmPassword: "secret1" };

// A wrong password gives two messages where the repeated one, still "secret1", no longer matches
// it. An empty repetition gets only the request to confirm.
test.each([
  [{}, ""],
  [{ username: "  ab" }, ""],
  [{ username: "   " }, "Username is required"],
  [{ username: "ab" }, "Min 3 characters required"],
  [{ fullName: " " }, "Full name is required"],
  [{ email: "asha@example" }, "Invalid email format"],
  [{ email: "my asha@example.com" }, ""],
  [{ phone: "" }, "Mobile number is required"],
  [{ phone: "987654321" }, "Min 10 digits required"],
  [{ password: "" }, "Password is required,Passwords do not match"],
  [{ password: "short" }, "Min 6 characters required,Passwords do not match"],
  [{ confirmPassword: "" }, "Confirm your password"],
])("sign-up fields with %o: %s", (changes, message) => {
  const fields = { ...person, ...secrets, ...changes };
  const found = { ...personMessages(fields), ...newPasswordMessages(fields) };
  // Fields that are right give empty strings, which are dropped; the rest are joined in field
  // order.
  expect(Object.values(found).filter(Boolean).join()).toBe(message);
});

test("a reset asks for both the user name and the number", () => {
  // A user name of blanks counts as missing.
  const fields = { username: " ", phone: "", newPassword: "", confirmPassword: "" };
  expect(accountMessages(fields)).toEqual({
    username: "Username is required",
    phone: "Mobile number is required",
  });
});
