import type { AnswerOf } from "@/core/api/contract";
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

export const readRules = ({ data, rules }: AnswerOf<"rules">): TradingRule[] =>
  records(data ?? rules).map((row) => ({
    id: readReceivedId(row.id),
    msg: text(row.msg),
    description: text(row.description),
    author: text(row.server),
    createdAt: readTime(row.date_created),
    createdText: text(row.date_created),
  }));

const LONGEST_QUOTE = 80;

/** Enough of a rule's text to know it by. */
export const quoteRule = (msg: string): string =>
  `"${msg.length > LONGEST_QUOTE ? `${msg.slice(0, LONGEST_QUOTE)}…` : msg}"`;

export const AUTHORS = [UserRole.admin, UserRole.super, UserRole.master];

export const hasModifyAccess = ({ role, viewOnly }: Session): boolean => !viewOnly && isOneOf(role, AUTHORS);
