/*
 * Checks that saving the top symbols sends the user's own edits on top of what the backend holds
 * now, not on top of what the editor was opened with.
 */
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { saveTopSymbols } from "../actions";
import { bySlot, readTopSymbols } from "./records";

afterEach(() => {
  emptyDevice();
  vi.unstubAllGlobals();
});

const card = (slot: number, symbol: string) => ({
  slot,
  symbol,
  symbol_id: slot,
  type: "mcx",
  expiry_date: "",
});

test("a card that a colleague has changed since the editor was opened stays", async () => {
  storeSession({ userType: "3" });
  const sent = vi.fn();
  // Card 2 is COPPER here but SILVER in the opened set, which stands for the colleague's change.
  const now = [card(1, "GOLD"), card(2, "COPPER"), card(3, "ZINC")];
  stubBackend((operation, { symbols }) => {
    if (operation === "top_symbols_set") sent(symbols);
    return { error: "False", data: now };
  });
  const opened = bySlot(
    readTopSymbols({ data: [card(1, "GOLD"), card(2, "SILVER"), card(3, "ZINC")] }).symbols,
  );
  const tin = { ...card(4, "TIN"), symbol_id: 4 as never };
  // Index 0 empties card 1 and index 3 fills card 4; card 2 is left alone, so COPPER must go out.
  await saveTopSymbols(opened, opened.with(0, undefined).with(3, tin));
  expect(sent).toHaveBeenCalledExactlyOnceWith([card(2, "COPPER"), card(3, "ZINC"), card(4, "TIN")]);
});
