import type { ApiAnswer } from "@/core/api/client";
import { request, requireRole } from "@/core/api/request";
import { readTime } from "@/core/format/dates";
import { type ReceivedId, readReceivedId, records, text } from "@/core/read";
import { isOneOf, UserRole } from "@/core/roles";
import type { Session } from "@/core/session/session";

export interface TradingRule {
  id: ReceivedId;
  msg: string;
  /** The gate shows it when `msg` is empty. */
  description: string;
  /** The author's user name, which the backend calls `server`. */
  author: string;
  createdAt: number | undefined;
  /** The creation date as sent, for the search. */
  createdText: string;
}

export const readRules = ({ data, rules }: ApiAnswer): TradingRule[] =>
  records(data ?? rules).map((row) => ({
    id: readReceivedId(row.id),
    msg: text(row.msg),
    description: text(row.description),
    author: text(row.server),
    createdAt: readTime(row.date_created),
    createdText: text(row.date_created),
  }));

const AUTHORS = [UserRole.admin, UserRole.super, UserRole.master];

export const hasModifyAccess = ({ role, viewOnly }: Session): boolean => !viewOnly && isOneOf(role, AUTHORS);

export async function addRule(msg: string) {
  requireRole(AUTHORS);
  return request("add_rules", { msg: msg.trim() });
}

export async function deleteRule(id: ReceivedId) {
  requireRole(AUTHORS);
  return request("delete_rules", { rule_id: id });
}
