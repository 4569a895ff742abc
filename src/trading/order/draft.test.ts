import { expect, test } from "vitest";
import { openingDraft, switchedDraft } from "./draft";

test.each([
  ["mcx", "qty", "mcx", { mode: "qty", text: "300" }],
  ["nse", "lot", "nse_cash", { mode: "lot", text: "300" }],
  ["mcx", "qty", "nse", { mode: "qty", text: "300" }],
  ["mcx", "lot", "nse", { mode: "qty", text: "" }],
  ["nse", "qty", "mcx", { mode: "lot", text: "" }],
] as const)("300 typed on %s in %s mode, after a switch to %s: %j", (from, mode, to, expected) => {
  const draft = { ...openingDraft({ type: from }, "buy"), quantity: { mode, text: "300" } };
  expect(switchedDraft(draft, { type: from }, { type: to }).quantity).toEqual(expected);
});
