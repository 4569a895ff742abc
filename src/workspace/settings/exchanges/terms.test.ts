/*
 * Runs checkTerms on small account records, starting from their stored terms and replacing only
 * the texts that a case types. One table covers the refusals, by cap, floor, broker ceiling or
 * unreadable number, and another the requests sent for clients and staff. Two further tests cover
 * an upline with a single MCX rate and an account without an upline. The permission callback
 * grants everything, so the exception for fields that a viewer cannot edit is not exercised.
 */
import { expect, test } from "vitest";
import type { RequestOf } from "@/core/api/contract";
import type { AccountFields } from "@/core/api/records";
import type { SegmentKey } from "@/core/segments";
import { readAccountDetail } from "../../account/detail";
import { checkTerms, storedTerms, type TypedTerms } from "./terms";

/**
 * The first margin is text with a comma while the refusals expect 1000, so the cases also rely on
 * readAccountDetail turning it into a number.
 */
const UPLINE: AccountFields = {
  margin_nse: "1,000",
  margin_nse_carry: 20,
  b_nse: 0.02,
  margin_mcx: 50,
  b_mcx: 10,
  b_mcx_lot: 10,
  b_mcx_volume: 0.5,
};
/**
 * These figures lie within the bounds of UPLINE, some exactly on them, such as the MCX margin of
 * 50. A refusal therefore comes from what a case overrides.
 */
const CLIENT: AccountFields = {
  type: 4,
  broker_id: 0,
  margin_nse: 50,
  b_nse: 0.05,
  margin_mcx: 50,
  b_mcx_lot: 12,
  b_mcx_volume: 0.8,
  lot_volume: 0,
};
/**
 * Laid over CLIENT in `check`, so the rates 12 and 0.8 and the margins still come from there.
 */
const MASTER: AccountFields = { type: 3, lot_volume: 1 };

/**
 * Pass null for an account without an upline; undefined would bring in the default.
 */
function check(
  key: SegmentKey,
  account: AccountFields,
  typed: Partial<TypedTerms>,
  upline: AccountFields | null = UPLINE,
) {
  const subject = {
    key,
    account: readAccountDetail({ ...CLIENT, ...account }),
    upline: upline ? readAccountDetail(upline) : undefined,
  };
  return checkTerms(subject, { ...storedTerms(subject), ...typed }, () => true);
}

// The second case shows that a stored margin above the cap is refused even if only the commission
// was edited. In the broker cases the ceiling is 0.05 - 0.02 = 0.030, and lowering the commission
// to 0.04 shrinks it to 0.020, so the stored 0.03 no longer fits.
test.each<[SegmentKey, AccountFields, Partial<TypedTerms>, string]>([
  ["nse", {}, { margin: "1001" }, "Margin cannot be higher than Master Margin limit of 1000"],
  [
    "nse",
    { margin_nse: 1001 },
    { commission: "0.06" },
    "Margin cannot be higher than Master Margin limit of 1000",
  ],
  ["nse", { intraday_sq: 1 }, { carry: "21" }, "Margin cannot be higher than Master Margin limit of 20"],
  ["nse", {}, { commission: "0.01" }, "Commission cannot be lower than Master Commission rate of 0.02"],
  ["nse", { broker_id: 9 }, { broker: "0.031" }, "Broker sharing cannot be greater than 0.030"],
  [
    "nse",
    { broker_id: 9, bb_nse: 0.03 },
    { commission: "0.04" },
    "Broker sharing cannot be greater than 0.020",
  ],
  ["nse", {}, { margin: "1.2.3" }, "Please enter a valid number for Margin / Leverage."],
  ["nse", {}, { commission: "" }, "Please enter a valid number for Commission Rate."],
  ["mcx", MASTER, { lot: "9" }, "MCX Commission rates cannot be lower than Master Rate of 10 Or 0.5"],
  ["mcx", {}, { commission: "9" }, "Commission cannot be lower than Master Commission rate of 10"],
])("refuses %s of %j with %j", (key, account, typed, refusal) => {
  expect(check(key, account, typed)).toEqual([refusal, expect.any(String)]);
});

test.each<[string, SegmentKey, AccountFields, RequestOf<"edit_user_exchange">]>([
  [
    "a broker rate at its ceiling",
    "nse",
    { broker_id: 9, bb_nse: 0.03 },
    { commission: 0.05, broker_sharing: 0.03 },
  ],
  ["0 for hidden fields", "nse", { bb_nse: 5, margin_nse_carry: 99 }, { marginCarry: 0, broker_sharing: 0 }],
  ["a client's one MCX rate", "mcx", {}, { commission: 12, lot_commission: 0, volume_commission: 0 }],
  ["both MCX rates of staff", "mcx", MASTER, { commission: 12, lot_commission: 12, volume_commission: 0.8 }],
])("sends %s", (_, key, account, sent) => {
  expect(check(key, account, {})).toMatchObject({ type: key, margin: 50, ...sent });
});

// The upline has no `b_mcx_lot`, so floorOf falls through to its `b_mcx` of 8, and 7 is too low.
test("a client's MCX floor is the upline's plain rate where it has none for the client's mode", () => {
  expect(check("mcx", {}, { commission: "7" }, { margin_mcx: 50, b_mcx: 8 })).toEqual([
    "Commission cannot be lower than Master Commission rate of 8",
    "commission",
  ]);
});

test("has no bounds without an upline", () => {
  expect(check("nse", {}, { margin: "500", commission: "0" }, null)).toMatchObject({
    margin: 500,
    commission: 0,
  });
});
