/*
 * Checks that shapeOf separates rows that one copied model could not stand for, and that fillRow
 * builds a row from a model and another row's texts.
 */
import { expect, test } from "vitest";
import { fillRow, shapeOf } from "./row-shapes";

/**
 * The empty first and last items are cut off again. shapeOf records whether a row has neighbours,
 * so without them two equal contents would differ in shape.
 */
function rowsOf(...contents: string[]): HTMLElement[] {
  const list = document.createElement("ul");
  list.innerHTML = ["", ...contents, ""].map((content) => `<li>${content}</li>`).join("");
  return [...list.querySelectorAll("li")].slice(1, -1);
}

const cells = (name: string, tone: string, amount: string) =>
  `<b>${name}</b><span class="${tone}">${amount}</span>`;

// An empty name leaves its element without a text node, so the child count differs too.
test.each([
  ["other texts", cells("ravi", "text-buy", "+7.00"), true],
  ["another colour", cells("asha", "text-sell", "+1.00"), false],
  ["a missing text", cells("", "text-buy", "+1.00"), false],
])("a row with %s shares the shape: %j", (_, content, isShared) => {
  const [model, other] = rowsOf(cells("asha", "text-buy", "+1.00"), content).map(shapeOf);
  expect(model === other).toBe(isShared);
});

test("a repeated row gets the model's styles but only its own texts", () => {
  const [row, model, original] = rowsOf(
    "",
    cells("asha", "copied", "+1.00"),
    cells("ravi", "text-buy", "+7.00"),
  ) as [HTMLElement, HTMLElement, HTMLElement];
  fillRow(row, model, original);
  expect(row.innerHTML).toBe(cells("ravi", "copied", "+7.00"));
  expect(model.textContent).toBe("asha+1.00");
});
