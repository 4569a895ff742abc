/*
 * Checks that malformed watchlists and status flags are read without errors.
 */
import { expect, test } from "vitest";
import type { SymbolFields } from "@/core/api/records";
import { readOpenFolders, readWatchlist } from "./records";

// In the mixed case only the row with id 1 counts: an object or an empty list is no usable id.
test.each([
  ["missing", undefined, 0],
  ["no list", { 0: { id: 1 } }, 0],
  ["mixed with what is no row", [null, "GOLD", { id: 1, symbol_id: 5 }, [2], { id: {}, symbol_id: [] }], 1],
])("a watchlist that is %s", (_, watchlist, rows) => {
  expect(readWatchlist({ watchlist: watchlist as SymbolFields[] })).toHaveLength(rows);
});

test("only segments that the backend opens have a folder, in the watchlist's order", () => {
  // The flags true, "true", 1 and "1" open a folder; 2, "yes" and 0 do not.
  const status = { nse_cash: "true", options: 1, nse: "1", mcx: true, comex: 2, forex: "yes", sgx: 0 };
  expect(readOpenFolders({ status }).map(({ type }) => type)).toEqual(["nse", "mcx", "fo", "nse_cash"]);
  expect(readOpenFolders({})).toEqual([]);
});
