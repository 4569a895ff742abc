import { roundTo } from "../../src/core/format/numbers.ts";

/** Money is counted in whole paise or cents, so that no sum ever drifts; answers carry rupees or dollars. */
export const toCents = (amount: number): number => roundTo(amount * 100, 0);
export const fromCents = (cents: number): number => roundTo(cents / 100);

/** Units of an instrument; lots may be parts of one, so binary noise is cut behind the eighth decimal. */
export const units = (quantity: number): number => roundTo(quantity, 8);
