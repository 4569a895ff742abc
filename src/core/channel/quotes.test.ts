import { expect, test } from "vitest";
import { mergeTick } from "./quotes";

const known = { Bid: 100, Ask: 101, LTP: 100.5, Timestamp: "01-01-2026 10:00:00" };

test.each([
  ["keeps what a partial tick leaves out", { LTP: "100.75" }, { ...known, LTP: 100.75 }],
  ["takes an empty side for what it is", { Bid: 0, LTP: 100.6 }, { ...known, Bid: 0, LTP: 100.6 }],
  ["ignores a tick without any price", { Bid: 0, Ask: 0, LTP: 0 }, known],
  ["never takes 0 for a last price", { Bid: 99, LTP: 0 }, { ...known, Bid: 99 }],
  ["reads the last price under its other name", { Ltp: 102 }, { ...known, LTP: 102 }],
  ["drops what is no number", { Bid: "n/a", High: null, Timestamp: "" }, known],
])("%s", (_, tick, expected) => {
  expect(mergeTick(known, tick)).toEqual(expected);
});
