/*
 * Pins down how typed text becomes units and lots, through mode switches, late lot sizes, steps
 * and limits. The helpers `inLots` and `inUnits` build quantities as typed, where the text is all
 * there is. Those that come from `quantityOfUnits`, or from a conversion by `inMode`, also carry
 * exact units, which win over the text. Many of the cases turn on that difference.
 */
import { expect, test } from "vitest";
import {
  amountOf,
  type EntryMode,
  entryModeOf,
  inMode,
  needsLotSize,
  orderQuantity,
  type Quantity,
  quantityOfUnits,
  quantityRefusal,
  quantityWarning,
  shownQuantity,
  steppedQuantity,
} from "./quantity";

const inLots = (text: string): Quantity => ({ mode: "lot", text });
const inUnits = (text: string): Quantity => ({ mode: "qty", text });

/** The `qty_order` that is sent for a typed text. */
function sent(type: string, mode: EntryMode, typed: string, lotSize: number): string | undefined {
  // A text that is no amount gives undefined, so nothing would be sent.
  const amount = amountOf({ mode, text: typed }, lotSize);
  return amount && orderQuantity(type, amount);
}

test.each([
  // type, opens as, lot size, typed units and what they send, typed lots and what they send
  ["nse", "qty", 75, "150", "150", "2", "150"],
  ["nse_cash", "qty", 1, "10", "10", "10", "10"],
  ["fo", "lot", 50, "100", "2", "2", "2"],
  ["mcx", "lot", 100, "300", "3", "0.29", "0.29"],
  ["mcx_options", "lot", 100, "100", "1", "1", "1"],
  ["comex_future", "lot", 100, "50", "50", "0.5", "50"],
  ["crypto_future", "lot", 1, "2", "2", "0.0000006", "0.0000006"],
  ["forex_future", "lot", 100_000, "7000", "7000", "25", "2500000"],
  ["us_stock", "lot", 1, "5", "5", "5", "5"],
  ["sgx", "qty", 2, "4", "4", "2", "4"],
  ["index", "lot", 30, "100", "3.3333333333333335", "1.5", "1.5"],
  ["dgcx", "lot", 10, "20", "2", "2", "2"],
  ["ncdex", "lot", 10, "20", "20", "0.07", "0.7"],
  ["comex", "lot", 100, "50", "0.5", "0.5", "0.5"],
] as const)(
  "%s opens in %s and sends what it counts",
  (type, opens, lotSize, units, asUnits, lots, asLots) => {
    expect(entryModeOf(type)).toBe(opens);
    expect(sent(type, "qty", units, lotSize)).toBe(asUnits);
    expect(sent(type, "lot", lots, lotSize)).toBe(asLots);
  },
);

// `Number` would accept "1e3" and "0x10", so the reading has to be stricter than that. 12.5 is a
// number, but units must be whole.
test.each(["", "0", "-5", "12.5", "0,5", "1e3", "0x10", "abc", "."])("%j is no number of units", (typed) => {
  expect(amountOf({ mode: "qty", text: typed }, 1)).toBeUndefined();
});

test("typed lots follow a lot size that comes late, and are exact to the unit", () => {
  // One and the same quantity is read at both lot sizes. In floating point 0.29 * 100 falls just
  // short of 29, and the rounding in `amountOf` repairs that.
  const quantity = inLots("0.29");
  expect(amountOf(quantity, 1)?.units).toBe(0.29);
  expect(amountOf(quantity, 100)?.units).toBe(29);
});

test("a change of mode keeps the exact units until the text changes", () => {
  // 100 / 30 is shown as 3.3333 while `exact` keeps the 100.
  const lots = inMode(inUnits("100"), "lot", 30);
  expect(lots.text).toBe("3.3333");
  expect(amountOf(lots, 30)?.units).toBe(100);
  expect(inMode(lots, "qty", 30).text).toBe("100");
  // The same text typed by hand has no exact units, so it counts as 3.3333 * 30 = 99.999.
  expect(amountOf(inLots(lots.text), 30)?.units).toBe(99.999);
  expect(inMode(inLots("0.5"), "qty", 100).text).toBe("50");
  expect(inMode(inLots("x"), "qty", 100)).toEqual(inUnits(""));
  // A fraction of a unit that rounds to 0 is no quantity.
  expect(amountOf(inMode(inLots("0.4"), "qty", 1), 1)).toBeUndefined();
});

test("units that are shown in lots stay the same at another lot size, which changes the shown lots", () => {
  // Computed at a lot size of 1, the text is first "150". At 75 the 150 units hold and the text
  // becomes "2", whereas 150 typed as lots stays 150 lots.
  const lots = inMode(inUnits("150"), "lot", 1);
  expect(amountOf(lots, 75)).toEqual({ units: 150, lots: 2 });
  expect(shownQuantity(lots, 75).text).toBe("2");
  expect(shownQuantity(inLots("150"), 75).text).toBe("150");
});

/** A number is the lot size that is known from then on; it starts at 100. */
test.each<[string, Quantity, (EntryMode | number | { edited: string })[], string, number]>([
  ["lots, without a switch", inLots("2"), [10], "2", 20],
  ["lots, also when the lot size changes before the switch", inLots("2"), [10, "qty"], "20", 20],
  ["lots become units that stay while they are shown", inLots("2"), ["qty", 10], "200", 200],
  ["lots, also when it changes between the switches", inLots("2"), ["qty", 10, "lot"], "2", 20],
  ["lots, also when it changes after them", inLots("2"), ["qty", "lot", 10], "2", 20],
  ["lots, however often", inLots("2"), ["qty", 10, "lot", "qty", 50, "lot"], "2", 100],
  ["lots that are no whole number of units", inLots("0.015"), ["qty", "lot"], "0.015", 1.5],
  ["units that took the place of lots", inLots("2"), ["qty", { edited: "300" }, 10, "lot"], "30", 300],
  [
    "lots that took the place of units",
    inUnits("300"),
    ["lot", { edited: "2" }, 10, "qty", 50, "lot"],
    "2",
    100,
  ],
  ["units that are shown in lots", inUnits("200"), ["lot", 10], "20", 200],
  ["units, also when it changes between the switches", inUnits("200"), ["lot", "qty", 10, "lot"], "20", 200],
])("what was typed holds: %s", (_, typed, steps, shown, units) => {
  // In the row that ends in 20 units, 2 lots become 200 units on "qty" and stay 200 when the lot
  // size drops to 10. The switch back restores the typed "2", which is now worth 2 * 10 = 20
  // units. The 0.015 lots are shown as 2 units, rounded from 1.5, yet come back as typed.
  let [quantity, lotSize] = [typed, 100];
  for (const step of steps) {
    // A new lot size alone leaves the quantity untouched. An edit, by contrast, builds a new
    // object without `exact` and `lots`, so the new text is all that counts from then on.
    if (typeof step === "number") lotSize = step;
    else if (typeof step === "string") quantity = inMode(quantity, step, lotSize);
    else quantity = { mode: quantity.mode, text: step.edited };
    // Refreshes computed text after each step, as a field would show it. The typed lots in `lots`
    // survive this, so a later switch can still restore them.
    quantity = shownQuantity(quantity, lotSize);
  }
  expect([quantity.text, amountOf(quantity, lotSize)?.units]).toEqual([shown, units]);
});

test("a waiting order shows its own units in lots", () => {
  expect(quantityOfUnits("lot", 200, 100).text).toBe("2");
  expect(quantityOfUnits("qty", 200, 100).text).toBe("200");
});

// Units move by one lot and stop at 1: 10 - 25 gives 1. Lots move by 0.01 below one lot or at a
// lot size under 10, else by 1, and stop at 0.01. "1,250" is read as 1250, while "0,5" is no
// number and stays as it is.
test.each([
  ["lot", "", 1, 100, "0.01"],
  ["lot", "0.01", 1, 100, "0.02"],
  ["lot", "1", 1, 100, "2"],
  ["lot", "1", 1, 5, "1.01"],
  ["lot", "0.01", -1, 100, "0.01"],
  ["qty", "10", 1, 25, "35"],
  ["qty", "10", -1, 25, "1"],
  ["qty", "1,250", 1, 25, "1275"],
  ["lot", "0,5", 1, 100, "0,5"],
] as const)("a step in %s mode from %j by %d at lot size %d gives %s", (mode, typed, by, lotSize, next) => {
  expect(steppedQuantity({ mode, text: typed }, by, lotSize).text).toBe(next);
});

const WHOLE_NUMBERS_ONLY = "Decimal quantity is not allowed in Qty mode. Whole numbers only.";
const NOT_A_NUMBER = "Not a number. Write decimals with a point: 0.5";
/**
 * At the lot size of 25 used below, the minimum is 2 lots and the maximum per order 20.
 */
const LIMITS = { lot_size: "25", min_qty: "50", qty_per_order: "500", total_quantity: "1000" };

// The third column is the warning while typing, the fourth the refusal. They part on "0.", which
// may still become 0.05 and brings no warning, yet cannot be ordered.
test.each([
  ["qty", "20", "Min required: 50", "Minimum quantity required is 50 (50 Qty)"],
  ["qty", "501", "Max per order: 500", "Maximum quantity per order is 500 (500 Qty)"],
  ["qty", "100", "", ""],
  ["qty", "0", "Quantity must be at least 1", "Please enter a valid quantity (min: 1)"],
  ["qty", "12.5", WHOLE_NUMBERS_ONLY, WHOLE_NUMBERS_ONLY],
  ["lot", "1", "Min lot: 2.00", "Minimum quantity required is 50 (2 Lots)"],
  ["lot", "21", "Max lot: 20.00", "Maximum quantity per order is 500 (20 Lots)"],
  ["lot", "0", "Lot must be greater than 0", "Please enter a valid lot (e.g. 0.01, 0.05, 1)"],
  ["lot", "0.", "", "Please enter a valid lot (e.g. 0.01, 0.05, 1)"],
  ["lot", "0,5", NOT_A_NUMBER, "Please enter a valid lot (e.g. 0.01, 0.05, 1)"],
  ["lot", "1.2.3", NOT_A_NUMBER, "Please enter a valid lot (e.g. 0.01, 0.05, 1)"],
  ["qty", "0,5", WHOLE_NUMBERS_ONLY, "Please enter a valid quantity (min: 1)"],
  ["qty", "1,250", "Max per order: 500", "Maximum quantity per order is 500 (500 Qty)"],
] as const)("%s %j warns and is refused within the limits", (mode, typed, warning, refusal) => {
  const quantity = { mode, text: typed };
  expect(quantityWarning(quantity, 25, LIMITS)).toBe(warning);
  expect(quantityRefusal(quantity, 25, LIMITS)).toBe(refusal);
});

// Missing limits are read as 0, which stands for no limit.
test("without limits nothing but the number itself is checked", () => {
  expect(quantityWarning(inUnits("1"), 1, undefined)).toBe("");
  expect(quantityRefusal(inUnits("1"), 1, undefined)).toBe("");
});

// `mcx` orders carry lots, so typed units need converting there. `comex_future` orders carry
// units, so typed lots do.
test("only a conversion needs a lot size", () => {
  const [lots, units] = [inLots("2"), inUnits("2")];
  expect([needsLotSize("mcx", lots), needsLotSize("mcx", units)]).toEqual([false, true]);
  expect([needsLotSize("comex_future", lots), needsLotSize("nse", units)]).toEqual([true, false]);
  // Units that are only displayed as lots.
  expect(needsLotSize("mcx", quantityOfUnits("lot", 200, 100))).toBe(true);
});
