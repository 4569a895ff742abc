/*
 * Walks one symbol through its whole cycle in the panel: a refused input, a saved rule, then a
 * reset. The stubbed backend keeps the rules in a variable, so each reload shows the result of the
 * request before it.
 */
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import type { SymbolRuleFields } from "@/core/api/records";
import { stubBackend } from "@/core/api/testing";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { setSymbol } from "@/core/symbols/symbols";
import UserSymbolConfigPanel from "./UserSymbolConfigPanel";

afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
  emptyDevice();
});

test("opens on the first enabled segment, where a client's rule is created and reset", async () => {
  storeSession({ userType: "3" });
  setSymbol({ live_symbol_mcx: [{ id: 1, symbol_id: 1, symbol: "GOLD", lot_size: 100 }] });
  const sent: Record<string, Fields> = {};
  // Without an id it is an upline's, which cannot be reset here.
  let usersymbol: SymbolRuleFields[] = [{ symbol: "GOLD", min_qty: 5 }];
  // Saving gives the rule the id 31, which is what turns the row's Edit button into Reset;
  // resetting empties the list and brings Edit back.
  stubBackend((operation, data) => {
    sent[operation] = data;
    if (operation === "edit_user_symbols") usersymbol = [{ ...data, id: 31 }];
    if (operation === "reset_user_symbol") usersymbol = [];
    return { error: "False", status: { mcx: "1" }, usersymbol };
  });
  const type = (label: string, value: string) =>
    fireEvent.change(screen.getByLabelText(label), { target: { value } });

  render(<UserSymbolConfigPanel user_id="9" username="meera" type={4} />);
  // Checked before any answer has arrived, so the footer counts 0 rows.
  screen.getByText(/^Showing 0 loaded parameters/);
  fireEvent.click(await screen.findByTitle("Edit GOLD rules"));
  type("Min Qty", "many");
  fireEvent.click(screen.getByText("Save Configuration"));
  await screen.findByText("Enter a number of 0 or more");
  expect(sent.edit_user_symbols).toBeUndefined();

  type("Min Qty", "200");
  type("Brokerage", "15");
  // Allow is set first and Block second, yet the rule below expects `allow: 0`: choosing one
  // clears the other.
  type("Allow Symbol", "1");
  type("Block Symbol", "1");
  fireEvent.click(screen.getByText("Save Configuration"));
  fireEvent.click(await screen.findByTitle("Reset GOLD to default"));
  await screen.findByTitle("Edit GOLD rules");
  const rule = { user_id: "9", type: "mcx", min_qty: 200, brokerage: 15, block: 1, allow: 0 };
  // The reset must carry the rule's id 31, not the symbol's id 1.
  expect(sent).toMatchObject({ edit_user_symbols: rule, reset_user_symbol: { user_id: "9", symbol_id: 31 } });
});
