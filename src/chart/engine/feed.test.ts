/*
 * Drives the candle feed through a test channel and checks the list it hands to its subscriber.
 * Histories, bar updates and quotes are sent in as the server would send them. The latest list and
 * the unsubscribe function are shared by all tests, and the clean-up after each one ends the
 * subscription.
 */
import { afterEach, beforeAll, expect, test, vi } from "vitest";
import type { CandleFields } from "@/core/channel/events";
import { openTestChannel } from "@/core/channel/testing";
import { type Candle, readHistory } from "./candles";
import { subscribeToCandles } from "./feed";
import { timeframeOf } from "./timeframes";

let channel: Awaited<ReturnType<typeof openTestChannel>>;
let candles: readonly Candle[];
/**
 * Does nothing at first, so the clean-up also works after a test that never subscribes.
 */
let unsubscribe = () => {};
let lastId = 0;

beforeAll(async () => {
  channel = await openTestChannel();
});
afterEach(() => {
  unsubscribe();
  // Reading the sent messages also empties the record, so the next test sees only its own.
  channel.sent();
  vi.restoreAllMocks();
});

const bar = (time: number, close: number): Candle => ({
  time,
  open: close,
  high: close,
  low: close,
  close,
  volume: 0,
});

/** Returns the function that answers the latest request for candles. */
const historyRequest = () =>
  channel.sent().findLast(([event]) => event === "get_candles")?.[2] as (answer: unknown) => void;

/** Each test charts another symbol, since the quote hub remembers a symbol's last quote. */
function subscribe(timeframe: string, id = String(++lastId)) {
  unsubscribe = subscribeToCandles(id, timeframeOf(timeframe), (list) => {
    candles = list;
  });
  return id;
}

async function tick(id: string, quote: object, now = 0) {
  // `now` is in seconds and the clock in milliseconds.
  vi.spyOn(Date, "now").mockReturnValue(now * 1000);
  channel.say(`trade${id}`, quote);
  // Ticks reach the list with the next display frame, so the checks have to wait for one.
  await new Promise(requestAnimationFrame);
}

test("a history is sorted, completed, and rid of duplicates and damaged candles", () => {
  const history = [
    { time: 120, close: 5, high: 4, low: 0, vol: "7" },
    bar(60, 1),
    { time: "x", close: 1 },
    bar(180, 0),
    null,
    bar(60, 2),
  ];
  // Of the two candles at 60 the later one, with close 2, stays. The one at 120 has its high
  // raised from 4 to its close of 5, and its open and low fall back to 5. A time of "x", a close
  // of 0 and null are dropped.
  expect(readHistory(history as CandleFields[])).toEqual([bar(60, 2), { ...bar(120, 5), volume: 7 }]);
});

test("updates replace or append; older ones and those of another chart are dropped", () => {
  const symbol_id = subscribe("1m");
  historyRequest()({ data: [bar(60, 1), bar(120, 2)] });
  for (const update of [
    { candle: bar(60, 9) },
    { candle: bar(120, 3), timeframe: "1m" },
    { candle: bar(180, 4) },
    { candle: bar(240, 9), timeframe: "5m" },
    { candle: bar(240, 9), symbol_id: 999 },
    {},
  ])
    channel.say("candle_update", { symbol_id, ...update });
  // Close 3 replaced the bar at 120 and 180 was appended. The update for 60 came too late, and
  // those at 240 name another timeframe or symbol.
  expect(candles).toEqual([bar(60, 1), bar(120, 3), bar(180, 4)]);
});

test("a tick opens the first bar and moves the last, unless that is long over", async () => {
  const id = subscribe("1m");
  // Second 75 lies in the minute that starts at 60, so the first bar opens there.
  await tick(id, { LTP: 10 }, 75);
  await tick(id, { LTP: 12 }, 130);
  // Second 240 is 180 seconds after the bar's start, more than the two bar lengths allowed, so the
  // price of 99 is ignored. At second 130 the distance was only 60.
  await tick(id, { LTP: 99 }, 240);
  expect(candles).toEqual([{ ...bar(60, 10), high: 12, close: 12 }]);
});

test.each(["1m", "1W"])(
  "a bar of %s keeps a high and a low between two frames, and its last price, until its chart goes",
  async (timeframe) => {
    const id = subscribe(timeframe);
    historyRequest()({ data: [bar(60, 10)] });
    vi.spyOn(Date, "now").mockReturnValue(75_000);
    const tick = (LTP: number) => channel.say(`trade${id}`, { LTP });
    // All five prices arrive before a frame passes. 15 and 8 must still show as high and low,
    // while 0 and -1 must leave no trace.
    for (const price of [15, 8, 0, -1, 11]) tick(price);
    // Arrives while the ticks still wait for their frame; they must end up in the bar at 60 and
    // not in this new one.
    channel.say("candle_update", { symbol_id: id, candle: bar(120, 9) });
    await new Promise(requestAnimationFrame);
    const seen = [{ ...bar(60, 10), high: 15, low: 8, close: 11 }, bar(120, 9)];
    expect(candles).toEqual(seen);
    unsubscribe();
    tick(99);
    expect(candles).toEqual(seen);
  },
);

test("a new day's quote opens its own bar and leaves yesterday's alone", async () => {
  // 18:30 UTC is midnight in the exchange's zone, so this is the start of the 5 March bar, the
  // date the quote carries.
  const today = Date.parse("2025-03-04T18:30Z") / 1000;
  const yesterday = { ...bar(today - 86_400, 10), volume: 500 };
  const id = subscribe("1D");
  historyRequest()({ data: [yesterday] });
  await tick(id, { LTP: 20, Open: 18, High: 19, Timestamp: "05-03-2025 09:15:00" }, today + 33_300);
  // The reported high of 19 lies below the last price, so 20 counts. The quote has no low, and the
  // lower of open and close, 18, takes its place.
  expect(candles).toEqual([yesterday, { time: today, open: 18, high: 20, low: 18, close: 20, volume: 0 }]);
});

test("a late history of the previous timeframe is dropped", () => {
  const symbol_id = subscribe("1m");
  // Holds back the answer to the first request so that it can arrive after the switch to another
  // timeframe.
  const answerLate = historyRequest();
  unsubscribe();
  expect(channel.sent()).toEqual([["leave_chart", { symbol_id, timeframe: "1m" }]]);
  subscribe("5m", symbol_id);
  historyRequest()({ data: [bar(300, 5)] });
  answerLate({ data: [bar(60, 1)] });
  expect(candles).toEqual([bar(300, 5)]);
});

test("a reconnection joins again and fills the gap", () => {
  const symbol_id = subscribe("1m");
  historyRequest()({ data: [bar(60, 1)] });
  channel.say("disconnect");
  channel.say("connect");
  // The last three messages, in order: the chart is joined, the quote is asked for, and then the
  // history that closes the gap.
  const sent = channel.sent().slice(-3);
  expect(sent).toEqual([
    ["join_chart", { symbol_id, timeframe: "1m" }],
    ["giverate", symbol_id],
    ["get_candles", { symbol_id, timeframe: "1m", limit: 1000 }, expect.any(Function)],
  ]);
  const answer = sent[2]?.[2] as (answer: unknown) => void;
  answer({ data: [bar(60, 1), bar(120, 2), bar(180, 3)] });
  // The bar at 60 is in both histories but counts once.
  expect(candles).toHaveLength(3);
});
