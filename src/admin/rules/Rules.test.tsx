/*
 * Deletes a rule through the rendered page and counts how often the list is loaded. The stub
 * serves the rules normally and lets the deletion succeed, be refused or fail on the network.
 */
import { cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { shownToasts } from "@/core/toast";
import Rules from "./Rules";

afterEach(() => {
  cleanup();
  emptyDevice();
  // The toasts are kept outside the component, so one left over would count in the next case.
  shownToasts.setState([], true);
  vi.unstubAllGlobals();
});

const accept = () => ({ error: "False" });
const refuse = () => ({ error: "True" });
/**
 * fetch rejects with a TypeError when the network fails.
 */
const lose = () => {
  throw new TypeError("Failed to fetch");
};

test.each([
  { id: 1, outcome: "success", answer: accept, loads: 1, left: 0 },
  { id: 2, outcome: "refusal", answer: refuse, loads: 2, left: 1 },
  { id: 3, outcome: "lost answer", answer: lose, loads: 2, left: 1 },
])("with a deletion's $outcome, the rules load $loads times", async ({ id, answer, loads, left }) => {
  storeSession({ userType: "3" });
  const sent: string[] = [];
  stubBackend((operation) => {
    sent.push(operation);
    // The rule is in every answer to "rules", so a reload after a refusal or a lost answer shows
    // it again.
    return operation === "rules" ? { ...accept(), data: [{ id, msg: "Be fair", server: "asha" }] } : answer();
  });
  render(<Rules />);
  fireEvent.click(await screen.findByRole("button", { name: "DELETE" }));
  fireEvent.click(screen.getByRole("button", { name: "Purge Rule" }));
  await waitFor(() => expect(shownToasts.getState()).toHaveLength(1));
  await waitFor(() => expect(screen.queryAllByText("DELETE")).toHaveLength(left));
  expect(sent.filter((operation) => operation === "rules")).toHaveLength(loads);
});
