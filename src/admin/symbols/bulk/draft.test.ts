import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { UnknownOutcome } from "@/core/api/request";
import { stubBackend } from "@/core/api/testing";
import type { Fields } from "@/core/read";
import { SEGMENTS, type Segment } from "@/core/segments";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { mergeSymbolParams } from "../rows";
import { changeDraft, createDraft, saveDraft } from "./draft";
import { withChanges } from "./edits";
import { BULK_FORMS, type BulkForm } from "./forms";

const segment = SEGMENTS[0] as Segment;
const rows = mergeSymbolParams(
  segment,
  ["A", "B", "C"].map((symbol) => ({ id: symbol, symbol, margin: 40 })),
  [],
);

beforeEach(() => storeSession({ userType: "1" }));
afterEach(() => {
  vi.unstubAllGlobals();
  emptyDevice();
});

function save(form: BulkForm) {
  const draft = createDraft();
  const onSaved = vi.fn();
  changeDraft(draft, (edits) => withChanges(edits, rows, () => ({ min_qty: 3, margin: "" })));
  const saving = saveDraft(draft, { form, target: { accountId: "9", segment }, rows, onSaved });
  return { draft, saving, onSaved, left: () => [...draft.getState().edits.keys()] };
}

test.each([
  ["own", { exchange: "NSE-FUTURE", symbol_id: "A", qty_per_order: "N/A" }],
  ["client", { exchange: "nse", type: "nse", qty_per_order: 0, block: 0, brokerage: 0 }],
] as const)(
  "the %s form sends its own fields, and the loaded margin for an emptied one",
  async (form, fields) => {
    const sent: Fields[] = [];
    stubBackend((_, data) => sent.push(data) && { error: "False" });
    await save(BULK_FORMS[form]).saving;
    expect(sent[0]).toMatchObject({
      user_id: "9",
      symbol: "A",
      min_qty: 3,
      margin: 40,
      status: "1",
      ...fields,
    });
  },
);

test.each([
  ["refused", () => ({ error: "True", message: "Too small" }), new Error("Too small").message],
  ["lost", () => new Response("", { status: 504 }), new UnknownOutcome().message],
])("only a %s row stays marked", async (_, answer, message) => {
  stubBackend((_operation, { symbol }) => (symbol === "B" ? answer() : { error: "False" }));
  const { saving, onSaved, left } = save(BULK_FORMS.client);
  await expect(saving).rejects.toThrow(message);
  expect(left()).toEqual(["B"]);
  expect(onSaved).toHaveBeenCalledOnce();
});

test("a row that is edited during the save stays marked", async () => {
  stubBackend(() => ({ error: "False" }));
  const { draft, saving, left } = save(BULK_FORMS.own);
  changeDraft(draft, (edits) => withChanges(edits, rows.slice(2), () => ({ min_qty: 4 })));
  await saving;
  expect(left()).toEqual(["C"]);
});
