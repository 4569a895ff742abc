import { act, cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { MemoryRouter } from "react-router";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { DEFAULT_BRAND_CONFIG } from "@/core/brand/brands";
import { OverlayHost } from "@/core/overlay/OverlayHost";
import { shownToasts } from "@/core/toast";
import { unknownPlace } from "../sign-in/visitor";
import AccountOpeningForm from "./AccountOpeningForm";

afterEach(() => {
  cleanup();
  shownToasts.setState([], true);
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const passSecond = () => act(() => vi.advanceTimersByTimeAsync(1000));

const type = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });

/** A double click, a second after what went before. */
const press = async (name: string) => {
  await passSecond();
  const button = screen.getByRole("button", { name });
  fireEvent.click(button);
  fireEvent.click(button);
};

/** Fills in the form for a real account. The backend gives these answers in turn; an error is a lost connection. */
function fillIn(...answers: object[]) {
  const sent: [operation: string, data: Record<string, unknown>][] = [];
  stubBackend((operation, data) => {
    sent.push([operation, data]);
    const answer = answers.shift();
    if (answer instanceof Error) throw answer;
    return answer;
  });
  const onCreated = vi.fn();
  const brand = { key: "VELMORA", record: DEFAULT_BRAND_CONFIG };
  const props = { brand, onCreated, place: () => unknownPlace, onBack: () => {} };
  const form = render(<AccountOpeningForm kind="real" isWide={false} {...props} />, {
    wrapper: MemoryRouter,
  });
  type("First Name", "Asha");
  type("Last Name", "Rao");
  type("Date of Birth", "1990-01-01");
  type("Mobile", "+91 98765 01234");
  type("Email", "asha@mail.example");
  fireEvent.click(screen.getByLabelText("Accept the terms"));
  return { sent, onCreated, leave: form.unmount };
}

test("a real account keeps its name and passwords through a double click, a refused code and a new one", async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { sent, onCreated } = fillIn(
    { error: "True", message: "This username is Already Registered." },
    { error: "False" },
    { error: "True", message: "Invalid OTP." },
    { error: "False" },
    { error: "False", username: "asha1" },
  );
  await press("Verify");
  expect(await screen.findByLabelText("OTP")).toBe(document.activeElement);
  screen.getByLabelText("Mobile").focus();
  type("Mobile", "+91 98765 0123");
  type("Mobile", "+91 98765 01234");
  expect(document.activeElement).toBe(screen.getByLabelText("Mobile"));
  type("OTP", "12 34 56 78");
  await press("Register");
  await waitFor(() => expect(shownToasts.getState()[0]?.message).toBe("Invalid OTP."));
  type("OTP", "1234569");
  expect(screen.getByLabelText<HTMLInputElement>("OTP").value).toBe("9");
  for (let second = 0; second < 31; second++) await passSecond();
  await press("Resend");
  await waitFor(() => expect(screen.getByLabelText<HTMLInputElement>("OTP").value).toBe(""));
  type("OTP", "123456");
  await press("Register");
  await waitFor(() => expect(onCreated).toHaveBeenCalledOnce());

  expect(sent.map(([operation]) => operation)).toEqual([
    "signup_send_otp",
    "signup_send_otp",
    "signup_register",
    "signup_send_otp",
    "signup_register",
  ]);
  const [first, second] = [sent[2]?.[1], sent[4]?.[1]];
  expect(first).toMatchObject({
    mobile: "9876501234",
    otp: "123456",
    real: 1,
    username: sent[1]?.[1].username,
  });
  expect(second).toEqual(first);
  expect(onCreated).toHaveBeenCalledWith({
    kind: "real",
    username: "ASHA1",
    password: first?.password,
    investor_password: first?.investor_password,
    server: "VELMORA",
  });
});

test("when no answer tells whether the account was opened, its name and passwords are shown and handed over", async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  vi.spyOn(console, "warn").mockReturnValue();
  const { sent, onCreated, leave } = fillIn({ error: "False" }, new TypeError("Failed to fetch"));
  await press("Verify");
  await screen.findByLabelText("OTP");
  type("OTP", "123456");
  await press("Register");
  // The visitor reads the terms meanwhile.
  leave();
  render(<OverlayHost />);
  const sheet = await screen.findByRole("dialog", { name: "The account may have been opened" });
  const { username, password, investor_password } = sent[1]?.[1] ?? {};
  expect(sheet.textContent).toContain(
    `Login${username}Password${password}Investor password${investor_password}`,
  );
  expect(onCreated).toHaveBeenCalledWith(expect.objectContaining({ username, password }));
  expect(shownToasts.getState().filter(({ type }) => type !== "success")).toEqual([]);
});
