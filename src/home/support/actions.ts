/*
 * Sends the requests of the support chat and decides which thread a new message belongs to. The
 * calls share a wrapper that turns the failure of a backend without support endpoints into a
 * readable refusal and rethrows other failures as they are. Answers are returned unread, except
 * for the thread list, which is searched here before a first message goes out.
 */
import type { AnswerOf, Operation, RequestOf } from "@/core/api/contract";
import { Refusal, repeatable, request, requireRole } from "@/core/api/request";
import { num } from "@/core/read";
import { ABOVE_SUPER } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { isWalletEnabled } from "@/core/session/wallet";
import type { Draft } from "./draft";
import { readThreadList, type ThreadId } from "./threads";

export const NOT_READY = "Support chat is not set up on this server yet. Please contact your admin.";

/** Whether a request failed because this backend has no support endpoints. */
export const isNotReady = (failure: unknown): boolean =>
  failure instanceof Refusal &&
  (num(failure.answer.statusCode) === 404 || /Route .* not found/i.test(failure.message));

const supportApi = <O extends Operation>(
  operation: O,
  fields: RequestOf<O>,
  signal?: AbortSignal,
): Promise<AnswerOf<O>> =>
  request(operation, fields, { signal }).catch((failure: unknown) => {
    // The new refusal carries status 404 again, so callers can still recognise it with isNotReady.
    throw isNotReady(failure) ? new Refusal({ statusCode: 404, message: NOT_READY }) : failure;
  });

/** One of the offered questions, or a typed one. */
export type Question = { intent: string; text?: undefined } | { text: string; intent?: undefined };

export const askAssistant = ({ intent, text }: Question, signal?: AbortSignal) =>
  supportApi("support_bot", { intent, text, wallet: isWalletEnabled(getSession().profile) }, signal);

export const loadMessages = (threadId: ThreadId, afterId: number, signal: AbortSignal) =>
  supportApi("support_messages", { thread_id: threadId, after_id: afterId }, signal);

async function findOpenThread(): Promise<ThreadId | undefined> {
  const { threads } = readThreadList(await supportApi("support_threads", {}));
  // Takes the first thread in list order that is not resolved, so a "Waiting" one counts as open.
  // Gives undefined when the list is empty or all its threads are resolved.
  return threads.find(({ status }) => status !== "Resolved")?.id;
}

/** Without a thread, the backend opens a new one, unless another device has done so meanwhile. */
export async function sendMessage(threadId: ThreadId | undefined, { text, image }: Draft) {
  // The lookup runs only without a known thread. If it fails, the error leaves this function
  // before anything is sent, so no second chat is opened by mistake.
  const thread_id = threadId ?? (await findOpenThread());
  return repeatable(supportApi("support_send", { thread_id, text: text.trim(), image: image ?? null }));
}

export async function setThreadStatus(threadId: ThreadId, status: "Open" | "Resolved") {
  // Only reopening is checked for a role here. As the function is async, an error thrown by the
  // check reaches the caller as a rejected promise.
  if (status === "Open") requireRole(ABOVE_SUPER);
  return supportApi("support_status", { thread_id: threadId, status });
}
