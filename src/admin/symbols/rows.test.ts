/*
 * Checks how symbols and account rules merge into rows, and how those rows are shown, sent and
 * edited in bulk. Most cases go through `rowsWith`, which reads a raw rule list and merges it with
 * the two fixed symbols.
 */
import { expect, test } from "vitest";
import type { AnswerOf } from "@/core/api/contract";
import type { SymbolRuleFields } from "@/core/api/records";
import { SEGMENTS, type Segment } from "@/core/segments";
import { applyMultiplier, NO_EDITS, withChanges } from "./bulk/edits";
import { phoneQuantityText, quantityText } from "./list/formats";
import {
  contractOf,
  contractRows,
  mergeSymbolParams,
  readSymbolRules,
  ruledRows,
  type SymbolParams,
  termToSend,
} from "./rows";

const NSE = SEGMENTS[0] as Segment;
/**
 * ALPHA has a display name apart from its symbol. BETA has neither an `id` nor a display name, and
 * its lot size is 0, so it exercises the fallbacks.
 */
const SYMBOLS = [
  { id: 1, symbol: "ALPHA27MARFUT", symbol_display: "ALPHA", lot_size: 75, margin: 100, brokerage: "20" },
  { symbol_id: 22, symbol: "BETA", lot_size: 0, qty_per_order: 500 },
];

type RuleList = AnswerOf<"user_symbols">["usersymbol"];

/**
 * The cast to a pair holds because the merge returns one row for each symbol, in the same order.
 */
const rowsWith = (usersymbol: RuleList) =>
  mergeSymbolParams(NSE, SYMBOLS, readSymbolRules({ usersymbol }).rules) as [SymbolParams, SymbolParams];

// In the second case rule 5 matches the symbol and rule 6 the display name. The lower place in the
// list wins, not the kind of name.
test.each<[string, RuleList, number | undefined]>([
  ["by display name, in any case and with blanks", [{ id: 5, symbol: " alpha " }], 5],
  [
    "the first in the list",
    [
      { id: 5, symbol: "alpha27marfut" },
      { id: 6, symbol: "ALPHA" },
    ],
    5,
  ],
  ["from an object of rules", { a: { id: 5, symbol: "ALPHA", type: "nse" } }, 5],
  ["never of another segment", [{ id: 5, symbol: "ALPHA", type: "nse_cash" }], undefined],
])("a rule is matched %s", (_, rules, id) => {
  expect(rowsWith(rules)[0].rule?.id).toBe(id);
});

test("expiries of one name share a rule, unless each is changed by itself, and a row says so", () => {
  const symbols = ["2026-08-05", "2026-10-05"].map((expiry_date) => ({ symbol: "GOLD", expiry_date }));
  const rows = mergeSymbolParams(NSE, [...symbols, { symbol: "ZINC", expiry_date: "2026-08-31" }], []);
  // GOLD occurs twice, so its single row stands for two contracts and names no date.
  expect(ruledRows(rows).map(contractOf)).toEqual(["GOLD, all expiries", "ZINC, 31-Aug-26"]);
  expect(contractRows(rows).map(contractOf)).toEqual([
    "GOLD, 05-Aug-26",
    "GOLD, 05-Oct-26",
    "ZINC, 31-Aug-26",
  ]);
});

test.each<[SymbolRuleFields, unknown[]]>([
  [{ block: "1" }, ["block", undefined]],
  [{ allow: 1, block: 1 }, ["allow", "block"]],
])("the rule %o marks the segment %o", (terms, marks) => {
  // In the second case allow is tested before block, so ALPHA is allowed, and BETA is blocked
  // because one allowed symbol makes the segment an allow list.
  expect(rowsWith([{ symbol: "ALPHA", ...terms }]).map(({ mark }) => mark)).toEqual(marks);
});

test("a blank term of a rule overrides the symbol's, and a symbol without an id is sent by its symbol id", () => {
  const [alpha, beta] = rowsWith([{ symbol: "ALPHA", lot_size: null, min_qty: "" }]);
  const { lot_size, min_qty, qty_per_order } = alpha.terms;
  // The first two are carried by the rule as null and "". The third is carried by nobody and takes
  // its default "N/A".
  expect([lot_size, min_qty, qty_per_order].map(quantityText)).toEqual(["N/A", "0", "N/A"]);
  expect([lot_size, min_qty, qty_per_order].map(phoneQuantityText)).toEqual(["-", "-", "-"]);
  expect(beta).toMatchObject({ key: "NSE-FUTURE-1-BETA", id: 22 });
});

test("a term is sent as typed, else as loaded, else as its default", () => {
  const [alpha, beta] = rowsWith([{ symbol: "BETA", brokerage: 7 }]);
  expect(termToSend(alpha, "margin", { margin: "2.5" })).toBe(2.5);
  expect(termToSend(alpha, "margin", { margin: "abc" })).toBe("abc");
  // The typed "" is skipped. ALPHA has only "N/A" loaded and falls to the default 0, while BETA
  // still has its own 500.
  expect([alpha, beta].map((row) => termToSend(row, "qty_per_order", { qty_per_order: "" }))).toEqual([
    0, 500,
  ]);
  expect([alpha, beta].map((row) => termToSend(row, "brokerage"))).toEqual([20, 7]);
  // The status goes out as text, the other switches as the number 0 or 1.
  expect([termToSend(alpha, "status", { status: 0 }), termToSend(alpha, "block", { block: "1" })]).toEqual([
    "0",
    1,
  ]);
});

test("a bulk row is marked while it differs as text", () => {
  const [alpha] = rowsWith([]);
  // "100.0" differs from the loaded 100 as text although the numbers are equal. Typing "100"
  // matches again, and the row drops out of the edits.
  const marked = withChanges(NO_EDITS, [alpha], () => ({ margin: "100.0" }));
  expect(marked.size).toBe(1);
  expect(withChanges(marked, [alpha], () => ({ margin: "100", only_sq: 0 })).size).toBe(0);
});

test("the multiplier counts in the edited lot size, and in 1 where there is none", () => {
  const rows = rowsWith([]);
  const perOrder = { value: "", label: "", key: "qty_per_order" } as const;
  // 5 × 75 is 375 for ALPHA. BETA's lot size of 0 counts as 1, which gives 5.
  expect([...applyMultiplier(NO_EDITS, rows, perOrder, 5).values()]).toEqual([
    { qty_per_order: 375 },
    { qty_per_order: 5 },
  ]);
  // Here the factor becomes the lot size itself, 0.1 and not 7.5. The next step must multiply that
  // edited size and give exactly 0.3, where plain floating point would give 0.30000000000000004.
  const resized = applyMultiplier(NO_EDITS, rows, { ...perOrder, key: "lot_size", sets: "lot size" }, 0.1);
  expect(applyMultiplier(resized, rows, perOrder, 3).get("1")).toEqual({ lot_size: 0.1, qty_per_order: 0.3 });
});
