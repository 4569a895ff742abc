/*
 * Checks netting together with the rounding to cents, without a broker. `run` plays a list of
 * fills through `net` and `toBookedCents`, handing the remaining position and the rounding
 * remainder from one fill to the next, and the tests compare what is left and what was booked.
 */
import { expect, test } from "vitest";
import { toBookedCents } from "./money.ts";
import { type Fill, net } from "./netting.ts";

const buy = (qty: number, rate: number): Fill => ({ buy_sell: 0, qty, rate });
const sell = (qty: number, rate: number): Fill => ({ buy_sell: 1, qty, rate });

/** Applies fills in order and returns the remaining position and the booked result in cents. */
function run(fills: Fill[], digit = 2, conversion = 1) {
  let held: Fill | undefined;
  let gain = 0;
  // Plays the part of a position's `carry`. An adding fill has a gain of 0 and passes it on
  // unchanged.
  let carried = 0;
  for (const fill of fills) {
    const netting = net(held, fill, digit);
    held = netting.left;
    const { cents, carry } = toBookedCents(netting.gain, conversion, carried);
    carried = carry;
    gain += cents;
  }
  return { held, gain };
}

// Each row gives a title, the fills, the position that must remain and the result in cents. In the
// reversal, 10 units gain 1 each, which is 1000 cents, and the other 15 open a short at 101.
test.each([
  ["a first buy", [buy(75, 24_300.05)], { buy_sell: 0, qty: 75, rate: 24_300.05 }, 0],
  ["buys add up", [buy(10, 100), buy(30, 104)], { buy_sell: 0, qty: 40, rate: 103 }, 0],
  ["an average is rounded", [buy(1, 76_689), buy(2, 76_689.1)], { qty: 3, rate: 76_689.0667 }, 0],
  ["a sell reduces", [buy(10, 100), sell(4, 110)], { buy_sell: 0, qty: 6, rate: 100 }, 4000],
  ["a sell closes", [buy(10, 100), sell(10, 99.5)], undefined, -500],
  ["a sell reverses", [buy(10, 100), sell(25, 101)], { buy_sell: 1, qty: 15, rate: 101 }, 1000],
  ["a buy reduces a short", [sell(10, 100), buy(4, 90)], { buy_sell: 1, qty: 6, rate: 100 }, 4000],
  ["a buy reverses a short", [sell(0.2, 2640.5), buy(0.3, 2641)], { buy_sell: 0, qty: 0.1, rate: 2641 }, -10],
])("%s", (_, fills, left, gain) => {
  const result = run(fills);
  expect(result.gain).toBe(gain);
  // A partial match, since a row may leave out a field, as the one on averages does with the side.
  if (left) expect(result.held).toMatchObject(left);
  else expect(result.held).toBeUndefined();
});

// The average of 70.33 / 7 is rounded to 10.0471. The three sales then book 19, -6 and -5 cents,
// which is 8, the same as 7041 - 7033.
test("a position closed in parts books exactly the proceeds minus the cost", () => {
  const fills = [buy(1, 10.01), buy(2, 10.02), buy(4, 10.07), sell(3, 10.11), sell(1, 9.99), sell(3, 10.03)];
  expect(run(fills)).toEqual({ held: undefined, gain: 3033 + 999 + 3009 - (1001 + 2004 + 4028) });
});

// Rounding to cents before converting at 84 would book 50,316 - 16,884 = 33,432 instead of 33,474.
test("parts of a cent count once they are converted", () => {
  const bitcoin = [buy(0.05, 96_500.37), sell(0.03, 96_700.11), sell(0.02, 96_400.01)];
  expect(run(bitcoin, 2, 84)).toEqual({ held: undefined, gain: 33_474 });
});

// In floating point 0.1 + 0.2 is slightly more than 0.3, so without the rounding in `units` a tiny
// position would stay open.
test("fractional lots close without a remainder", () => {
  expect(run([buy(0.1, 5), buy(0.2, 5), sell(0.3, 5)]).held).toBeUndefined();
});
