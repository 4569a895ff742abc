/*
 * Sends quotes through a test channel and checks the text and data attributes that live prices and
 * changes write to their element. Each step is a tick followed by one animation frame, and fake
 * timers measure how long a flash lasts. The cases cover the fallback between prices, the flash
 * styles, values that are kept when a quote brings 0, and the slower pace behind a cover.
 */
import { cleanup, render, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { openTestChannel } from "../channel/testing";
import { useCoverScreen } from "./covered";
import { LiveChange, LivePrice } from "./LivePrice";

const channel = await openTestChannel();
beforeEach(() => {
  vi.useFakeTimers();
});
// Views are unmounted first, then the timers that remain run out, so no work is left over for the
// next test.
afterEach(() => {
  cleanup();
  vi.runAllTimers();
});

/**
 * Figures are checked only after the next frame, when the quote has reached them.
 */
const tick = (quote: object) => {
  channel.say("trade3", quote);
  vi.advanceTimersToNextFrame();
};
const show = (view: React.ReactElement) => render(view).container.firstElementChild as HTMLElement;

test("a closing price falls back to the last price and shows for a second which way it went", () => {
  const cell = show(<LivePrice symbolId={3} side="sell" flash="text" />);
  expect(cell.textContent).toBe("--");
  tick({ Ask: 0, LTP: 101.5 });
  expect(cell.textContent).toBe("101.5");
  // An ask equal to the last price already shown is no move, so nothing is marked.
  tick({ Ask: 101.5 });
  expect(cell.dataset.moved).toBeUndefined();
  tick({ Ask: 101.25 });
  expect([cell.textContent, cell.dataset.moved]).toEqual(["101.25", "down"]);
  tick({ Bid: 101 });
  expect(cell.dataset.moved).toBe("down");
  vi.advanceTimersByTime(1000);
  expect(cell.dataset.moved).toBeUndefined();
});

test("a trend flash follows the last price, whichever way the shown price goes", () => {
  const cell = show(<LivePrice symbolId={3} price="Bid" flash="trend" />);
  tick({ Bid: 100, Ltp: 100 });
  // The first value counts as a rise from 0 with this flash.
  expect(cell.dataset.moved).toBe("up");
  tick({ Bid: 101, Ltp: 99 });
  expect([cell.textContent, cell.dataset.moved]).toEqual(["101", "down"]);
  vi.advanceTimersByTime(900);
  // A repeated price starts the second again: the colour is still there 900 ms later and gone
  // after 1,100.
  tick({ Ltp: 99 });
  vi.advanceTimersByTime(900);
  expect(cell.dataset.moved).toBe("down");
  vi.advanceTimersByTime(200);
  expect(cell.dataset.moved).toBeUndefined();
});

test("an equal bid ends the flash of its box at once; a tick without a bid does not", () => {
  const box = show(<LivePrice symbolId={3} price="Bid" digit="2" flash="box" />);
  tick({ Bid: 100 });
  tick({ Bid: 100.5 });
  expect([box.textContent, box.dataset.moved]).toEqual(["100.50", "up"]);
  // This tick must not reach the figure's listener, where an unchanged value would clear the box.
  tick({ Ask: 101 });
  expect(box.dataset.moved).toBe("up");
  tick({ Bid: 100.5 });
  expect(box.dataset.moved).toBeUndefined();
});

test("a bid stays when nobody bids any more, also in a row that is new on screen", () => {
  const cell = show(<LivePrice symbolId={3} price="Bid" />);
  tick({ Bid: 0, Ask: 101, LTP: 100 });
  expect(cell.textContent).toBe("100");
  tick({ Bid: 99.5 });
  tick({ Bid: 0, LTP: 90 });
  tick({ Bid: 0, LTP: 89 });
  // Mounted after the bid fell to 0, this figure can show 99.5 only if the bid is remembered
  // outside the first one.
  const added = show(<LivePrice symbolId={3} price="Bid" />);
  expect([cell.textContent, added.textContent]).toEqual(["99.5", "99.5"]);
});

test("a change needs the close of the day before", () => {
  const change = show(<LiveChange symbolId={3} percent />);
  tick({ LTP: 102 });
  expect(change.textContent).toBe("--");
  tick({ LTP: 102, Previous_Close: 100 });
  expect([change.textContent, change.dataset.sign]).toEqual(["+2.00%", "plus"]);
  // A close of 0 does not replace the known 100, so 99.5 gives -0.50%.
  tick({ LTP: 99.5, Previous_Close: 0 });
  expect([change.textContent, change.dataset.sign]).toEqual(["-0.50%", "minus"]);
});

test("a price behind a cover follows twice a second, and at once when the cover goes", () => {
  const cell = show(<LivePrice symbolId={3} />);
  const cover = renderHook(useCoverScreen);
  tick({ LTP: 7 });
  expect(cell.textContent).toBe("--");
  vi.advanceTimersByTime(500);
  expect(cell.textContent).toBe("7");
  tick({ LTP: 8 });
  // No time passes between this and the check, so removing the cover must itself bring the figure
  // up to date.
  cover.unmount();
  expect(cell.textContent).toBe("8");
  tick({ LTP: 9 });
  expect(cell.textContent).toBe("9");
});
