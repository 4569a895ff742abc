/*
 * Drives `Gestures` with plain pointer objects, without a DOM, and checks what reaches the
 * viewport and the event mocks. Each test calls `setUp` for its own view, so no drag or zoom
 * carries over. The fixed geometry makes the expected prices simple to work out from y.
 */
import { afterEach, expect, test, vi } from "vitest";
import { Gestures } from "./gestures";
import type { TradeLine } from "./trade-lines";
import { type ChartViewport, createViewport, type Scene } from "./viewport";

/**
 * One object serves every test, as a line drag keeps its price in `view.drag` and never writes to
 * the line.
 */
const LINE = { kind: "order", id: "1", price: 150 } as TradeLine;

/** A plot 800 wide in which y = 6 + 4 × (200 − price), with a trade line at 150. */
function setUp(scene: Partial<Scene> = {}) {
  const view: ChartViewport = {
    ...createViewport(),
    width: 878,
    height: 436,
    range: { min: 100, max: 200 },
    boxes: [{ line: LINE, left: 280, y: 206 }],
    candles: Array.from({ length: 50 }, (_, i) => ({
      time: i * 60,
      open: 1,
      high: 1,
      low: 1,
      close: 1,
      volume: 0,
    })),
  };
  // Bare mocks: nothing reacts to an event, so a dropped line still stands at 150 for the next
  // drag.
  const events = { onPlace: vi.fn(), onMenu: vi.fn(), onCloseLine: vi.fn(), onDropLine: vi.fn() };
  const invalidate = vi.fn();
  const gestures = new Gestures({
    view,
    events,
    invalidate,
    scene: { seconds: 60, tick: 0.5, digits: 2, ...scene } as Scene,
  });
  // Press, one move and release at the end point; with equal points it is a click.
  const drag = (from: [number, number], to: [number, number]) => {
    gestures.press(mouse(...from));
    gestures.move(mouse(...to));
    gestures.release(mouse(...to));
  };
  return { view, events, invalidate, gestures, drag };
}

const mouse = (x: number, y: number) => ({ x, y, id: 1, isTouch: false });
/**
 * The default id differs from the mouse's, and a second finger needs an id of its own, because
 * touches are tracked by id.
 */
const finger = (x: number, y: number, id = 2) => ({ x, y, id, isTouch: true });

afterEach(() => vi.useRealTimers());

test.each([
  [180, 10],
  [700, 40],
  [0, -7],
])("a pan from x 100 to %d scrolls to offset %d", (x, offset) => {
  const { view, drag } = setUp();
  // At 8 pixels a bar, 80 pixels give 10 bars. The other two rows run into the limits for 50
  // candles: 75 bars are cut to 40, and -12.5 to -7.
  drag([100, 50], [x, 50]);
  expect(view.offset).toBe(offset);
});

test("dragging the price axis stretches the range, and a double click returns to automatic", () => {
  const { view, drag, gestures } = setUp();
  drag([820, 50], [820, 230]);
  expect(view).toMatchObject({ auto: false, range: { max: expect.closeTo(150 + 50 * Math.E) } });
  gestures.doubleClick(mouse(820, 50));
  expect(view.auto).toBe(true);
});

test("a moving pointer leaves the plot unpainted", () => {
  const { view, gestures, invalidate } = setUp();
  gestures.move(mouse(100, 208));
  expect(view.hover).toBe(LINE);
  // The exact list of calls also proves that no "plot" repaint was asked for.
  expect(invalidate.mock.calls).toEqual([["overlay"]]);
});

test("a line is dropped at a price on the tick, and closed by its square", () => {
  const { events, drag } = setUp();
  // y 206 is 150 again, the line's own price, so this drag reports nothing.
  drag([600, 208], [600, 206]);
  // y 246.7 is 139.825, which the tick of 0.5 turns into 140.
  drag([600, 208], [600, 246.7]);
  drag([290, 206], [290, 300]);
  expect(events.onDropLine.mock.calls).toEqual([[LINE, 140]]);
  expect(events.onCloseLine.mock.calls).toEqual([[LINE]]);
});

test("a tool places its anchor off the tick, and only in the main plot", () => {
  const { events, drag } = setUp({ tool: "trend" });
  // y 207 is 149.75, between two ticks, and must come through unchanged.
  drag([716, 207], [716, 207]);
  drag([716, 420], [716, 420]);
  expect(events.onPlace.mock.calls).toEqual([[{ t: 49 * 60, p: 149.75 }]]);
});

test("a pinch zooms within limits, and ends with the first finger lifted", () => {
  const { view, gestures } = setUp();
  gestures.press(finger(100, 50));
  gestures.press(finger(200, 50, 3));
  // The spread grows from 100 to 690, which would make bars of 55.2 pixels; the limit is 48.
  gestures.move(finger(790, 50, 3));
  expect(view.barW).toBe(48);
  gestures.move(finger(300, 50, 3));
  gestures.release(finger(100, 50));
  // One finger is left and has no drag, so this move must neither zoom nor pan.
  gestures.move(finger(700, 50, 3));
  expect(view).toMatchObject({ barW: 16, offset: 0 });
});

test.each([
  [5, 1],
  [9, 0],
])("a long press that moved %d pixels opens %d menus", (distance, count) => {
  vi.useFakeTimers();
  const { events, gestures } = setUp();
  gestures.press(finger(100, 46));
  gestures.move(finger(100 + distance, 46));
  vi.advanceTimersByTime(550);
  // y 46 is a price of 190. The finger may stray 8 pixels, so 5 keeps the menu and 9 cancels it.
  expect(events.onMenu.mock.calls.map(([, price]) => price)).toEqual(Array(count).fill(190));
});
