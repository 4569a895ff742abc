/*
 * Serves the support chat: a bot that answers by intent, and threads between users and staff.
 * Thread requests go through `visibleTo`, either directly for the list or through `requireThread`
 * for a single chat, so the caller's side decides what can be read or written. Handlers that alter
 * a thread change it in memory first, then call `broker.save()` themselves, and describe it last
 * so that the answer carries the new state.
 */
import { flag, num, text } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { seedSupportChats } from "../seeds/support.ts";
import { Refused, success } from "../server/answers.ts";
import { refuseIf } from "../server/validation.ts";
import { answerIntent, intentOf } from "../support/assistant.ts";
import {
  changeStatus,
  describeThread,
  lastTime,
  openThread,
  postMessage,
  sideOf,
  statuses,
  type Thread,
  threadsOf,
} from "../support/threads.ts";

const MAX_PHOTO_BYTES = 4_194_304;

/** The owner and admins see the chats of their tree, everybody else only their own. */
const visibleTo = (broker: Broker, caller: Account): Thread[] =>
  sideOf(caller) === "staff"
    ? [...threadsOf(broker).values()].filter(({ user_id }) => broker.mayActOn(caller, user_id))
    : threadsOf(broker).of(caller);

function requireThread(broker: Broker, caller: Account, id: unknown): Thread {
  // The search covers just the visible threads, so a chat of somebody else gets the same refusal
  // as an id that does not exist.
  const thread = visibleTo(broker, caller).find((one) => one.id === num(id));
  if (!thread) throw new Refused("This chat was not found.");
  return thread;
}

function readPhoto(value: unknown): string | null {
  if (!value) return null;
  // The limit applies to the decoded bytes, not to the longer base64 text: 5,592,408 characters
  // ending in "==" decode to exactly 4,194,304 bytes and still pass.
  const [, content] = /^data:image\/(?:png|jpe?g|webp|gif);base64,(.+)$/i.exec(text(value)) ?? [];
  if (!content || Buffer.byteLength(content, "base64") > MAX_PHOTO_BYTES)
    throw new Refused("Only a photo of up to 4 MB can be attached.");
  return text(value);
}

/** View-only logins may write to support too, so nothing here is listed under `changes`. */
export default {
  start: seedSupportChats,

  operations: {
    support_bot({ caller, record }, broker) {
      const intent = text(record.intent) || intentOf(text(record.text));
      return success("", { data: answerIntent(intent, caller, broker, flag(record.wallet)) });
    },

    support_threads({ caller, record }, broker) {
      const threads = visibleTo(broker, caller).sort(
        (a, b) => lastTime(b).localeCompare(lastTime(a)) || b.id - a.id,
      );
      // The counts and the unread total come from all visible threads, also when a status filter
      // narrows `data`. With 3 open and 2 resolved chats, a filter on "Open" lists 3 but still
      // counts both groups.
      const having = (status: unknown) => threads.filter((thread) => thread.status === status);
      return success("", {
        data: (record.status ? having(record.status) : threads).map((thread) =>
          describeThread(broker, thread),
        ),
        counts: Object.fromEntries(statuses.map((status) => [status, having(status).length])),
        unread: threads.reduce((total, { unread }) => total + unread[sideOf(caller)], 0),
      });
    },

    support_messages({ caller, record }, broker) {
      const thread = requireThread(broker, caller, record.thread_id);
      const side = sideOf(caller);
      // Reading clears the counter of the reader's own side only. Saving just when it was above 0
      // keeps repeated requests with `after_id` from writing each time.
      if (thread.unread[side] > 0) {
        thread.unread[side] = 0;
        broker.save();
      }
      const data = thread.messages.filter(({ id }) => id > num(record.after_id));
      return success("", { thread: describeThread(broker, thread), data });
    },

    support_send({ caller, record }, broker) {
      const [words, photo] = [text(record.text).trim(), readPhoto(record.image)];
      refuseIf([!words && !photo, "Write a message or attach a photo."]);
      // Only a user who names no thread starts a new one; staff must name an existing chat. The
      // content is checked before this point, so a refused message leaves no empty thread behind.
      const isNew = sideOf(caller) === "user" && record.thread_id === undefined;
      const thread = isNew ? openThread(broker, caller) : requireThread(broker, caller, record.thread_id);
      const data = postMessage(thread, caller, words, photo);
      broker.save();
      return success("", { data, thread: describeThread(broker, thread) });
    },

    support_status({ caller, record: { thread_id, status } }, broker) {
      const thread = requireThread(broker, caller, thread_id);
      // Both sides may resolve a chat, but only staff may set it back to "Open". Other values are
      // refused.
      if (status !== "Resolved" && (status !== "Open" || sideOf(caller) !== "staff"))
        throw new Refused("This status cannot be set.");
      changeStatus(thread, caller, status);
      broker.save();
      return success("", { thread: describeThread(broker, thread) });
    },
  },
} satisfies Feature;
