/*
 * Fills the symbol store, renders the open picker, types a search and expects a text somewhere in
 * the page.
 */
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, test } from "vitest";
import { SymbolPicker } from "./SymbolPicker";
import { setSymbol } from "./symbols";

/**
 * The 250 shares exceed the picker's limit, so a blank search must count 100. GOLD has the number
 * 5 as its id, which has to match the "5" given as the current symbol.
 */
const LISTS = {
  nse_cash: Array.from({ length: 250 }, (_, i) => ({
    symbol_id: 100 + i,
    symbol: `SHARE${i}`,
    type: "nse_cash",
  })),
  live_symbol_mcx: [{ symbol_id: 5, symbol: "GOLD", type: "mcx", expiry_date: "2026-02-05", ltp: 76000 }],
};

afterEach(cleanup);

test.each([
  [LISTS, "  ", "100 symbols"],
  [LISTS, "MCX", "Expiry 05 Feb 2026"],
  [LISTS, "gold", "On chart"],
  [LISTS, "tin", 'No symbol matches "tin"'],
  [{}, "gold", "Loading symbols… please try again in a moment."],
])("search %#", (lists, query, shown) => {
  setSymbol(lists);
  render(<SymbolPicker isOpen onClose={() => {}} onSelectSymbol={() => {}} currentSymbolId="5" />);
  fireEvent.change(screen.getByLabelText("Search"), { target: { value: query } });
  expect(document.body.textContent).toContain(shown);
});
