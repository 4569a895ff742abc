/*
 * Turns raw support answers into typed threads and messages, and words their times for display.
 * `readThread` and `readMessages` serve both loads and the answers to the user's own actions, so
 * every route yields the same shapes. `mergeMessages` then joins newly read messages to those
 * already held, with the message id as identity and order. The time labels count calendar days
 * back from `exchangeNow`.
 */
import dayjs from "dayjs";
import type { AnswerOf } from "@/core/api/contract";
import type { MessageFields, ThreadFields } from "@/core/api/records";
import { exchangeNow, formatTime, readTime } from "@/core/format/dates";
import {
  isRecord,
  type Nested,
  num,
  type ReceivedId,
  readPicture,
  readReceivedId,
  record,
  records,
  text,
} from "@/core/read";

export const STATUSES = ["Open", "Waiting", "Resolved"] as const;
export type ThreadStatus = (typeof STATUSES)[number];

export type ThreadId = ReceivedId;

export interface SupportThread {
  id: ThreadId;
  ticket: string;
  status: ThreadStatus;
  name: string;
  username: string;
  role: string;
  server: string;
  lastAt: number | undefined;
  lastMessage: string;
  unreadByStaff: number;
}

export interface SupportMessage {
  id: number;
  sender: "user" | "staff" | "system";
  senderName: string;
  text: string;
  image: string;
  createdAt: number | undefined;
}

/**
 * An unknown status reads as "Open", and an empty name gives way to the username.
 */
export function readThread(value: Nested<ThreadFields> | undefined): SupportThread | undefined {
  const row = record(value);
  // Without an id there is no thread: `readThreadList` then drops the row, because `?? []` adds
  // nothing to the flattened list.
  if (!text(row.id)) return undefined;
  return {
    id: readReceivedId(row.id),
    ticket: text(row.ticket_id),
    status: STATUSES.find((status) => status === row.status) ?? "Open",
    name: text(row.name) || text(row.username),
    username: text(row.username),
    role: text(row.role),
    server: text(row.server),
    lastAt: readTime(row.last_at),
    lastMessage: text(row.last_message),
    unreadByStaff: num(row.unread_staff),
  };
}

/**
 * Any sender other than "staff" or "system" counts as "user".
 */
const readMessage = (row: MessageFields): SupportMessage => ({
  id: num(row.id),
  sender: row.sender === "staff" || row.sender === "system" ? row.sender : "user",
  senderName: text(row.sender_name),
  text: text(row.text),
  image: readPicture(row.image),
  createdAt: readTime(row.created_at),
});

/** A load's `data` is a list of messages, a send's is the one message. */
export const readMessages = ({ data }: AnswerOf<"support_messages" | "support_send">): SupportMessage[] =>
  (isRecord(data) ? [data] : records(data)).map(readMessage);

export const readThreadList = (answer: AnswerOf<"support_threads">) => ({
  threads: records(answer.data).flatMap((row) => readThread(row) ?? []),
  unread: num(answer.unread),
  counts: new Map(STATUSES.map((status) => [status, num(record(answer.counts)[status])])),
});

/** Returns `held` itself when nothing is new, so that an idle poll does not scroll the conversation. */
export function mergeMessages(held: SupportMessage[], arrived: SupportMessage[]): SupportMessage[] {
  // The held copy wins over an arriving one with the same id: held 4 and 7 with arriving 5 and 7
  // gives 4, 5, 7.
  const known = new Set(held.map(({ id }) => id));
  const added = arrived.filter(({ id }) => !known.has(id));
  // The sort works on a fresh array, so `held` is not changed.
  return added.length === 0 ? held : [...held, ...added].sort((a, b) => a.id - b.id);
}

/**
 * Both ends are cut to the start of their day: 23:50 to 00:10 counts as 1, though only twenty
 * minutes passed. A later day gives a negative number.
 */
const daysAgo = (time: number, now = exchangeNow().getTime()) =>
  dayjs(now).startOf("day").diff(dayjs(time).startOf("day"), "day");

/**
 * Day 0 shows the clock time, days 2 to 7 the weekday, and day 8 or a future day the date.
 */
export function lastMessageTime(time: number | undefined, now?: number): string {
  if (time === undefined) return "";
  const days = daysAgo(time, now);
  if (days === 1) return "Yesterday";
  return formatTime(time, days === 0 ? "HH:mm" : days > 1 && days <= 7 ? "ddd" : "DD MMM");
}

export const dayLabel = (time: number | undefined): string =>
  time !== undefined && daysAgo(time) === 0 ? "Today" : formatTime(time, "DD MMM YYYY");
