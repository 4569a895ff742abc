/*
 * Tests the way from marked rows to the requests of a bulk save, and which marks are left
 * afterwards. A stubbed backend answers both the reading of the current terms and the edits that
 * follow. Most cases start from three loaded rows with a margin of 40 and go through the `save`
 * helper, which hands back the running save so that a test can act before it ends.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import type { Fields } from "@/core/read";
import { SEGMENTS, type Segment } from "@/core/segments";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { shownToasts } from "@/core/toast";
import { mergeSymbolParams, readSymbolRules } from "../rows";
import { changeDraft, createDraft, forgetSent, saveDraft } from "./draft";
import { applyMultiplier, withChanges } from "./edits";
import { BULK_FORMS, type BulkForm } from "./forms";

const segment = SEGMENTS[0] as Segment;
const rows = mergeSymbolParams(
  segment,
  ["A", "B", "C"].map((symbol) => ({ id: symbol, symbol, margin: 40 })),
  [],
);

beforeEach(() => storeSession({ userType: "1" }));
// Toasts live in a shared store. Without this reset, a test that reads the first toast could find
// one from an earlier test.
afterEach(() => {
  vi.unstubAllGlobals();
  shownToasts.setState([], true);
  emptyDevice();
});

/**
 * Marks all three rows with a quantity of 3 and an emptied margin, then starts the save without
 * waiting for it.
 */
function save(form: BulkForm) {
  const draft = createDraft();
  changeDraft(draft, (edits) => withChanges(edits, rows, () => ({ min_qty: 3, margin: "" })));
  const saving = saveDraft(draft, { form, target: { accountId: "9", username: "meera", segment }, rows });
  // This changes the draft by forgetting what was sent, so call it only once the save has settled.
  const left = () => {
    forgetSent(draft);
    return [...draft.getState().edits.keys()];
  };
  return { draft, saving, left };
}

// The rows were loaded with margin 40, but the backend now says 90. The emptied margin must go out
// as 90, while the edited quantity stays 3.
test.each([
  ["own", { exchange: "NSE-FUTURE", symbol_id: "A", qty_per_order: "N/A" }],
  ["client", { exchange: "nse", type: "nse", qty_per_order: 0, block: 0, brokerage: 0 }],
] as const)(
  "the %s form sends its own fields, and for an untouched one what a colleague has set since",
  async (form, fields) => {
    const sent: Fields[] = [];
    stubBackend((operation, data) => {
      // The stub also serves the reading of current terms, so only operations that edit are
      // collected.
      if (operation.startsWith("edit_")) sent.push(data);
      return { error: "False", usersymbol: [{ symbol: "A", margin: 90, lot_size: 25 }] };
    });
    await save(BULK_FORMS[form]).saving;
    expect(sent[0]).toMatchObject({
      user_id: "9",
      symbol: "A",
      min_qty: 3,
      margin: 90,
      lot_size: 25,
      status: "1",
      ...fields,
    });
  },
);

// A rule's own lot size counts if it is usable, otherwise the symbol's 75 does. With a multiplier
// of 5 that gives 5 × 30 = 150 or 5 × 75 = 375.
describe.each(["own", "client"] as const)("the %s form", (name) => {
  test.each([
    ["an absent", {}, 75],
    ["a blank", { lot_size: "" }, 75],
    ["a null", { lot_size: null }, 75],
    ["a 0 as", { lot_size: 0 }, 75],
    ["an N/A as", { lot_size: "N/A" }, 75],
    ["its own", { lot_size: "30" }, 30],
  ])("counts and sends lots of the right size for a rule with %s lot size", async (_, terms, lot_size) => {
    const sent: Fields[] = [];
    // The same answer builds the rows and serves the save's fresh reading, so both see one rule.
    const answer = { error: "False", usersymbol: [{ symbol: "A", ...terms }] };
    stubBackend((operation, data) => {
      if (operation.startsWith("edit_")) sent.push(data);
      return answer;
    });
    const form = BULK_FORMS[name];
    const { rules } = readSymbolRules(answer);
    const ruled = form.rowsOf(mergeSymbolParams(segment, [{ id: 1, symbol: "A", lot_size: 75 }], rules));
    const draft = createDraft();
    changeDraft(draft, (edits) => applyMultiplier(edits, ruled, form.modes[0], 5));
    await saveDraft(draft, { form, target: { accountId: "9", username: "meera", segment }, rows: ruled });
    // Matching against an array also requires that exactly one request was sent.
    expect(sent).toMatchObject([{ lot_size, qty_per_order: 5 * lot_size }]);
  });
});

/**
 * A gateway timeout does not tell whether the edit was carried out, so the row counts as
 * unanswered, not as refused.
 */
const lost = () => new Response("", { status: 504 });

test.each([
  [
    "a refused row stays marked",
    () => ({ error: "True", message: "Too small" }),
    ["B"],
    "Failed to update user symbol configurations: 1 of 3. Too small",
  ],
  [
    "a row without an answer is named and not sent again",
    lost,
    [],
    "Error sending updates to backend. No answer came for B: check before you try again.",
  ],
])("%s", async (_, answer, marked, message) => {
  // Only B gets the answer under test. A and C succeed, which is why a success toast for 2 rows
  // comes before the rejection.
  stubBackend((_operation, { symbol }) => (symbol === "B" ? answer() : { error: "False" }));
  const { saving, left } = save(BULK_FORMS.client);
  await expect(saving).rejects.toThrow(message);
  expect(shownToasts.getState()[0]).toMatchObject({
    type: "success",
    message: "Successfully updated 2 user symbol(s)",
  });
  expect(left()).toEqual(marked);
});

test("a row that is edited during the save stays marked", async () => {
  stubBackend(() => ({ error: "False" }));
  const { draft, saving, left } = save(BULK_FORMS.own);
  // The save took its edits when it started, so C is sent with 3. This edit puts a new object in
  // the draft, and forgetSent compares by identity, so C keeps its mark.
  changeDraft(draft, (edits) => withChanges(edits, rows.slice(2), () => ({ min_qty: 4 })));
  await saving;
  expect(left()).toEqual(["C"]);
});
