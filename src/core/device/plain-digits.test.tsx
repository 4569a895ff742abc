/*
 * Types into real form fields and compares what React has read, shown in an output element, with
 * the digits expected. The conversion listens on the document in the capture phase, so it changes
 * the field before React's handlers below it see the event. It is installed once for the whole
 * run, while the rendered fields are removed after each test.
 */
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { type ReactNode, useState } from "react";
import { afterEach, expect, test } from "vitest";
import { PasswordField } from "../ui/fields/PasswordField";
import { TextAreaField } from "../ui/fields/TextAreaField";
import { TextField } from "../ui/fields/TextField";
import { installPlainDigits } from "./plain-digits";

installPlainDigits();
afterEach(cleanup);

type Control = (props: { label: string; value: string; onChange: (value: string) => void }) => ReactNode;

/** Shows what the field has read. */
function Form({ of: Control }: { of: Control }) {
  const [value, setValue] = useState("");
  return (
    <>
      <Control label="Field" value={value} onChange={setValue} />
      <output>{value}</output>
    </>
  );
}

const read = () => screen.getByRole("status").textContent;
const open = (Control: Control) => {
  render(<Form of={Control} />);
  return screen.getByLabelText<HTMLInputElement>("Field");
};

// A digit becomes its distance from its script's zero: Devanagari 0x967 - 0x966 = 1. The Malayalam
// pair tests both ends of the last range. Separators stay, as do "½" and "²", which are not
// decimal digits, and "９", whose script is not listed. The email field has no selection to
// restore.
test.each<[string, Control, typed: string, read: string]>([
  ["Arabic", TextField, "٠١٢٣٤٥٦٧٨٩", "0123456789"],
  ["Persian", TextField, "۱٬۲۵۰.۵۰", "1٬250.50"],
  ["Devanagari", TextField, "१२.५०", "12.50"],
  ["Gujarati", TextAreaField, "GOLD ૫ lots", "GOLD 5 lots"],
  ["Malayalam, the last of them", TextField, "൦൯", "09"],
  ["an email", (props) => <TextField type="email" {...props} />, "asha١@x.in", "asha1@x.in"],
  ["no others", TextField, "½ 7 ² ９", "½ 7 ² ９"],
  ["a password", PasswordField, "१२३", "१२३"],
])("digits that are typed: %s", (_, Control, typed, expected) => {
  fireEvent.input(open(Control), { target: { value: typed } });
  expect(read()).toBe(expected);
});

test("a password that is shown keeps its digits", () => {
  const field = open(PasswordField);
  fireEvent.click(screen.getByRole("button", { name: "Show password" }));
  // The field no longer has the type "password" here, so its data-password mark has to keep it
  // out.
  fireEvent.input(field, { target: { value: "१२३" } });
  expect(read()).toBe("१२३");
});

test("the cursor stays, and a text that is being composed is left alone until it is complete", () => {
  const field = open(TextField);
  fireEvent.input(field, { target: { value: "12३4" } });
  field.setSelectionRange(1, 1);
  fireEvent.input(field, { target: { value: "1५234" }, isComposing: true });
  expect(field.value).toBe("1५234");
  // Setting a field's value can move the cursor, so it is put after the second character to show
  // that it is restored.
  field.setSelectionRange(2, 2);
  // This converts the text and sends another input event, without which React would keep the value
  // it read during composition.
  fireEvent.compositionEnd(field);
  expect([field.value, read(), field.selectionStart]).toEqual(["15234", "15234", 2]);
});
