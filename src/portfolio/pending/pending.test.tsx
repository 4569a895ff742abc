/*
 * Runs a cancellation from the table's button to the request for both kinds of role, and checks
 * which side a modification starts with. The cancellation tests share sentBy, which plays the
 * backend, clicks through the dialog and returns the data sent.
 */
import { cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { openOrderPanel } from "@/core/entry-points";
import { OverlayHost } from "@/core/overlay/OverlayHost";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { Toasts } from "@/core/theme/Toasts";
import { CANCEL } from "./columns";
import { readPendingOrder } from "./orders";
import { PendingCard } from "./PendingCard";

/**
 * The quantity of 100 is deliberately not the 40 that the stubbed backend answers, so a dialog
 * showing stale data can be told from a current one.
 */
const ROW = { id: 9, symbol_id: 5, symbol: "GOLD", qty: 100, price: 90, status: 0 };
const order = readPendingOrder(ROW);

// Without the cleanup, a button left from one test could be found by its role in the next.
afterEach(() => {
  cleanup();
  emptyDevice();
  vi.unstubAllGlobals();
});

/**
 * Renders the real cell with the toasts and the overlay host, since the dialog and the success
 * message appear there and not in the cell. The caller supplies only the step that differs by
 * role.
 */
async function sentBy(userType: string, confirm: () => Promise<void>): Promise<Fields> {
  const sent: Fields[] = [];
  stubBackend((operation, data) => {
    // It was made smaller after the list had loaded.
    if (operation === "load_pending") return { error: "False", pending: [{ ...ROW, qty: 40 }] };
    // Loads return before this line, so only the cancellation is recorded and a single entry is
    // expected.
    sent.push(data);
    return { error: false };
  });
  storeSession({ userType });
  render(
    <>
      <Toasts />
      <OverlayHost />
      {CANCEL.cell?.(order)}
    </>,
  );
  fireEvent.click(screen.getByRole("button", { name: "CANCEL" }));
  // Waits for the refreshed quantity before confirming: a client's detail list has "40" alone, an
  // upline's password prompt has "GOLD (40)". The original 100 matches neither.
  await screen.findByText(/^40$|GOLD \(40\)/);
  await confirm();
  await screen.findByText("Pending canceled successfully.");
  await waitFor(() => expect(sent).toHaveLength(1));
  return sent[0] as Fields;
}

test("a client confirms a cancellation, without a password", async () => {
  const sent = await sentBy(
    "4",
    async () => void fireEvent.click(await screen.findByRole("button", { name: "Yes, Cancel Order" })),
  );
  expect(sent).toMatchObject({ pending_id: 9, user: "1" });
  expect(sent).not.toHaveProperty("tpassword");
  expect(sent).not.toHaveProperty("user_id");
});

// The leading and the inner space of " 24 68" would reveal any trimming on the way to the request.
test("an upline enters its transaction password, which is sent as typed", async () => {
  const sent = await sentBy("3", async () => {
    fireEvent.change(await screen.findByPlaceholderText("••••••••"), { target: { value: " 24 68" } });
    fireEvent.click(screen.getByRole("button", { name: "Confirm & Submit" }));
  });
  expect(sent).toMatchObject({ pending_id: 9, master: "1", tpassword: " 24 68" });
});

// A side of 2 is neither buy nor sell and must reach the panel as undefined, not as the sell that
// lists display.
test.each([
  [0, "buy"],
  ["1", "sell"],
  [2, undefined],
])("a modification of an order with side %j starts as a %s", (buy_sell, side) => {
  storeSession({ userType: "4" });
  const opened = vi.fn();
  // Puts the mock behind openOrderPanel; the returned function, called at the end, takes it away
  // again.
  const stop = openOrderPanel.provide(opened);
  render(<PendingCard order={readPendingOrder({ id: 9, symbol: "GOLD", status: 0, buy_sell })} />);
  fireEvent.click(screen.getByRole("button", { name: "Modify" }));
  expect(opened).toHaveBeenCalledWith(expect.anything(), side, expect.objectContaining({ id: 9, side }));
  stop();
});
