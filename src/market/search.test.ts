import { expect, test } from "vitest";
import { findSymbols, searchable } from "./search";

test("a search matches either name or the type, and keeps the order of the list", () => {
  const names = ["DIGOLD", "GOLDM", "GOLD 56000 CE", "GOLD", "SILVER"];
  const symbols = searchable([
    ...names.map((symbol_display) => ({ symbol_display, type: "mcx" })),
    { symbol_display: "ZINC", symbol: "GOLDZINC", type: "mcx" },
    { symbol: null, type: 7 },
  ]);
  const found = (term: string) => findSymbols(symbols, term).map((symbol) => symbol.symbol_display);
  expect(found(" Gold ")).toEqual(["DIGOLD", "GOLDM", "GOLD 56000 CE", "GOLD", "ZINC"]);
  expect(found("MCX")).toHaveLength(6);
  expect(found("tin")).toEqual([]);
});
