/*
 * Checks the number and code fields at two levels: tables of cases for the pure functions
 * `stepped` and `typeCode`, and rendered fields for what depends on events and focus. The rendered
 * fields are controlled, so each test wraps them in a small component that holds the value.
 */
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { useState } from "react";
import { afterEach, expect, test } from "vitest";
import { CodeField, emptyCode, typeCode } from "./CodeField";
import { NumberField, stepped } from "./NumberField";

// Unmounts each rendered field, so that the next test's queries by label or role do not find it
// too.
afterEach(cleanup);

test.each([
  ["101.50", 0.05, 0, "101.55"],
  ["0.1", 0.2, 0, "0.3"],
  ["1,250", 25, 0, "1275"],
  ["", 50, 50, "50"],
  ["25", -50, 0, "0"],
  ["6100,50", 0.05, 0, "6100,50"],
])("%j and a step of %d, from %d upwards, give %j", (value, by, min, next) => {
  // 0.1 and 0.2 give "0.3", without the binary rounding error. 25 less 50 stops at the minimum of
  // 0, an empty text steps to 50, and "6100,50" comes back unchanged because its comma is no
  // thousands separator as in "1,250".
  expect(stepped(value, by, min)).toBe(next);
});

test("a number is typed, stepped by button and by key", () => {
  const Quantity = () => {
    const [value, setValue] = useState("");
    return <NumberField label="Quantity" value={value} onChange={setValue} step={25} />;
  };
  render(<Quantity />);
  const field = screen.getByLabelText<HTMLInputElement>("Quantity");
  // The unreadable text must stay in the field beside the message, so that the user can correct
  // it.
  fireEvent.change(field, { target: { value: "0,5" } });
  expect(field.value).toBe("0,5");
  expect(screen.getByRole("alert").textContent).toBe("Not a number. Write decimals with a point: 0.5");
  fireEvent.change(field, { target: { value: "10" } });
  expect(screen.queryByRole("alert")).toBeNull();
  // Button and key use the same step of 25: 10 goes up to 35, then back down to 10.
  fireEvent.click(screen.getByRole("button", { name: "Increase" }));
  expect(field.value).toBe("35");
  fireEvent.keyDown(field, { key: "ArrowDown" });
  expect(field.value).toBe("10");
});

/**
 * The start of every case below: two boxes filled, four empty. A refused "x" therefore moves on
 * from the filled box 1 but stays in the empty box 2.
 */
const code = ["1", "2", "", "", "", ""];
test.each([
  ["digit", 2, "7", ["1", "2", "7", "", "", ""], 3],
  ["digit", 2, "x", code, 2],
  ["digit", 1, "x", code, 2],
  ["lastDigit", 0, "19", ["9", "2", "", "", "", ""], 1],
  ["lastDigit", 0, "1x", code, 1],
  ["lastDigit", 0, "", ["", "2", "", "", "", ""], 0],
  ["spread", 1, "27", ["1", "7", "", "", "", ""], 2],
  ["spread", 2, "48 15-16", ["4", "8", "1", "5", "1", "6"], 5],
  ["spread", 0, "934", ["9", "3", "4", "", "", ""], 3],
  ["spread", 5, "7", ["1", "2", "", "", "", "7"], 5],
  ["digit", 2, "481516", [..."481516"], 5],
  ["lastDigit", 1, "2481 516", [..."481516"], 5],
  ["spread", 0, "1148151", [..."148151"], 5],
  ["digit", 0, "148151, valid for 5 minutes", [..."148151"], 5],
] as const)("%s: box %d takes %j", (typing, index, typed, value, focus) => {
  // Six digits replace the whole code whichever box takes them: "48 15-16" in box 2 fills from box
  // 0. Fewer are spread from the box itself, so "27" in box 1 fills boxes 1 and 2 counted from 0,
  // with 7 replacing the 2 and the focus never passing box 5.
  expect(typeCode(code, index, typed, typing)).toEqual({ value, focus });
});

test("a code typed over another moves on at a digit that stays the same", () => {
  const Code = () => {
    const [value, setValue] = useState(["1", "2", "3"]);
    return <CodeField label="PIN" value={value} onChange={setValue} />;
  };
  render(<Code />);
  const boxes = screen.getAllByRole<HTMLInputElement>("textbox");
  boxes[0]?.focus();
  // Each digit goes to whichever box has the focus by then. The 2 equals what its box already
  // holds, an edit for which React fires no `onChange`; if the focus stayed there, the 3 would
  // land in the same box and give "733".
  for (const digit of "723") fireEvent.input(document.activeElement as Element, { target: { value: digit } });
  expect(boxes.map(({ value }) => value).join("")).toBe("723");
});

test("Backspace in an empty box goes back and clears nothing", () => {
  const Code = () => {
    const [value, setValue] = useState(() => emptyCode(4));
    return <CodeField label="PIN" value={value} onChange={setValue} />;
  };
  render(<Code />);
  const boxes = screen.getAllByRole<HTMLInputElement>("textbox");
  fireEvent.input(boxes[0] as HTMLInputElement, { target: { value: "5" } });
  expect(document.activeElement).toBe(boxes[1]);
  // The 5 has moved the focus to the empty second box, so this key press may only move it back.
  fireEvent.keyDown(boxes[1] as HTMLInputElement, { key: "Backspace" });
  expect(document.activeElement).toBe(boxes[0]);
  expect(boxes[0]?.value).toBe("5");
});
