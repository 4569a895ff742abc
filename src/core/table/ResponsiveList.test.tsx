/*
 * Runs the same two tests against both forms of the list, table and cards, so that they keep
 * behaving alike. Each test calls `show`, which sets the form and the session before it renders
 * `Example`. That component joins the search box, the list state and the expansion around two
 * rows, and the tests then act through clicks and typing.
 */
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, describe, expect, test, vi } from "vitest";
import { OWNER } from "../roles";
import { storeSession } from "../session/testing";
import { useBelow } from "../ui/breakpoints";
import type { Column } from "./columns";
import { useExpansion } from "./expansion";
import { ListSearch } from "./ListSearch";
import { ResponsiveList } from "./ResponsiveList";
import { useList } from "./useList";

// Vitest hoists this call above the imports, so the components get the mocked `useBelow` and the
// window's width plays no part.
vi.mock("../ui/breakpoints");
afterEach(cleanup);

const ROWS = [
  { name: "Asha", amount: 5 },
  { name: "Ravi", amount: 70 },
];
type Row = (typeof ROWS)[number];

const COLUMNS: Column<Row>[] = [
  { key: "name", title: "Name", value: ({ name }) => name },
  { key: "share", title: "Share", roles: OWNER, value: () => "owner only" },
  {
    key: "amount",
    title: "Amount",
    value: ({ amount }) => amount,
    // Adds up the rows it is handed, so the text shows which rows reached the totals: 5 + 70 gives
    // "sum 75".
    total: (rows) => `sum ${rows.reduce((sum, { amount }) => sum + amount, 0)}`,
  },
  {
    key: "edit",
    title: "Action",
    actions: true,
    cell: ({ name }) => <button type="button">Edit {name}</button>,
  },
];

function Example() {
  const list = useList(ROWS, COLUMNS, { search: ({ name }) => [name] });
  const expansion = useExpansion(({ name }: Row) => `About ${name}`);
  return (
    <>
      <ListSearch list={list} />
      <ResponsiveList label="People" list={list} rowKey={({ name }) => name} expansion={expansion} />
    </>
  );
}

describe.each(["table", "cards"])("as %s", (form) => {
  const show = () => {
    vi.mocked(useBelow).mockReturnValue(form === "cards");
    storeSession({ userType: "3" });
    render(<Example />);
  };

  test("shows the role's columns, and totals that follow the search", () => {
    show();
    expect(screen.queryAllByRole("table")).toHaveLength(form === "table" ? 1 : 0);
    expect(screen.queryByText("owner only")).toBeNull();
    screen.getByText("sum 75");
    // The leading space and the capitals must not matter: " RAV" still finds Ravi, whose 70 is
    // then the whole sum.
    fireEvent.change(screen.getByRole("searchbox"), { target: { value: " RAV" } });
    screen.getByText("sum 70");
    expect(screen.queryByText("Asha")).toBeNull();
  });

  test("a click expands its own row, unless it hits a control or the details", () => {
    show();
    fireEvent.click(screen.getByText("Edit Asha"));
    expect(screen.queryByText("About Asha")).toBeNull();
    // `getByText` compares the whole text, so "Asha" matches neither "Edit Asha" nor "About Asha".
    fireEvent.click(screen.getByText("Asha"));
    // If this click reached the row's handler, it would toggle Asha closed and her details would
    // be missing below.
    fireEvent.click(screen.getByText("About Asha"));
    fireEvent.click(screen.getByText("Ravi"));
    expect(screen.getAllByText(/^About/).map(({ textContent }) => textContent)).toEqual([
      "About Asha",
      "About Ravi",
    ]);
  });
});
