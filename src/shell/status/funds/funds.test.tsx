/*
 * Renders the footer summary and the balance strip against a stubbed backend and a test channel,
 * and compares the text and sign colour on screen with what the answers and quotes should give.
 * The quotes are sent once, before the tests, and hold for all of them. A test then stores a
 * session, stubs the backend and renders, in that order, so that the first request already finds
 * both in place. Two further tests count requests to check how change notices are throttled.
 */
import { act, cleanup, render, screen, waitFor } from "@testing-library/react";
import { MemoryRouter } from "react-router";
import { afterEach, expect, test, vi } from "vitest";
import type { AnswerOf } from "@/core/api/contract";
import type { PositionFields, ProfileFields } from "@/core/api/records";
import { stubBackend } from "@/core/api/testing";
import { watchQuote } from "@/core/channel/quotes";
import { openTestChannel } from "@/core/channel/testing";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { shownToasts } from "@/core/toast";
import { BalanceStrip } from "../BalanceStrip";
import { FooterPnlSummary } from "./FooterPnlSummary";

const channel = await openTestChannel();

/** A quote with both sides, one with a last price only, and one that has no price yet. */
const QUOTES = {
  1: { Bid: 100, Ask: 101, LTP: 100.5 },
  2: { Bid: 0, LTP: "50" },
  3: { Bid: 0, Ask: 0, LTP: 0 },
};

// The expected results rest on these prices: symbol 1 values a buy at its bid of 100 and a sell at
// its ask of 101, while symbol 2 falls back to its last price of 50.
for (const [id, quote] of Object.entries(QUOTES)) {
  watchQuote(id, () => {});
  channel.say(`trade${id}`, quote);
}

afterEach(() => {
  cleanup();
  emptyDevice();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const logIn = (userType: number, profile: ProfileFields = {}) =>
  storeSession({ userType: String(userType), userdata: JSON.stringify(profile) });

type Figures = AnswerOf<"profit_loss_net">;

/** Figures by label, each prefixed with the colour of its sign. */
function shown(): Record<string, string> {
  // A cell's label is the element after its figure. The net chip has no such sibling and is
  // therefore filed under "Net".
  const cells = [...document.querySelectorAll("[data-figures]")].map((figure) => {
    const label = figure.nextElementSibling?.textContent ?? "Net";
    // Only text colours count. The chip shows its sign by background, so its entry has no prefix,
    // and neither do figures in a neutral tone.
    const sign = /text-(buy|sell)/.exec(figure.className)?.[1];
    return [label, [sign, figure.textContent].filter(Boolean).join(" ")];
  });
  return Object.fromEntries(cells);
}

/**
 * Counts on across all tests, so no two positions in this file share an id.
 */
let positions = 0;
/**
 * With a quantity of 10, a price move of 1 is worth 10.00. `more` is spread last and can override
 * any default.
 */
const position = (
  symbol_id: number,
  buy_sell: unknown,
  rate: unknown,
  more: PositionFields = {},
): PositionFields => ({
  id: ++positions,
  symbol_id,
  buy_sell,
  rate,
  qty: 10,
  type: "nse",
  ...more,
});
/**
 * A gain of 10 dollars becomes 905.00 at this rate; with the 10.00 of a position that is not
 * converted, that makes the 915.00 expected below. Conversion needs `isDollar` to be the number 0,
 * so the text "0" leaves the gain at 10.00.
 */
const dollars = { type: "crypto_future", dollar_rate: "90.5" };

const CLIENT = 4;
const ADMIN = 1;

// First case: (100 - 103) × 10 = -30 live, and 100 - 30 - 10 interest = 60. Second: (108 - 101) ×
// 10 = 70 makes the equity 1,070.10, less a margin of 9,500 leaves -8,429.90, and over a credit of
// 200 gives 535.1%. In whole cents, three results of 0.006 count as 0.01 each and give 0.03, where
// their plain sum would round to 0.02. Upline: half of -40 is -20, so he gains 20, and with his
// booked 50 the net is 70.
test.each<[string, number, Figures, Record<string, string>]>([
  [
    "a client's net is what is booked and live, less his interest",
    CLIENT,
    { booked: "100", weekly_interest: 10, standing: [position(1, 0, 103)] },
    {
      "Booked P/L": "buy 100.00",
      Interest: "sell -10.00",
      "Live P/L": "sell -30.00",
      Net: "Net Profit : 60.00",
    },
  ],
  [
    "money that is not there keeps its minus",
    CLIENT,
    { deposit_current: "1000.10", margin: 9500, credit: 200, standing: [position(1, 1, "108")] },
    { Equity: "1,070.10", "Free Margin": "-8,429.90", "Margin Level": "535.1%" },
  ],
  [
    "figures missing from the response count as 0",
    CLIENT,
    { booked: null, standing: "none" },
    { "Live P/L": "buy 0.00", Equity: "0.00", "Margin Level": "0.0%", Net: "Net Profit : 0.00" },
  ],
  [
    "an account in rupees converts what is quoted in dollars, and that alone",
    CLIENT,
    { isDollar: 0, standing: [position(1, 0, 99, dollars), position(1, 0, 99, { dollar_rate: 90.5 })] },
    { "Live P/L": "buy 915.00" },
  ],
  [
    "any other account converts nothing",
    CLIENT,
    { isDollar: "0", standing: [position(1, 0, 99, dollars)] },
    { "Live P/L": "buy 10.00" },
  ],
  [
    "a position without a price, or of no known side, has no result yet",
    CLIENT,
    { standing: [position(2, 0, 49), position(3, 0, 2500), position(9, 0, 2500), position(1, 2, 1)] },
    { "Live P/L": "buy 10.00" },
  ],
  [
    "every position counts in whole cents, as its row shows it",
    CLIENT,
    { standing: [1, 2, 3].map(() => position(1, 0, 99.9994)) },
    { "Live P/L": "buy 0.03" },
  ],
  [
    "an upline gains what his clients lose",
    ADMIN,
    { booked: -80, sharing: 50, standing: [position(1, 0, 104, { admin_sharing: "50" })] },
    {
      "Booked P/L": "sell -80.00",
      "Self-Booked": "buy 50.00",
      "Live P/L": "sell -40.00",
      "Self P/L": "buy 20.00",
      Net: "Net Profit : 70.00",
    },
  ],
])("%s", async (_, role, answer, expected) => {
  logIn(role);
  stubBackend(() => ({ error: "False", ...answer }));
  render(<FooterPnlSummary />);
  // Only the labels a case names are compared; other cells on screen are ignored.
  await waitFor(() => expect(shown()).toMatchObject(expected));
});

test("a refused reload is toasted and keeps every figure, live ones included", async () => {
  logIn(CLIENT);
  const answers: Figures[] = [
    { error: "False", booked: 5, standing: [position(1, 0, 99)] },
    { error: "True", message: "Busy" },
  ];
  // Answers are used up in order: the first succeeds, the second is refused.
  const asked = vi.fn(() => answers.shift() ?? {});
  stubBackend(asked);
  render(<FooterPnlSummary />);
  await waitFor(() => expect(shown()).toMatchObject({ "Live P/L": "buy 10.00" }));
  await act(async () => channel.say("reload", { id: 7 }));
  await waitFor(() => expect(asked).toHaveBeenCalledTimes(2));
  // Waiting for the toast proves that the refusal has been handled; checked earlier, the figures
  // would be unchanged in any case.
  await waitFor(() => expect(shownToasts.getState()[0]?.message).toBe("Busy"));
  expect(shown()).toMatchObject({ "Booked P/L": "buy 5.00", "Live P/L": "buy 10.00" });
});

test("a stream of notices neither piles up requests nor blocks rendering", async () => {
  logIn(ADMIN);
  let asked = 0;
  let running = 0;
  let mostAtOnce = 0;
  stubBackend(async () => {
    // Each answer books its own ordinal number, so the figure on screen tells which response was
    // rendered last.
    const booked = ++asked;
    mostAtOnce = Math.max(mostAtOnce, ++running);
    await new Promise((resolve) => setTimeout(resolve, 20));
    running--;
    return { error: "False", booked };
  });
  render(<FooterPnlSummary />);
  const booked = () => Number(shown()["Booked P/L"]?.split(" ")[1] ?? 0);
  await waitFor(() => expect(booked()).toBe(1));

  // This notice must cause no request: after 50 ms, well over the 20 ms an answer takes, the count
  // is still 1.
  channel.say("reload", { admin: "8", id: "7" });
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  expect(asked).toBe(1);

  // Notices come about every millisecond, far faster than the answers. The figure must still pass
  // 4 while they keep coming, which fails if reloads wait for silence.
  const storm = setInterval(() => channel.say("reload", { admin: 7 }), 1);
  await waitFor(() => expect(booked()).toBeGreaterThan(4));
  clearInterval(storm);
  const before = asked;
  await waitFor(() => expect(booked()).toBe(asked));
  // Once the notices stop, at most two more requests may start, however many notices came before.
  expect(asked - before).toBeLessThanOrEqual(2);
  expect(mostAtOnce).toBe(1);
});

test("change notices reload the owner's summary every 30 seconds at most", async () => {
  // The fake clock also moves with real time, because `waitFor` would otherwise not get on with
  // its polling.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  logIn(0);
  const asked = vi.fn(() => ({ error: "False" }));
  stubBackend(asked);
  render(<FooterPnlSummary />);
  await waitFor(() => expect(shown()).toHaveProperty("Net"));
  channel.say("reload", { id: 7, admin: 7 });
  // The notice follows right after the first load, so it is held back: nothing at 20 seconds, the
  // second request by 30.
  await act(() => vi.advanceTimersByTimeAsync(20_000));
  expect(asked).toHaveBeenCalledTimes(1);
  await act(() => vi.advanceTimersByTimeAsync(10_000));
  expect(asked).toHaveBeenCalledTimes(2);
});

const wallet = { username: "asha", intraday_sq: 1 };

// A balance other than 0 wins, even a negative one. With 0 or null the credit is shown, ahead of
// the profile's `deposit_total`: 700 and not 500. The profile's figure counts only while no answer
// has been accepted, here because it is refused.
test.each<[string, ProfileFields, Figures, string]>([
  ["the balance", wallet, { credit: 800, deposit_current: "-1234567.5" }, "sell -12,34,567.5"],
  [
    "the credit without a balance",
    { ...wallet, deposit_total: 500 },
    { credit: 700, deposit_current: 0 },
    "buy 700",
  ],
  ["the credit when no balance is sent", wallet, { credit: 800, deposit_current: null }, "buy 800"],
  [
    "the profile's figure until the response arrives",
    { ...wallet, deposit_total: "500" },
    { error: "True" },
    "buy 500",
  ],
  ["nothing", wallet, {}, "sell 0"],
])("the balance strip shows %s", async (_, profile, answer, expected) => {
  logIn(CLIENT, profile);
  stubBackend(() => ({ error: "False", ...answer }));
  render(<BalanceStrip />, { wrapper: MemoryRouter });
  // Looked up once, while class and text are read again on each retry, so the strip has to keep
  // this element when the answer arrives.
  const amount = screen.getByText("Bal:").querySelector("b");
  await waitFor(() =>
    expect(`${/text-(buy|sell)/.exec(amount?.className ?? "")?.[1]} ${amount?.textContent}`).toBe(expected),
  );
});
