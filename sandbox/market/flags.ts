/*
 * Reads an account's segment permissions: only a field that num turns into exactly 1 permits
 * trading, and the exported flags are reduced to 1 or 0.
 */
import type { SegmentFlags } from "../../src/core/api/records.ts";
import { num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import { type Segment, segments } from "./segments.ts";

export const mayTradeSegment = (account: Account, segment: Segment): boolean =>
  num(account[segment.flag]) === 1;

/** The account's on/off flag for every segment. */
export const segmentFlags = (account: Account): SegmentFlags =>
  Object.fromEntries(segments.map((segment) => [segment.flag, mayTradeSegment(account, segment) ? 1 : 0]));
