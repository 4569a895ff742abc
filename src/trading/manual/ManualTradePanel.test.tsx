/*
 * Renders the panel as the owner, queues one pasted line and then swaps the account to see that
 * the queue is gone.
 */
import { fireEvent, render, screen } from "@testing-library/react";
import { expect, test } from "vitest";
import { storeSession } from "@/core/session/testing";
import ManualTradePanel from "./ManualTradePanel";

test("the owner can paste into the panel, and its queue does not pass to another account", () => {
  storeSession({ userType: "0" });
  const funds = { credit: 0, balance: 0, profitLoss: 0 };
  const { rerender } = render(<ManualTradePanel user_id="7" username="asha" funds={funds} />);
  fireEvent.click(screen.getByText("Bulk Upload"));
  const field = screen.getByLabelText(/^Paste trades/);
  fireEvent.change(field, { target: { value: "GOLD\t2\t100.5" } });
  // The blur queues the line; the change only fills the field.
  fireEvent.blur(field);
  // 2 × 100.5 = 201, shown with two decimals.
  screen.getByText("Total: 201.00");

  rerender(<ManualTradePanel user_id="8" username="ravi" funds={funds} />);
  expect(screen.queryByText(/^Bulk Trades/)).toBeNull();
});
