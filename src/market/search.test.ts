/*
 * Runs raw records through `readInstrument`, `searchable` and `findSymbols`, to check matching and
 * order together.
 */
import { expect, test } from "vitest";
import { readInstrument } from "@/core/symbols/instruments";
import { findSymbols, searchable } from "./search";

test("a search matches either name or the type, and keeps the order of the list", () => {
  const names = ["DIGOLD", "GOLDM", "GOLD 56000 CE", "GOLD", "SILVER"];
  const records = [
    ...names.map((symbol_display) => ({ symbol_display, type: "mcx" })),
    { symbol_display: "ZINC", symbol: "GOLDZINC", type: "mcx" },
    { symbol: null, type: 7 },
  ];
  const symbols = searchable(records.map(readInstrument));
  const found = (term: string) => findSymbols(symbols, term).map(({ name }) => name);
  // ZINC is found by its `symbol`, GOLDZINC.
  expect(found(" Gold ")).toEqual(["DIGOLD", "GOLDM", "GOLD 56000 CE", "GOLD", "ZINC"]);
  // Five names and ZINC have this type; the record with type 7 must not match.
  expect(found("MCX")).toHaveLength(6);
  expect(found("tin")).toEqual([]);
});
