/*
 * Checks the sharing broker code at three depths: pure calculations on amounts and percentages,
 * the save and remove actions, and the rendered screens. The action and screen tests get their
 * answers from a stubbed backend, which several of them also use to record what was sent. The
 * session and the device are shared state, so they are set before and emptied after each test.
 * Tests about late or failing answers steer the stub themselves and wait for a visible sign before
 * they check the result.
 */
import { cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { AnswerOf } from "@/core/api/contract";
import { stubBackend } from "@/core/api/testing";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { entryOf, removeSharingBroker, saveSharingBroker } from "./panel/actions";
import { barSegments, mostToGive, readDivision } from "./panel/division";
import SharingBrokerPanel from "./panel/SharingBrokerPanel";
import { keptAmount } from "./report";
import Sharing from "./Sharing";
import SharingBrokerHome from "./SharingBrokerHome";
import { paidAmount, readSharingBrokers, type SharingBroker } from "./sharing-broker";
import { SharingBrokersChip, SharingBrokersInline } from "./summaries";

// vi.mock is hoisted above the imports, so the components get the mocked module although this call
// stands below them.
vi.mock("@/core/ui/breakpoints");
beforeEach(() => storeSession({ userType: "1" }));
// Unmounting comes first, so that no component is still on screen when the device is emptied.
afterEach(() => {
  cleanup();
  emptyDevice();
});

/**
 * One percentage is a string and the other a number, so reading has to accept both.
 */
const RAVI = { id: 31, name: "Ravi Shah", username: "ravi", percent: "1.5", amount: 1234.4 };
const MIRA = { id: 32, name: "Mira", username: "mira", percent: 1, amount: -50 };
/**
 * Of the owner's 10 percent, 1.5 + 1 = 2.5 are given, which leaves 7.5, but only 1.25 more may be
 * given. Tests spread changes over this object, and a changed key replaces its whole value.
 */
const LIST = {
  error: "False",
  owner: { username: "north", role: "master", sharing: 10 },
  brokers: [RAVI, MIRA],
  max: 5,
  total: 2.5,
  free: 1.25,
  can_edit: true,
};
/**
 * getByRole throws on no match and on several, so a press also proves that just one such button is
 * there.
 */
const press = (name: string) => fireEvent.click(screen.getByRole("button", { name }));

// Rounding happens before the sign is turned: 2.5 becomes 3 and shows as "-3", while -2.5 becomes
// -2 and shows as "+2".
test.each([
  [0, "+0"],
  [0.4, "+0"],
  [2.5, "-3"],
  [-2.5, "+2"],
  [123456.4, "-1,23,456"],
])("an amount of %d is %s for the account that pays it", (amount, shown) => {
  expect(paidAmount(amount)).toBe(shown);
});

// Halves go up here too: -2.5 gives -2 and 2.5 gives 3. toBe tells 0 from -0, so the last row also
// demands a plain 0.
test.each([
  [10_000, 12.5, -1250],
  [25, 10, -2],
  [-25, 10, 3],
  [1, 10, 0],
])("of %d at %d percent the account keeps %d", (base, percent, kept) => {
  expect(keptAmount(base, percent)).toBe(kept);
});

test("the summaries name each broker, and leave no trace without one", () => {
  const brokers = readSharingBrokers([RAVI, MIRA]);
  const shown = (view: React.ReactNode) => render(view).container;
  expect(shown(<SharingBrokersInline brokers={brokers} />).textContent).toBe(
    "Sharing brokers: Ravi 1.5% -1,234 · Mira 1% +50",
  );
  // The visible text has the percentages only. The tooltip keeps decimals and the broker's own
  // sign, so -50 stays -50 where the line above shows +50.
  expect(shown(<SharingBrokersChip brokers={brokers} />).firstChild).toMatchObject({
    textContent: "Sharing 2.5%: Ravi 1.5% · Mira 1%",
    title: "Ravi Shah 1.5%: 1,234.4\nMira 1%: -50",
  });
  // A text in place of the list is read as no brokers.
  expect(shown(<SharingBrokersChip brokers={readSharingBrokers("none")} />).innerHTML).toBe("");
});

// Widths are percentages of the owner's sharing: 1.5 of 10 is 15, and 1.5 of 2.5 is 60. Without
// any sharing they are 0, not the result of a division by zero.
test.each<[string, AnswerOf<"sharing_broker_list">, string[]]>([
  ["names only wide segments", {}, ["15 Ravi 1.5%", "10 1%", "75 Left 7.5%"]],
  ["has no rest when all is given", { owner: { sharing: 2.5 } }, ["60 Ravi 1.5%", "40 Mira 1%"]],
  ["is empty for an owner without sharing", { owner: {} }, ["0 1.5%", "0 1%"]],
])("the bar %s", (_, changes, expected) => {
  const segments = barSegments(readDivision({ ...LIST, ...changes }));
  expect(segments.map(({ width, label }) => `${width} ${label}`)).toEqual(expected);
});

test("an edited broker's own percentage is free to give again", () => {
  const division = readDivision(LIST);
  // 1.25 is free, and the first broker's own 1.5 comes on top: 2.75.
  expect([mostToGive(division), mostToGive(division, division.brokers[0])]).toEqual([1.25, 2.75]);
});

test("nothing is sent without the right to edit", async () => {
  const backend = vi.fn();
  stubBackend(backend);
  await expect(removeSharingBroker(readDivision({ ...LIST, can_edit: false }), 31)).rejects.toThrow("upline");
  // The rejection alone could also come from an answer; this proves that it was decided before any
  // request.
  expect(backend).not.toHaveBeenCalled();
});

test.each([
  ["a new name keeps the percentage", { name: "Mira Rao" }, { name: "Mira Rao", percent: "3" }],
  ["a new percentage keeps the name", { percent: "2" }, { name: "Mira S", percent: "2" }],
])("%s that a colleague has set since the form was opened", async (_, typed, expected) => {
  const sent: [string, Fields][] = [];
  stubBackend((operation, fields) => {
    sent.push([operation, fields]);
    return { ...LIST, brokers: [{ ...MIRA, name: "Mira S", percent: 3 }] };
  });
  // This is the state when the form was opened: name "Mira", percent 1. The stub already answers
  // with "Mira S" and 3.
  const [, edited] = readDivision(LIST).brokers;
  await saveSharingBroker(
    "3",
    { ...entryOf(edited), ...typed },
    "",
    edited && { id: edited.id, opened: entryOf(edited) },
  );
  // Only the typed field differs from the opened entry, so the other one is taken from the fresh
  // list.
  expect(sent.at(-1)).toMatchObject(["sharing_broker_save", { sb_id: 32, sb_username: "mira", ...expected }]);
  // No broker in the stub's list has id 99, as if it had been removed while its form was open.
  const removed = { ...readSharingBrokers([RAVI])[0], id: 99 } as SharingBroker;
  await expect(
    saveSharingBroker("3", entryOf(removed), "", { id: removed.id, opened: entryOf(removed) }),
  ).rejects.toThrow("removed meanwhile");
});

test("another owner drops the list and the open confirmation at once", async () => {
  // The second owner's answer never arrives, so the old content has to go without waiting for it.
  stubBackend((_, { owner_id }) => (owner_id === "3" ? LIST : new Promise(() => {})));
  const { rerender } = render(<SharingBrokerPanel user_id="3" />);
  fireEvent.click(await screen.findByLabelText("Remove Mira"));
  await screen.findByText("Remove Mira?");
  rerender(<SharingBrokerPanel user_id="4" />);
  expect(screen.queryByText(/Mira/)).toBeNull();
});

test("a save that ends late does not close the next form", async () => {
  const requests: [string, Fields][] = [];
  // Replaced by the resolver of the save's promise, which lets the test choose when the save ends.
  let respond = (_: Fields) => {};
  stubBackend((operation, fields) => {
    requests.push([operation, fields]);
    return operation.endsWith("list") ? LIST : new Promise((resolve) => (respond = resolve));
  });
  render(<SharingBrokerPanel user_id="3" />);
  fireEvent.click(await screen.findByLabelText("Edit Mira"));
  // The maximum in the label is the free 1.25 plus this broker's own 1.
  fireEvent.change(await screen.findByLabelText("Share % (max 2.25%)"), { target: { value: "2.2" } });
  press("Save");
  // The list is requested on load and again before saving, so the save is the third request. Once
  // it is recorded, `respond` is the real resolver.
  await waitFor(() => expect(requests).toHaveLength(3));
  expect(requests[2]?.[1]).toMatchObject({ owner_id: "3", sb_id: 32, sb_password: "", percent: "2.2" });
  fireEvent.click(screen.getByText("Close"));
  press("Add");
  respond({ error: "False" });
  // The fourth request shows that the late answer was handled; before that, an open form would
  // prove nothing.
  await waitFor(() => expect(requests).toHaveLength(4));
  expect(screen.getByText("Add sharing broker")).toBeTruthy();
});

test("after a failed load the report keeps its own week's label", async () => {
  let isDown = false;
  stubBackend((_, { week }) =>
    isDown ? { error: "True" } : { error: "False", week: { label: `W${week}` } },
  );
  render(<Sharing />);
  await screen.findByText("W0 (this week)");
  press("Previous week");
  await screen.findByText("W1");
  isDown = true;
  press("Next week");
  await screen.findByText("Could not load");
  // "Next week" asked for week 0 and failed, so the label still belongs to the report that did
  // load.
  expect(screen.getByText("W1")).toBeTruthy();
});

test("the home of a sharing broker without weeks still has its header", async () => {
  // Replaces the session from beforeEach. The answer's `me` has no name, so the heading has to
  // come from here.
  storeSession({ userType: "6", username: "ravi" });
  stubBackend(() => ({ error: "False", me: { percent: 2 }, owner: { username: "north" }, weeks: [] }));
  render(<SharingBrokerHome />);
  await screen.findByText("Past weeks");
  expect(screen.getByRole("heading", { name: "ravi" })).toBeTruthy();
  expect(screen.getByRole("button", { name: "Log out" })).toBeTruthy();
  expect(screen.queryByText("This week P/L")).toBeNull();
});
