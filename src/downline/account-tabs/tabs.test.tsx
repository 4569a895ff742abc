/*
 * Runs the position and trade tabs against a stubbed backend and a test channel that plays the
 * live prices. Most requests are answered from one shared variable, which a test may change
 * halfway to act out a reload, while others put in a stub of their own. Exports are checked
 * through the workbook handed to the mocked save function, so no file is written.
 */
import { cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { watchQuote } from "@/core/channel/quotes";
import { openTestChannel } from "@/core/channel/testing";
import { documentText } from "@/core/documents/columns";
import { saveExcelFile } from "@/core/documents/save";
import { today, week } from "@/core/format/periods";
import { OverlayHost } from "@/core/overlay/OverlayHost";
import * as QuestionDialog from "@/core/overlay/QuestionDialog";
import type { Fields } from "@/core/read";
import { storeSession } from "@/core/session/testing";
import PositionPanel from "./positions/PositionPanel";
import TradeHistoryPanel from "./trades/TradeHistoryPanel";

// Takes the place of the file writers, so `exportWorkbook` can read what they were called with.
vi.mock("@/core/documents/save", () => ({ saveExcelFile: vi.fn(), savePdfFile: vi.fn() }));
// Answers each question at once with a password, so a click on a square-off goes straight to the
// backend. One test brings the real dialog back for a single call.
vi.mock("@/core/overlay/QuestionDialog", () => ({
  askQuestion: vi.fn(async ({ what }: { what: string }) => ({ what, tpassword: "2468" })),
}));

/**
 * Opened once and shared by the tests, so a test that watches a quote has to let go of it.
 */
const channel = await openTestChannel();
const BROKER = { user_id: "7", username: "ravi", name: "Ravi", type: 5 };
let answer: Fields;

beforeEach(() => {
  // The viewer has id 3, unlike the account in the tab. One test below tells the two apart by this
  // id.
  storeSession({ id: "3", userType: "3" });
  // The variable is read at each request and not when the stub is set, so a later assignment
  // counts for the next load.
  stubBackend(() => answer);
});

// Puts the real clock back after the test that fakes the date, and removes stubbed globals.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Finds a summary figure by its label, a `dt`, and reads the element after it. A missing label
 * throws, which `waitFor` takes as a reason to try again.
 */
const figure = (label: string) => screen.getByText(label, { selector: "dt" }).nextElementSibling?.textContent;
const type = (field: HTMLElement, value: string) => fireEvent.change(field, { target: { value } });

/**
 * Clicks the Excel button and returns the latest export as plain data.
 */
function exportWorkbook() {
  fireEvent.click(screen.getByRole("button", { name: "Excel" }));
  const [request] = vi.mocked(saveExcelFile).mock.lastCall ?? [];
  if (!request) throw new Error("Nothing was exported");
  // The summary figures are the fourth row above the table and the totals the second row below it.
  // Without a totals row the cells come out undefined.
  const { columns, rows, above, below } = request.workbook;
  // Keys the cells by column title, so the expectations do not depend on the order of the columns.
  const byTitle = (cells: readonly unknown[]) =>
    Object.fromEntries(columns.map(({ title }, place) => [title, cells[place]]));
  return {
    fileName: request.fileName,
    figures: above?.[3],
    lines: rows.map((row, index) => byTitle(columns.map((column) => documentText(column, row, index)))),
    totals: byTitle([below?.[1]].flat()),
  };
}

/**
 * A `buy_sell` of 0 is a buy, here sent as text, and 1 is a sell. The sharing of 10 makes the self
 * result a tenth of the live one.
 */
const HELD = { user_id: 9, username: "asha", buy_sell: "0", admin_sharing: 10 };
/**
 * The rows name their results differently: `profit_loss` in the first, `pl` and `self_pl` in the
 * second. The first one's 1 has to give way to the live result. No price is sent for the second,
 * so its -5 stays.
 */
const POSITIONS = [
  { ...HELD, id: 1, symbol_id: 11, token: 4711, symbol: "GOLD", qty: 10, rate: 100, profit_loss: 1 },
  { ...HELD, id: 2, token: 12, symbol: "EURUSD", buy_sell: 1, qty: 4, rate: 1.0873, pl: -5, self_pl: -0.5 },
];

test("positions export their live result, or the backend's until a price arrives; a search leaves the total", async () => {
  answer = { error: false, standing: POSITIONS, booked: 20 };
  render(<PositionPanel {...BROKER} />);
  await screen.findByText("Net Qty (B - S) : 2");
  channel.say("trade11", { Bid: 108 });
  // A buy of 10 at 100 with a Bid of 108 gives (108 - 100) × 10 = 80, and a tenth of that is 8.
  await waitFor(() => expect([figure("Total P/L"), figure("Self P/L")]).toEqual(["80.00", "8.00"]));

  const { lines, figures } = exportWorkbook();
  const asha = { User: "asha (#9)", Expiry: "—", "LTT / LUT": "—" };
  const [symbol, result, share] = ["Symbol / Instrument", "MTM P&L", "Self P&L"];
  expect(lines).toMatchObject([
    {
      "Sr. No.": "1",
      ...asha,
      [symbol]: "GOLD",
      Side: "BUY",
      Qty: "10",
      Rate: "100.00",
      [result]: "80.00",
      [share]: "8.00",
    },
    {
      "Sr. No.": "2",
      ...asha,
      [symbol]: "EURUSD",
      Side: "SELL",
      Qty: "4",
      Rate: "1.0873",
      [result]: "-5.00",
      [share]: "-0.50",
    },
  ]);
  // 80 - 5 = 75 and 8 - 0.5 = 7.5; with the 20 booked, the combined result is 75 + 20 = 95.
  expect(figures).toEqual([
    "TOTAL MTM P&L",
    "75.00",
    "TOTAL SELF P&L",
    "7.50",
    "BOOKED P&L",
    "20.00",
    "NET COMBINED P&L",
    "95.00",
  ]);

  // Only EURUSD is left in the list, yet the total must still follow GOLD: (109 - 100) × 10 = 90.
  type(screen.getByPlaceholderText("Search Symbol / Instrument..."), "eur");
  await screen.findByText("Net Qty (B - S) : 1");
  channel.say("trade11", { Bid: 109 });
  await waitFor(() => expect(figure("Total P/L")).toBe("90.00"));
});

test("a position that was closed elsewhere leaves the list when its square-off is refused", async () => {
  answer = { error: "False", standing: POSITIONS };
  stubBackend((operation) => {
    if (operation !== "sq_off") return answer;
    // The answer changes before the refusal goes out, so the row can only disappear if the refused
    // square-off leads to a reload.
    answer = { error: "False", standing: POSITIONS.slice(1) };
    return { error: "True", message: "This position is not open any more." };
  });
  render(<PositionPanel {...BROKER} />);
  fireEvent.click((await screen.findAllByRole("button", { name: "SQ OFF" }))[0] as HTMLElement);
  await waitFor(() => expect(screen.queryAllByRole("button", { name: "SQ OFF" })).toHaveLength(1));
});

test.each([
  ["a client", 4, {}],
  ["a broker", 5, { username: "asha" }],
])("a position of %s without its client's id is not taken for another's", async (_, role, named) => {
  // No `user_id` is given, and in the client's case no username either. The role doubles as the
  // position's id, which the last expectation looks for.
  const gold = { ...named, id: role, symbol_id: 11, symbol: "GOLD", buy_sell: 0 };
  // Another client's position in the same symbol, with a different side, quantity and id, so that
  // a mix-up would show.
  const others = { ...gold, id: 6, username: "meera", buy_sell: 1, qty: 9 };
  const sent = vi.fn();
  let qty = 10;
  stubBackend((operation, { user_id, standing_id }) => {
    if (operation === "sq_off") sent(standing_id);
    // The other position is sent just for the viewer's own id, so a request made with that id in
    // place of the tab's would bring it in.
    return { error: "False", standing: [...(user_id === "3" ? [others] : []), { ...gold, qty }] };
  });
  const { askQuestion } = await vi.importActual<typeof QuestionDialog>("@/core/overlay/QuestionDialog");
  // The real dialog serves this one call, which is why the overlay host is rendered as well.
  vi.mocked(QuestionDialog.askQuestion).mockImplementationOnce(askQuestion);
  render(
    <>
      <OverlayHost />
      <PositionPanel user_id="7" username="asha" name="Asha" type={role} />
    </>,
  );
  const button = await screen.findByRole("button", { name: "SQ OFF" });
  // The quantity falls after the row was drawn with 10. The question must say 4, so it has to come
  // from a fresh load.
  qty = 4;
  fireEvent.click(button);
  await screen.findByText("Square off GOLD (4) for asha?");
  type(screen.getByPlaceholderText("••••••••"), "2468");
  fireEvent.click(screen.getByRole("button", { name: "Confirm & Submit" }));
  await waitFor(() => expect(sent).toHaveBeenCalledExactlyOnceWith(role));
});

test("closing the positions stops only the prices that no other view shows", async () => {
  // Gives the two positions the symbols 21 and 22.
  answer = { error: "False", standing: POSITIONS.map((row) => ({ ...row, symbol_id: row.id + 20 })) };
  // Plays the screen below the workspace, which goes on watching 21 after the tab is closed.
  const stopScreenBelow = watchQuote(21, () => {});
  const { unmount } = render(<PositionPanel {...BROKER} />);
  await screen.findByText("Net Qty (B - S) : 2");
  unmount();
  // Kept outside the retried callback, so stops seen on an earlier try are not lost.
  const stopped: unknown[] = [];
  await waitFor(() => {
    stopped.push(...channel.sent().flatMap(([event, id]) => (event === "stoprate" ? [id] : [])));
    // Waiting for the stop of 22 shows that the tab has let go of its quotes. Only then does the
    // absence of 21 mean anything.
    expect(stopped).toContain(22);
  });
  expect(stopped).not.toContain(21);
  stopScreenBelow();
});

// Interest comes off the gross figure: -500 - 25 = -525. Its own line appears only when it is
// above zero.
test.each([
  [500, 0, ["+500.00", "-40.00", "+460.00"]],
  [-500, 25, ["-525.00", "-40.00", "-460.00"]],
  [0, 0, ["+0.00", "-40.00", "+40.00"]],
])("the trade summary of booked %d with interest %d", async (booked, interest, expected) => {
  // An `error` of "True" beside an empty trade list must show the empty state and the figures, not
  // a failure.
  answer = { error: "True", trade: [], booked, brokerage: 40, weekly_interest: interest };
  render(<TradeHistoryPanel {...BROKER} />);
  await screen.findByText("Empty trade logs register");
  expect(["Gross P&L", "Commission", "M2M P&L"].map(figure)).toEqual(expected);
  expect(screen.queryByText("Interest") !== null).toBe(interest > 0);
});

test("trades fetched in the evening and again the next morning include the new day", async () => {
  // Only the date is faked. With faked timers as well, `waitFor` could not go on polling by
  // itself.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date("2025-03-10T22:00+05:30") });
  const sent = vi.fn();
  stubBackend((_, { end_date }) => {
    sent(end_date);
    return { error: "False", trade: [] };
  });
  render(<TradeHistoryPanel {...BROKER} />);
  // The first load comes with the render, the second from a click on the same evening, the third
  // from a click after the clock has moved to the next morning.
  for (const loads of [1, 2, 3]) {
    await waitFor(() => expect(sent).toHaveBeenCalledTimes(loads));
    await screen.findByText("Empty trade logs register");
    expect(sent.mock.lastCall?.[0] >= today()).toBe(true);
    if (loads === 2) vi.setSystemTime(new Date("2025-03-11T08:00+05:30"));
    fireEvent.click(screen.getByTitle("Fetch Trades"));
  }
  // Another day passes with the tab still open. Focusing the field must raise its `max` to the new
  // day, and the date typed then must survive the blur.
  vi.setSystemTime(new Date("2025-03-12T08:00+05:30"));
  const last = screen.getByLabelText("To");
  fireEvent.focus(last);
  expect(last).toHaveProperty("max", "2025-03-12");
  type(last, "2025-03-12");
  fireEvent.blur(last);
  expect(last).toHaveProperty("value", "2025-03-12");
});

test("after a failed fetch the statement keeps the period of its trades", async () => {
  // The `digit` of 4 is what makes the open rate 1.0800 in the statement and not 1.08.
  const closed = { type: "CLOSED", symbol: "EURUSD", digit: 4, standing_rate: 1.08, rate: 1.0873 };
  answer = { error: "False", trade: [{ ...closed, id: 1, qty: 3, amount: 50, profit_loss: -2 }] };
  render(<TradeHistoryPanel {...BROKER} />);
  await waitFor(() => expect(figure("Total Trades")).toBe("1"));

  // This answer carries no trade list, so it counts as a failed load, and the trades of the
  // earlier one remain.
  answer = { error: "True" };
  type(screen.getByLabelText("From"), "2020-01-01");
  fireEvent.click(screen.getByTitle("Fetch Trades"));
  await screen.findByText("Failed to load trade parameters");

  const { fileName, lines, totals } = exportWorkbook();
  // The name still starts at this week's first day, although the From field now says 2020.
  expect(fileName).toBe(`Trades_ravi_${week().start}_to_${today()}.xlsx`);
  // With a single trade its amounts equal the totals, so both expectations share them. The balance
  // has no total.
  const sums = { Volume: "50.00", Commission: "0.00", "P&L": "-2.00" };
  expect(lines).toMatchObject([
    {
      "Sr. No.": "1",
      User: "—",
      Symbol: "EURUSD",
      Side: "SELL",
      Qty: "3",
      "Open Rate": "1.0800",
      "Execution Rate": "1.0873",
      Balance: "0.00",
      Type: "CLOSED",
      Other: "—",
      Time: "—",
      ...sums,
    },
  ]);
  expect(totals).toMatchObject({ "Sr. No.": "TOTAL", Qty: 3, Balance: undefined, ...sums });
});
