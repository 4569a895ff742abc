import { UserRound } from "lucide-react";
import { flushSync } from "react-dom";
import { submit, useIsGroupSending, useSubmit } from "@/core/api/submit";
import { Button } from "@/core/ui/controls/Button";
import { sendMessage, setThreadStatus } from "./actions";
import { type Draft, type DraftChange, withoutSent } from "./draft";
import { SupportComposer } from "./SupportComposer";
import { SupportHeader } from "./SupportHeader";
import { SupportMessageList } from "./SupportMessageList";
import type { ThreadId } from "./threads";
import { useSupportThread } from "./useSupportThread";

const RESOLVE = { label: "Resolve", status: "Resolved", done: "Marked resolved" } as const;
const REOPEN = { label: "Re-open", status: "Open", done: "Re-opened" } as const;

interface InboxThreadProps {
  id: ThreadId;
  draft: Draft;
  onDraft: (change: DraftChange) => void;
  onBack: () => void;
}

/** One chat of the inbox. */
export function InboxThread({ id, draft, onDraft, onBack }: InboxThreadProps) {
  const conversation = useSupportThread(id);
  const { thread } = conversation;

  const isSending = useIsGroupSending(`support-reply:${id}`);
  const reply = async () => {
    if (!thread) return;
    const lock = `support-reply:${id}:${draft.text}`;
    const outcome = await submit(lock, () => sendMessage(id, draft), { refused: "Reply not sent" });
    if (outcome.status !== "done") return;
    // At once: the next key would bring back the text that the field still shows.
    flushSync(() => onDraft(withoutSent(draft)));
    conversation.accept(outcome.answer);
  };

  const action = thread?.status === "Resolved" ? REOPEN : RESOLVE;
  const [submitStatus, isChanging] = useSubmit(`support-status:${id}`);
  const changeStatus = async () => {
    const outcome = await submitStatus(() => setThreadStatus(id, action.status), {
      done: () => action.done,
      reload: ["support_threads"],
    });
    if (outcome.status === "done") conversation.accept(outcome.answer);
  };

  return (
    <>
      <SupportHeader
        Icon={UserRound}
        title={thread?.name || "Chat"}
        sub={thread ? [thread.ticket, thread.role, thread.server, thread.status].join(" · ") : "Loading…"}
        onBack={onBack}
        right={
          thread && (
            <Button size="small" busy={isChanging} onClick={changeStatus}>
              {action.label}
            </Button>
          )
        }
      />
      <SupportMessageList conversation={conversation} viewer="staff" />
      <SupportComposer
        draft={draft}
        onChange={onDraft}
        onSend={reply}
        sending={isSending}
        allowImage
        placeholder="Write a reply…"
      />
    </>
  );
}
