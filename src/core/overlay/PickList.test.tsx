/*
 * Checks how `SearchList` places its extra top row, before, during and after a search, when that
 * row shares its value with a normal option.
 */
import { fireEvent, render, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { SearchList } from "./PickList";

test("an option that the first row also names keeps a row of its own", () => {
  // The virtualised list renders only rows that fit its height, which is missing where nothing is
  // laid out.
  vi.spyOn(HTMLElement.prototype, "clientHeight", "get").mockReturnValue(400);
  const options = ["asha", "dev", "master"].map((name) => ({ value: name, label: name }));
  const first = { value: "master", label: "My ledger" };
  render(<SearchList options={options} first={first} value="master" onChange={vi.fn()} />);
  const rows = () => screen.getAllByRole("option").map(({ textContent }) => textContent);
  const search = (text: string) =>
    fireEvent.change(screen.getByRole("combobox"), { target: { value: text } });

  expect(rows()).toEqual(["My ledger", "asha", "dev", "master"]);
  // Only "dev" contains the letter among the options; the extra row is not filtered but moves
  // last.
  search("d");
  expect(rows()).toEqual(["dev", "My ledger"]);
  search("");
  expect(rows()).toEqual(["My ledger", "asha", "dev", "master"]);
});
