/*
 * Keeps the support chats, one thread per conversation with its messages inside. A new thread
 * starts empty; each post then sets the status and the unread count together, so the two always
 * tell whose turn it is. Posting and status changes alter the given thread in place and do not put
 * it back into the table.
 */
import type { ThreadFields } from "../../src/core/api/records.ts";
import { ABOVE_SUPER } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { hasRole } from "../accounts/levels.ts";
import type { Broker } from "../broker.ts";
import { timestamp } from "../server/days.ts";

export const statuses = ["Open", "Waiting", "Resolved"] as const;

export type Side = "user" | "staff";

interface Message {
  id: number;
  sender: Side | "system";
  sender_name: string;
  text: string;
  image: string | null;
  created_at: string;
}

export interface Thread {
  id: number;
  user_id: number;
  /** "Open" waits for the support team, "Waiting" for the account. */
  status: (typeof statuses)[number];
  messages: Message[];
  /** The number of the other side's messages that each side has not loaded yet. */
  unread: Record<Side, number>;
}

/**
 * Indexed by the account's type number, so the order must not change.
 */
const ROLE_NAMES = ["Owner", "Admin", "Super", "Master", "Client", "Broker", "Sharing broker"];

export const threadsOf = (broker: Broker) => broker.table<Thread>("support_threads");

/**
 * Only roles above super count as staff; a master with clients of his own still writes as a user.
 */
export const sideOf = (account: Account): Side => (hasRole(account, ABOVE_SUPER) ? "staff" : "user");

export function openThread(broker: Broker, account: Account): Thread {
  const id = broker.nextId("support_threads");
  const thread: Thread = {
    id,
    user_id: account.id,
    status: "Open",
    messages: [],
    unread: { user: 0, staff: 0 },
  };
  threadsOf(broker).set(id, thread);
  return thread;
}

function append(thread: Thread, message: Omit<Message, "id" | "created_at">, at?: Date): Message {
  // The length serves as the counter, so ids run from 1 within a thread and stay unique only while
  // messages are never removed.
  const stored = { ...message, id: thread.messages.length + 1, created_at: timestamp(at) };
  thread.messages.push(stored);
  return stored;
}

export function postMessage(
  thread: Thread,
  author: Account,
  text: string,
  image: string | null,
  at?: Date,
): Message {
  const sender = sideOf(author);
  thread.status = sender === "staff" ? "Waiting" : "Open";
  // The count goes up for the side that did not write: a staff reply raises user.
  thread.unread[sender === "staff" ? "user" : "staff"] += 1;
  return append(thread, { sender, sender_name: author.name, text, image }, at);
}

export function changeStatus(thread: Thread, author: Account, status: "Open" | "Resolved", at?: Date): void {
  // Repeating a status must not add a second system line. A system line leaves the unread counts
  // alone.
  if (thread.status === status) return;
  thread.status = status;
  const text = `Chat ${status === "Open" ? "re-opened" : "closed"} by ${author.name}`;
  append(thread, { sender: "system", sender_name: "", text, image: null }, at);
}

export const lastTime = ({ messages }: Thread): string => messages.at(-1)?.created_at ?? "";

/**
 * Thread 7 gets the ticket T1007. An account that is no longer found leaves its fields undefined.
 * An empty last text, as with an image alone, reads "Photo", and so does a thread without
 * messages.
 */
export function describeThread(broker: Broker, thread: Thread): ThreadFields {
  const account = broker.account(thread.user_id);
  return {
    id: thread.id,
    ticket_id: `T${1000 + thread.id}`,
    status: thread.status,
    name: account?.name,
    username: account?.username,
    role: account && ROLE_NAMES[account.type],
    server: account?.server,
    last_at: lastTime(thread),
    last_message: thread.messages.at(-1)?.text || "Photo",
    unread_staff: thread.unread.staff,
  };
}
