/*
 * Shows one support chat to staff, with its messages, a reply field and a button that changes its
 * status. Replies and status changes are separate submissions, and a "done" answer to either is
 * handed to `conversation.accept`. The draft belongs to the parent, so it is read from `draft` and
 * changed through `onDraft`.
 */
import { UserRound } from "lucide-react";
import { useSubmit } from "@/core/api/submit";
import { Button } from "@/core/ui/controls/Button";
import { sendMessage, setThreadStatus } from "./actions";
import { type Draft, type DraftChange, entryOf, quoted } from "./draft";
import { SupportComposer } from "./SupportComposer";
import { SupportHeader } from "./SupportHeader";
import { SupportMessageList } from "./SupportMessageList";
import type { SupportThread } from "./threads";
import { useSupportThread } from "./useSupportThread";

/**
 * `status` is what is sent to `setThreadStatus`, `label` names the button and the submission, and
 * `done` is the text for success.
 */
const RESOLVE = { label: "Resolve", status: "Resolved", done: "Marked resolved" } as const;
const REOPEN = { label: "Re-open", status: "Open", done: "Re-opened" } as const;

interface InboxThreadProps {
  /** As the list had it. */
  listed: SupportThread;
  draft: Draft;
  onDraft: (change: DraftChange) => void;
  onBack: () => void;
}

/** One chat of the inbox. */
export function InboxThread({ listed, draft, onDraft, onBack }: InboxThreadProps) {
  const { id } = listed;
  const conversation = useSupportThread(id);
  // The list's copy fills the header until the chat itself has loaded, and from then on the loaded
  // thread wins.
  const thread = conversation.thread ?? listed;
  const where = `the chat of ${thread.name}`;

  const [submitReply, isSending] = useSubmit(`support-reply:${id}`);
  const reply = async () => {
    const outcome = await submitReply(() => sendMessage(id, draft), {
      what: `Send ${quoted(draft)} to ${thread.name}`,
      where,
      entry: entryOf(draft, onDraft),
      refused: "Reply not sent",
      reload: conversation.reload,
    });
    if (outcome.status === "done") conversation.accept(outcome.answer);
  };

  // A chat that is "Open" or "Waiting" offers "Resolve". A "Resolved" one offers "Re-open", which
  // sets it to "Open" even if it was "Waiting" before.
  const action = thread.status === "Resolved" ? REOPEN : RESOLVE;
  const [submitStatus, isChanging] = useSubmit(`support-status:${id}`);
  const changeStatus = async () => {
    const outcome = await submitStatus(() => setThreadStatus(id, action.status), {
      what: `${action.label} ${where}`,
      where,
      done: () => action.done,
      reload: conversation.reload,
    });
    // With any other outcome the conversation is left as it was.
    if (outcome.status === "done") conversation.accept(outcome.answer);
  };

  return (
    <>
      <SupportHeader
        Icon={UserRound}
        title={thread.name}
        sub={[thread.ticket, thread.role, thread.server, thread.status].join(" · ")}
        onBack={onBack}
        right={
          <Button size="small" busy={isChanging} onClick={changeStatus}>
            {action.label}
          </Button>
        }
      />
      <SupportMessageList conversation={conversation} viewer="staff" />
      <SupportComposer
        addressee={thread.username}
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
