import { useEffect, useRef, useState } from "react";
import type { AnswerOf } from "@/core/api/contract";
import { explain } from "@/core/api/request";
import { loadMessages } from "./actions";
import {
  mergeMessages,
  readMessages,
  readThread,
  type SupportMessage,
  type SupportThread,
  type ThreadId,
} from "./threads";

const POLL_INTERVAL = 5000;

interface ThreadState {
  id: ThreadId | undefined;
  /** Undefined until the first response. */
  thread?: SupportThread;
  messages: SupportMessage[];
  /** Why the latest load failed. */
  problem: string;
}

const NOTHING: ThreadState = { id: undefined, messages: [], problem: "" };

export interface Conversation extends ThreadState {
  reload: () => Promise<void>;
  /** Takes over the response to a send or a status change, unless it belongs to another thread. */
  accept: (answer: AnswerOf<"support_send" | "support_status">) => void;
}

/** Loads a thread's messages, then polls for new ones while `isShown`. */
export function useSupportThread(id: ThreadId | undefined, isShown = true): Conversation {
  const [state, setState] = useState(NOTHING);
  const poll = useRef(async () => {});
  const acceptedChanges = useRef(0);

  useEffect(() => {
    if (id === undefined || !isShown) return;
    const controller = new AbortController();
    // Only loads advance it: a message of the other side may have been stored just before the own one.
    let afterId = 0;
    let isRunning = false;
    const update = (change: (own: ThreadState) => Partial<ThreadState>) => {
      if (!controller.signal.aborted) setState((own) => ({ ...own, ...change(own) }));
    };
    // Set before the first response, since a send or a status change may overtake it.
    setState((previous) => (previous.id === id ? previous : { ...NOTHING, id }));
    poll.current = async () => {
      if (isRunning || controller.signal.aborted) return;
      isRunning = true;
      const changesBefore = acceptedChanges.current;
      try {
        const answer = await loadMessages(id, afterId, controller.signal);
        const arrived = readMessages(answer);
        afterId = arrived.at(-1)?.id ?? afterId;
        // A load that started before a status change would undo it on screen.
        const thread = changesBefore === acceptedChanges.current ? readThread(answer.thread) : undefined;
        update((own) => ({
          thread: thread ?? own.thread,
          messages: mergeMessages(own.messages, arrived),
          problem: "",
        }));
      } catch (failure) {
        update(() => ({ problem: explain(failure, { refused: "The messages could not be loaded." }) }));
      }
      isRunning = false;
    };
    void poll.current();
    const timer = setInterval(() => document.hidden || poll.current(), POLL_INTERVAL);
    return () => {
      controller.abort();
      clearInterval(timer);
    };
  }, [id, isShown]);

  const accept: Conversation["accept"] = (answer) => {
    const thread = readThread(answer.thread);
    if (!thread || String(thread.id) !== String(id)) return;
    acceptedChanges.current += 1;
    setState((own) =>
      own.id === id ? { ...own, thread, messages: mergeMessages(own.messages, readMessages(answer)) } : own,
    );
  };

  return { ...(state.id === id ? state : NOTHING), reload: () => poll.current(), accept };
}
