import { expect, test } from "vitest";
import { readOpenFolders, readWatchlist, standingOf } from "./records";
import { findSymbols, searchable } from "./search";
import { factsOf } from "./symbol/SymbolDetails";

test.each([
  ["missing", undefined, 0],
  ["no list", { 0: { id: 1 } }, 0],
  ["mixed with what is no row", [null, "GOLD", { id: 1, symbol_id: 5 }, [2], { id: {}, symbol_id: [] }], 1],
])("a watchlist that is %s", (_, watchlist, rows) => {
  expect(readWatchlist({ watchlist })).toHaveLength(rows);
});

test.each([
  [null, false],
  ["", false],
  [[], false],
  [{}, false],
  [{ symbol_id: 0, qty: "5" }, true],
])("a row with the position %j", (standing, isHeld) => {
  expect(standingOf({ standing }) !== undefined).toBe(isHeld);
});

test("only segments that the backend opens have a folder, in the watchlist's order", () => {
  const status = { nse_cash: "true", options: 1, nse: "1", mcx: true, comex: 2, forex: "yes", sgx: 0 };
  expect(readOpenFolders({ status }).map(({ type }) => type)).toEqual(["nse", "mcx", "fo", "nse_cash"]);
  expect(readOpenFolders({})).toEqual([]);
});

test("a search lists what is called so first, then what begins so, then what only contains it", () => {
  const names = ["DIGOLD", "GOLDM", "GOLD 56000 CE", "GOLD", "SILVER"];
  const symbols = searchable([
    ...names.map((symbol_display) => ({ symbol_display, type: "mcx" })),
    { symbol_display: "ZINC", symbol: "GOLDZINC", type: "mcx" },
    { symbol: null, type: 7 },
  ]);
  const found = (term: string) => findSymbols(symbols, term).map((symbol) => symbol.symbol_display);
  expect(found(" Gold ")).toEqual(["GOLD", "GOLDM", "GOLD 56000 CE", "DIGOLD", "ZINC"]);
  expect(found("MCX")).toHaveLength(6);
  expect(found("tin")).toEqual([]);
});

test("the details say only what the backend has said", () => {
  const values = factsOf({ lot_size: "75", digit: null, total_quantity: 7500, allow: "0" });
  expect(values.map(({ value }) => value)).toEqual(["75.00", "0.00", "--", "7500.00", "--", "NO"]);
});
