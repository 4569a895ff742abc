/*
 * Turns the backend's loosely named profile fields into the typed details and the per-segment
 * terms of the profile page. A fixed table sets the order, names and units of the segments, the
 * profile's flags decide which of them appear, and each row leaves here as display text.
 */
import type { ProfileFields } from "@/core/api/records";
import { readTime } from "@/core/format/dates";
import { firstOf, flag, num, optionalNum, text } from "@/core/read";
import { UserRole } from "@/core/roles";
import type { SegmentKey } from "@/core/segments";

export interface BrokerageMarginRow {
  key: SegmentKey;
  name: string;
  margin: string;
  brokerage: string;
}

/**
 * The order here is the order on screen. Each key also builds the names of the fields that are
 * read, such as `margin_nse` and `b_nse`.
 */
const SEGMENT_ROWS: readonly [key: SegmentKey, name: string, unit: string][] = [
  ["nse", "NSE Future", "/ Vol"],
  ["nse_cash", "NSE Equity", "%"],
  ["options", "NSE Options", "/ Lot"],
  ["mcx", "MCX Future", "/ Vol"],
  ["mcx_options", "MCX Options", "/ Lot"],
  ["comex", "Comex", "/ Lot"],
  ["forex", "Forex", "/ Lot"],
  ["crypto", "Crypto", "/ Lot"],
  ["index", "Index", "/ Lot"],
  ["us_stock", "US Stock", "/ Lot"],
];

function brokerageText(profile: ProfileFields, key: SegmentKey, unit: string): string {
  const rate = num(profile[`b_${key}`]);
  if (key !== "mcx") return `${text(rate)} ${unit}`;
  // MCX has separate rates by lot and by volume. With `lot_volume` 0 and `b_mcx_lot` 25 the text
  // is "25 / Lot"; with `b_mcx_lot` 0 the general `b_mcx` rate is used, still per lot. A missing
  // `lot_volume` does not count as 0.
  const isPerLot = optionalNum(profile.lot_volume) === 0;
  const ownRate = num(isPerLot ? profile.b_mcx_lot : profile.b_mcx_volume);
  return `${text(ownRate || rate)} ${isPerLot ? "/ Lot" : unit}`;
}

/** The terms of the segments that are open to the account. */
export const brokerageMarginRows = (profile: ProfileFields): BrokerageMarginRow[] =>
  SEGMENT_ROWS.filter(([key]) => flag(profile[key])).map(([key, name, unit]) => ({
    key,
    name,
    margin: `${text(num(profile[`margin_${key}`], 1))}x`,
    brokerage: brokerageText(profile, key, unit),
  }));

export const readPersonalDetails = (profile: ProfileFields) => ({
  username: text(profile.username),
  isDemo: flag(profile.demo),
  isClient: num(profile.user_type) === UserRole.client,
  name: text(firstOf(profile, "name", "full_name")),
  mobile: text(firstOf(profile, "mobile", "phone", "contact")),
  email: text(profile.email),
  city: text(profile.city),
  server: text(profile.server),
  group: text(firstOf(profile, "group_name", "group")),
  credit: optionalNum(profile.deposit_total),
  createdAt: readTime(profile.date_created),
  segments: brokerageMarginRows(profile),
});
