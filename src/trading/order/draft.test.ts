/*
 * Checks what happens to a typed quantity on a symbol switch and which drafts are refused before
 * sending.
 */
import { expect, test } from "vitest";
import { readInstrument } from "@/core/symbols/instruments";
import { type Draft, openingDraft, orderProblem, priceOf, switchedDraft } from "./draft";

// `mcx` opens in lots, `nse` and `nse_cash` in units. From `mcx` to `nse`, 300 typed as units
// stays because the new mode is also units, while 300 typed as lots is emptied.
test.each([
  ["mcx", "qty", "mcx", { mode: "qty", text: "300" }],
  ["nse", "lot", "nse_cash", { mode: "lot", text: "300" }],
  ["mcx", "qty", "nse", { mode: "qty", text: "300" }],
  ["mcx", "lot", "nse", { mode: "qty", text: "" }],
  ["nse", "qty", "mcx", { mode: "lot", text: "" }],
] as const)("300 typed on %s in %s mode, after a switch to %s: %j", (from, mode, to, expected) => {
  const draft = { ...openingDraft(readInstrument({ type: from }), "buy"), quantity: { mode, text: "300" } };
  expect(switchedDraft(draft, readInstrument({ type: from }), readInstrument({ type: to })).quantity).toEqual(
    expected,
  );
});

// The second column changes the draft, the third the contract terms. An expected text is matched
// as the start of the message, and "" demands that there is none.
test.each<[string, Partial<Draft>, Partial<Parameters<typeof orderProblem>[2]>, string]>([
  ["can be sent", {}, {}, ""],
  ["is of a symbol without a segment", {}, { type: "" }, "The terms of this symbol are not known yet"],
  ["would be converted by a lot size that may change", {}, { isLotSizeFinal: false }, "The terms of this"],
  ["needs a price", { kind: "limit" }, {}, "Please enter a valid target execution price"],
  ["has a price", { kind: "limit", prices: { limit: "95.5" } }, {}, ""],
  ["has an unclear price", { kind: "limit", prices: { limit: "1,045" } }, { decimals: 5 }, "Please enter"],
  ["names neither side", { side: undefined }, {}, "It is not known whether this order buys or sells"],
])("a draft that %s", (_, changes, terms, refusal) => {
  const draft = { ...openingDraft(readInstrument({ type: "nse" }), "buy"), ...changes };
  // Two lots on `nse` must be converted, since its orders carry units. That is why a lot size that
  // is not final blocks this draft.
  const inLots = { ...draft, quantity: { mode: "lot", text: "2" } } as const;
  const problem = orderProblem(inLots, priceOf(draft), { type: "nse", isLotSizeFinal: true, ...terms }, "");
  expect(problem?.[0] ?? "").toMatch(refusal ? new RegExp(`^${refusal}`) : /^$/);
});
