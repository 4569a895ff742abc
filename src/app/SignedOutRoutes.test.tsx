/*
 * Fills in the sign-up form, opens the terms from it and goes back, to check that the input
 * survives and no second request is sent.
 */
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { MemoryRouter } from "react-router";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { SignedOutRoutes } from "./SignedOutRoutes";

afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

test("who reads the terms while opening an account comes back to what was typed", async () => {
  const sent: string[] = [];
  stubBackend((operation) => {
    sent.push(operation);
    return { error: "False" };
  });
  const type = (label: string, value: string) =>
    fireEvent.change(screen.getByLabelText(label), { target: { value } });
  render(<SignedOutRoutes />, { wrapper: MemoryRouter });
  fireEvent.click(await screen.findByText("Open Real account"));
  await screen.findByLabelText("First Name");
  type("First Name", "Asha");
  type("Mobile", "9876501234");
  fireEvent.click(screen.getByRole("button", { name: "Verify" }));
  await screen.findByLabelText("OTP");
  type("OTP", "123456");

  fireEvent.click(screen.getByRole("link", { name: "terms and conditions" }));
  const back = await screen.findByRole("button", { name: "Go Back" });
  // The form is still mounted behind the terms, only hidden. A query by role leaves out hidden
  // elements, whereas one by label would still find the field.
  expect(screen.queryByRole("textbox", { name: "First Name" })).toBeNull();
  act(() => back.click());
  expect(screen.queryByRole("button", { name: "Go Back" })).toBeNull();
  expect(screen.getByRole<HTMLInputElement>("textbox", { name: "First Name" }).value).toBe("Asha");
  expect(screen.getByRole<HTMLInputElement>("textbox", { name: "OTP" }).value).toBe("123456");
  // The stub records each operation, so this also shows that coming back did not ask for another
  // OTP.
  expect(sent).toEqual(["signup_send_otp"]);
});
