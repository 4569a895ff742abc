/*
 * Checks when the gate can be accepted and whose name it carries. The first test leaves the
 * backend silent to exercise the wait and the built-in rules; the second opens the gate under an
 * address that names another brand than the account's.
 */
import { cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { emptyDevice, storeSession } from "@/core/session/testing";
import RulesGate from "./RulesGate";

afterEach(() => {
  cleanup();
  emptyDevice();
  vi.unstubAllGlobals();
});

test("a silent backend leaves the built-in rules, which cannot be accepted before the wait is over", async () => {
  // A promise that never settles keeps the load pending, so nothing but the time limit can end the
  // wait.
  stubBackend(() => new Promise(() => undefined));
  storeSession();
  const accept = vi.fn();
  render(<RulesGate onAccept={accept} />);
  const agreement = await screen.findByRole<HTMLInputElement>("checkbox");
  // Still within the wait, so Enter must do nothing.
  fireEvent.keyDown(document.body, { key: "Enter" });
  expect(accept).not.toHaveBeenCalled();

  await waitFor(() => expect(agreement.disabled).toBe(false));
  expect(screen.getAllByRole("listitem")).toHaveLength(4);
  fireEvent.keyDown(document.body, { key: "Enter" });
  expect(accept).toHaveBeenCalledOnce();
});

test.each([
  ["/?server=zentaro", "VELMORA", "Velmora"],
  ["/?theme=dunmark", "TORVANE", "Torvane"],
])("under %s the account accepts the rules of its own broker, %s", async (address, selectedServer, name) => {
  // Sets the parameters before rendering, without leaving the page.
  window.history.replaceState(null, "", address);
  // An empty list also leads to the built-in rules, hence the 4 in the expected sentence.
  stubBackend(() => ({ error: "False", data: [] }));
  storeSession({ selectedServer });
  render(<RulesGate onAccept={() => {}} />);
  expect(await screen.findByText(`Please read all 4 rules of ${name}.`, { exact: false })).toBeTruthy();
  expect(screen.getByRole("banner").textContent).toBe(name);
  expect(document.querySelector("header img")?.getAttribute("src")).toContain(name.toLowerCase());
  // The address is shared by the tests in this document, so it is put back.
  window.history.replaceState(null, "", "/");
});
