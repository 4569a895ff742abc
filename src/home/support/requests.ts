/*
 * Sends the support chat's requests and the change of support contacts, and returns the answers
 * unread. The chat calls share a wrapper that gives the failure of a backend without support
 * endpoints a readable message. Saving contacts bypasses that wrapper, so its failures arrive as
 * request reports them.
 */
import type { ApiAnswer } from "@/core/api/client";
import type { Operation } from "@/core/api/operations";
import { Refusal, request, requireRole } from "@/core/api/request";
import type { Contacts } from "@/core/contact-links";
import { type Fields, num } from "@/core/read";
import { ABOVE_SUPER, STAFF } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { isWalletEnabled } from "@/core/session/wallet";
import type { Draft } from "./draft";
import type { ThreadId } from "./threads";

export const NOT_READY = "Support chat is not set up on this server yet. Please contact your admin.";

/** Whether a request failed because this backend has no support endpoints. */
export const isNotReady = (failure: unknown): boolean =>
  failure instanceof Refusal &&
  (num(failure.answer.statusCode) === 404 || /Route .* not found/i.test(failure.message));

const supportApi = (operation: Operation, fields: Fields, signal?: AbortSignal): Promise<ApiAnswer> =>
  request(operation, fields, { signal }).catch((failure: unknown) => {
    // Keeping status 404 lets callers recognise the replaced failure with isNotReady. Other
    // failures are rethrown as the same object, with their own message.
    throw isNotReady(failure) ? new Refusal({ statusCode: 404, message: NOT_READY }) : failure;
  });

/**
 * Spread into the request as it is, so these property names are also the names the backend
 * receives.
 */
export type Question = { intent: string } | { text: string };

/**
 * The wallet flag is read from the session at each call, so it follows a change of profile between
 * two questions. It comes after the spread and therefore has the last word.
 */
export const askAssistant = (question: Question, signal?: AbortSignal) =>
  supportApi("support_bot", { ...question, wallet: isWalletEnabled(getSession().profile) }, signal);

export const loadMessages = (threadId: ThreadId, afterId: number, signal: AbortSignal) =>
  supportApi("support_messages", { thread_id: threadId, after_id: afterId }, signal);

/** Without a thread, the backend opens a new one. */
export const sendMessage = (threadId: ThreadId | undefined, { text, image }: Draft) =>
  supportApi("support_send", { thread_id: threadId, text: text.trim(), image: image ?? null });

export async function setThreadStatus(threadId: ThreadId, status: "Open" | "Resolved") {
  // Resolving a chat asks for no role here, while reopening does. The async function turns an
  // error from the check into a rejected promise.
  if (status === "Open") requireRole(ABOVE_SUPER);
  return supportApi("support_status", { thread_id: threadId, status });
}

/**
 * The field name keeps the backend's spelling because the object is sent without renaming.
 */
export interface OwnContacts extends Contacts {
  allow_below: boolean;
}

/**
 * Sends all fields, changed or not, so the caller has to pass the complete contacts. The role is
 * checked before the request goes out.
 */
export async function saveContacts(contacts: OwnContacts) {
  requireRole(STAFF);
  return request("support_channel_set", { ...contacts });
}
