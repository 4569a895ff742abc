import { act, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { MemoryRouter } from "react-router";
import { expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { DEFAULT_BRAND_CONFIG } from "@/core/brand/brands";
import { shownToasts } from "@/core/toast";
import { unknownPlace } from "../sign-in/visitor";
import { AccountOpeningForm } from "./AccountOpeningForm";

test("a real account keeps its name and passwords through a double click, a refused code and a new one", async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const sent: [operation: string, data: Record<string, unknown>][] = [];
  const answers = [
    { error: "True", message: "This username is Already Registered." },
    { error: "False" },
    { error: "True", message: "Invalid OTP." },
    { error: "False" },
    { error: "False", username: "asha1" },
  ];
  stubBackend((operation, data) => {
    sent.push([operation, data]);
    return answers.shift();
  });
  const onCreated = vi.fn();
  const brand = { key: "VELMORA", record: DEFAULT_BRAND_CONFIG };
  const props = { brand, onCreated, place: () => unknownPlace, onBack: () => {} };
  render(<AccountOpeningForm kind="real" isWide={false} {...props} />, { wrapper: MemoryRouter });
  const type = (label: string, value: string) =>
    fireEvent.change(screen.getByLabelText(label), { target: { value } });
  const press = (name: string) => {
    const button = screen.getByRole("button", { name });
    fireEvent.click(button);
    fireEvent.click(button);
  };

  type("First Name", "Asha");
  type("Last Name", "Rao");
  type("Date of Birth", "1990-01-01");
  type("Mobile", "+91 98765 01234");
  type("Email", "asha@mail.example");
  fireEvent.click(screen.getByLabelText("Accept the terms"));
  press("Verify");
  expect(await screen.findByLabelText("OTP")).toBe(document.activeElement);
  screen.getByLabelText("Mobile").focus();
  type("Mobile", "+91 98765 0123");
  type("Mobile", "+91 98765 01234");
  expect(document.activeElement).toBe(screen.getByLabelText("Mobile"));
  type("OTP", "12 34 56 78");
  press("Register");
  await waitFor(() => expect(shownToasts.getState()[0]?.message).toBe("Invalid OTP."));
  for (let second = 0; second < 31; second++) await act(() => vi.advanceTimersByTimeAsync(1000));
  press("Resend");
  await waitFor(() => expect(screen.getByLabelText<HTMLInputElement>("OTP").value).toBe(""));
  type("OTP", "123456");
  press("Register");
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
  vi.useRealTimers();
  vi.unstubAllGlobals();
});
