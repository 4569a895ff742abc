/*
 * Checks how ticks become quotes: first `mergeTick` on plain objects, then the way from a tick on
 * a fake channel, through its symbol's stream, to the listeners in an animation frame. The tests
 * share that channel and the streams and earlier quotes of the module, so the watches are stopped
 * and the cleanup runs the timers that close their streams. The last test relies on the one that
 * leaves a stored quote for symbol 9.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { getSocket, openChannel } from "./channel";
import { lastKnownQuote, lastQuote, mergeTick, watchQuote } from "./quotes";
import { openTestChannel } from "./testing";

const known = { Bid: 100, Ask: 101, LTP: 100.5, Timestamp: "01-01-2026 10:00:00" };

test.each([
  ["keeps what a partial tick leaves out", { LTP: "100.75" }, { ...known, LTP: 100.75 }],
  [
    "takes an empty side for what it is, and keeps its last price",
    { Bid: 0, LTP: 100.6 },
    { ...known, Bid: 0, lastBid: 100, LTP: 100.6 },
  ],
  ["ignores a tick without any price", { Bid: 0, Ask: 0, LTP: 0 }, known],
  ["never takes 0 for a last price", { Bid: 99, LTP: 0 }, { ...known, Bid: 99 }],
  ["reads the last price under its other name", { Ltp: 102 }, { ...known, LTP: 102 }],
  ["drops what is no number", { Bid: "n/a", High: null, Timestamp: "" }, known],
])("%s", (_, tick, expected) => {
  // A copy, since `mergeTick` changes its first argument and `known` serves all rows.
  const quote = { ...known };
  mergeTick(quote, tick);
  expect(quote).toEqual(expected);
});

const channel = await openTestChannel();

beforeEach(() => {
  vi.useFakeTimers();
});

afterEach(() => {
  // Closes the remaining streams, so that the next test starts without any.
  vi.runAllTimers();
  // Empties the record, which by now also holds the `stoprate` messages of those streams.
  channel.sent();
});

test("requests a symbol once for any number of listeners, and calls each once a frame", () => {
  const views = [vi.fn(), vi.fn()] as const;
  // Streams are keyed by the id as text, so 7 and "7" share one, and the request carries the id of
  // the first caller.
  const stops = [watchQuote(7, views[0]), watchQuote("7", views[1])];
  expect(channel.sent()).toEqual([["giverate", 7]]);

  channel.say("trade7", { Bid: 100, Ask: 101 });
  channel.say("trade7", { LTP: 100.5 });
  expect(views[0]).not.toHaveBeenCalled();
  vi.advanceTimersToNextFrame();
  for (const view of views) expect(view.mock.calls).toEqual([[{ Bid: 100, Ask: 101, LTP: 100.5 }]]);

  // The next tick is merged into a copy, so a quote that was already handed out keeps its bid of
  // 100.
  const seen = lastQuote(7);
  channel.say("trade7", { Bid: 99 });
  expect(seen?.Bid).toBe(100);
  for (const stop of stops) stop();
});

test("requests again after a reconnection and when the window is shown again", () => {
  const stops = [watchQuote(0, vi.fn()), watchQuote(8, vi.fn())];
  const everything = [
    ["giverate", 0],
    ["giverate", 8],
  ];
  expect(channel.sent()).toEqual(everything);
  channel.say("connect");
  expect(channel.sent()).toEqual(everything);
  document.dispatchEvent(new Event("visibilitychange"));
  expect(channel.sent()).toEqual(everything);
  for (const stop of stops) stop();
});

test("ends a stream only when its last view has been gone for a while", () => {
  const stop = watchQuote(9, vi.fn());
  const stopOther = watchQuote(9, vi.fn());
  stop();
  vi.advanceTimersByTime(5000);
  stopOther();
  vi.advanceTimersByTime(500);
  // Comes back 500 ms into the grace of 1500 ms, which cancels the closing.
  const stopReturned = watchQuote(9, vi.fn());
  vi.advanceTimersByTime(5000);
  expect(channel.sent()).toEqual([["giverate", 9]]);

  stopReturned();
  vi.advanceTimersByTime(5000);
  expect(channel.sent()).toEqual([["stoprate", 9]]);
});

test("the last quote of a symbol without views is known, but not as a live one", () => {
  const stop = watchQuote(9, vi.fn());
  channel.say("trade9", { Bid: 100 });
  stop();
  vi.advanceTimersByTime(5000);
  // The old stream is closed and its quote set aside; the new one begins empty, so Ask 102 arrives
  // without the old bid.
  const stopReturned = watchQuote(9, vi.fn());
  expect([lastQuote(9), lastKnownQuote(9)]).toEqual([undefined, { Bid: 100 }]);
  channel.say("trade9", { Ask: 102 });
  vi.advanceTimersToNextFrame();
  expect(lastKnownQuote(9)).toEqual({ Ask: 102 });
  stopReturned();
});

test("spreads a burst over several frames, and a busy symbol cannot keep the others waiting", () => {
  let now = 0;
  const clock = vi.spyOn(performance, "now").mockImplementation(() => now);
  const delivered: number[] = [];
  const stops = [1, 2, 3].map((id) =>
    watchQuote(id, () => {
      delivered.push(id);
      // One listener uses up far more than the frame's budget of 1.5 ms, so each frame serves a
      // single symbol.
      now += 10;
    }),
  );
  for (const id of [1, 2, 3]) channel.say(`trade${id}`, { LTP: 100 });
  vi.advanceTimersToNextFrame();
  expect(delivered).toEqual([1]);

  // Symbol 1 queues again behind 2 and 3, which are still waiting.
  channel.say("trade1", { LTP: 101 });
  for (let frame = 0; frame < 5; frame++) vi.advanceTimersToNextFrame();
  expect(delivered).toEqual([1, 2, 3, 1]);
  clock.mockRestore();
  for (const stop of stops) stop();
});

test("a brand change drops the last quotes, also in a hidden window", async () => {
  vi.useRealTimers();
  // A hidden window gets its next animation frame when it is shown.
  let show = () => {};
  vi.stubGlobal("requestAnimationFrame", (frame: () => void) => {
    show = frame;
    // Must not be 0, which means that no frame is requested.
    return 1;
  });
  const stop = watchQuote(7, vi.fn());
  channel.say("trade7", { Bid: 100, Ask: 101 });
  openChannel("http://another.test");
  await vi.waitUntil(getSocket);
  expect([lastKnownQuote(7), lastKnownQuote(9)]).toEqual([undefined, undefined]);
  channel.say("trade7", { Bid: 50 });
  // The frame requested before the change is still pending, and it delivers the new quote.
  show();
  expect(lastQuote(7)).toEqual({ Bid: 50 });
  vi.unstubAllGlobals();
  // Fake again before `stop`, so that the cleanup can run the close timer it starts.
  vi.useFakeTimers();
  stop();
});
