/*
 * Turns the backend's loosely typed alert rows into records with fixed field names and types. Both
 * readers pass their rows through readAlert, so alternative column names and missing values are
 * settled in one place, and they differ only in which rows they accept.
 */
import type { AnswerOf } from "@/core/api/contract";
import type { AlertFields } from "@/core/api/records";
import { readTime } from "@/core/format/dates";
import {
  firstOf,
  flag,
  isRecord,
  num,
  type ReceivedId,
  readReceivedId,
  record,
  records,
  text,
} from "@/core/read";
import { readSeverity, type Severity } from "./severities";

export interface GlobalAlertRecord {
  id: ReceivedId;
  title: string;
  message: string;
  severity: Severity;
  /** "all", or role numbers joined by commas. */
  targetRoles: string;
  isActive: boolean;
  isExpired: boolean;
  createdAt: number | undefined;
  validUntil: number | undefined;
  sender: string;
  senderBrand: string;
  senderRole: string;
  seenBy: number;
}

/**
 * The first name given to firstOf is the preferred column. For seenBy, read_count steps in only
 * when acknowledged_count is null or undefined, so a real 0 stays 0.
 */
const readAlert = (row: AlertFields): GlobalAlertRecord => ({
  id: readReceivedId(firstOf(row, "id", "alert_id")),
  title: text(row.title),
  message: text(firstOf(row, "message", "text")),
  severity: readSeverity(text(row.severity)),
  targetRoles: text(row.target_roles),
  isActive: flag(row.is_active),
  isExpired: flag(row.is_expired),
  createdAt: readTime(row.created_at),
  validUntil: readTime(row.valid_until),
  sender: text(firstOf(row, "created_by_name", "admin_username")),
  senderBrand: text(firstOf(row, "created_by_server", "target_servers")),
  senderRole: text(row.from_role),
  seenBy: num(row.acknowledged_count ?? row.read_count),
});

/** The alert that the backend wants this account to acknowledge, if any. */
export function readUnreadAlert(answer: AnswerOf<"get_global_alert">): GlobalAlertRecord | undefined {
  const row = isRecord(answer.data) ? answer.data : record(answer.alert);
  // The flag may arrive as text, and Boolean("0") is true, hence the extra comparison: 1 and "1"
  // count as read, while 0, "0" and a missing value count as unread.
  const isRead = Boolean(answer.is_read) && answer.is_read !== "0";
  return flag(row.is_active) && !isRead ? readAlert(row) : undefined;
}

export function readAlertHistory({
  active_alert: active,
  history,
  data,
}: AnswerOf<"load_global_alerts_admin">) {
  // An active alert that lacks the is_active column counts as active, but an expired one is not
  // showing.
  const isShowing = isRecord(active) && flag(active.is_active ?? 1) && !flag(active.is_expired);
  return {
    showing: isShowing ? readAlert(active) : undefined,
    history: records(history ?? data).map(readAlert),
  };
}
