/*
 * Checks that deleting a pending order clears its volume from the order panel. The panel is drawn
 * with an order, the order is deleted through the button, and the same panel is then drawn again
 * without one.
 */
import { cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { loads } from "@/core/api/cache";
import { stubBackend } from "@/core/api/testing";
import { emptyDevice, storeSession } from "@/core/session/testing";
import type { PendingOrder } from "@/portfolio";
import { instrumentOf } from "../model/instruments";
import { ordersOf } from "../model/testing";
import { TestLayout } from "../state/testing";
import { DeskOrderPanel } from "./DeskOrderPanel";

// The session, the load cache and the stubbed globals outlive a render, so each is reset to keep
// one test from feeding the next.
afterEach(() => {
  cleanup();
  loads.clear();
  emptyDevice();
  vi.unstubAllGlobals();
});

test("the next new order does not start with the volume of a deleted one", async () => {
  storeSession();
  const row = { id: 3, status: 0, symbol_id: 5, type: "mcx", qty: 20, lot_size: 1, price: 90, buy_sell: 0 };
  // One answer serves every request, so both the load of the order and its deletion succeed.
  stubBackend(() => ({ error: "False", data: { lot_size: 1 }, pending: [row] }));
  const [order] = ordersOf(row) as [PendingOrder];
  const onDoneEditing = vi.fn();
  const panel = (pending?: PendingOrder) => (
    <DeskOrderPanel
      instrument={instrumentOf(order, [])}
      pending={pending}
      onClose={() => {}}
      onDoneEditing={onDoneEditing}
    />
  );
  const { rerender } = render(panel(order), { wrapper: TestLayout });
  const volume = screen.getByLabelText<HTMLInputElement>("volume");
  // The quantity 20 with a lot size of 1 makes 20 lots, written with two decimals.
  await waitFor(() => expect(volume.value).toBe("20.00"));
  fireEvent.click(screen.getByText("Delete order"));
  await waitFor(() => expect(onDoneEditing).toHaveBeenCalled());
  // A rerender keeps the mounted panel and its state, which a fresh render would not test. The
  // field found earlier is therefore still the one on screen.
  rerender(panel());
  expect(volume.value).toBe("1.00");
});
