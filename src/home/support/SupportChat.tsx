/*
 * Puts an assistant tab and a support team tab over one composer and one shared draft, so text
 * survives a change of tab. For the team tab, the list of threads suggests a chat,
 * `useSupportThread` loads it, and the answer to a sent message pins it in `started`. Whether that
 * chat is still open then decides if the next message continues it or begins a new one.
 */
import { Bot, Headset } from "lucide-react";
import { useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { type Load, useLoad } from "@/core/api/useLoad";
import { Button } from "@/core/ui/controls/Button";
import { ChipTabs } from "@/core/ui/controls/ChipTabs";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { isNotReady, sendMessage, setThreadStatus } from "./actions";
import { AssistantLog } from "./assistant/AssistantLog";
import { useAssistant } from "./assistant/useAssistant";
import { SupportContactsCard } from "./contacts/SupportContactsCard";
import { EMPTY_DRAFT, entryOf, quoted } from "./draft";
import { SupportComposer } from "./SupportComposer";
import { SupportHeader } from "./SupportHeader";
import { SupportMessageList } from "./SupportMessageList";
import { ThreadsPlaceholder } from "./ThreadsPlaceholder";
import { readThread, readThreadList, type SupportThread } from "./threads";
import { useSupportThread } from "./useSupportThread";

/**
 * Prefers the first chat that is not resolved and falls back to the first of the list, so a
 * finished chat can still be read. Statuses of Resolved, Waiting give the second chat, Resolved,
 * Resolved give the first, and an empty or absent list gives `undefined`.
 */
const currentThread = (threads: SupportThread[] = []) =>
  threads.find(({ status }) => status !== "Resolved") ?? threads[0];

/** An account's side of the support desk: the assistant, and the chat with the support team. */
export function SupportChat({ onBack }: { onBack: () => void }) {
  const [isTeamTab, setTeamTab] = useState(false);
  // Never goes back to false, so the count of new messages does not reappear on the tab after a
  // return to the assistant.
  const [hasSeenTeamTab, setSeenTeamTab] = useState(false);
  const openTeamTab = () => {
    setTeamTab(true);
    setSeenTeamTab(true);
  };
  const assistant = useAssistant(openTeamTab);
  const [draft, setDraft] = useState(EMPTY_DRAFT);

  const list = useLoad("support_threads", {}, { read: readThreadList });
  const [started, setStarted] = useState<SupportThread>();
  // A pinned chat wins over the list, so a reload that changes the list's order does not switch
  // the chat on screen.
  const chosen = started ?? currentThread(list.data?.threads);
  const conversation = useSupportThread(chosen?.id, isTeamTab);
  const thread = conversation.thread ?? chosen;
  // Undefined both without a chat and with a resolved one. In either case `send` passes no id.
  const openThread = thread?.status === "Resolved" ? undefined : thread;
  const unread = hasSeenTeamTab ? 0 : (list.data?.unread ?? 0);

  // Keeps the submissions of different chats apart. Those made without an open chat share the key
  // "new".
  const chat = openThread?.id ?? "new";
  const reload = () => {
    // The open chat stays on screen, whichever the list then names first. Without one, the message may have begun one.
    setStarted(openThread);
    return Promise.all([conversation.reload(), list.reload()]);
  };
  const [submitMessage, isSending] = useSubmit(`support-message:${chat}`);
  const send = async () => {
    const outcome = await submitMessage(() => sendMessage(openThread?.id, draft), {
      what: `Send ${quoted(draft)} to the support team`,
      where: "the chat with the support team",
      entry: entryOf(draft, setDraft),
      refused: "Message not sent",
      reload,
    });
    if (outcome.status !== "done") return;
    conversation.accept(outcome.answer);
    // Pins the chat named in the answer, which matters when the message has just begun one. If the
    // answer holds no readable thread, the chat chosen before stays.
    setStarted(readThread(outcome.answer.thread) ?? chosen);
  };

  const [submitStatus, isClosing] = useSubmit(`support-status:${chat}`);
  const closeChat = async ({ id, ticket }: SupportThread) => {
    const outcome = await submitStatus(() => setThreadStatus(id, "Resolved"), {
      what: `Close chat ${ticket}`,
      where: "the status above the chat",
      done: () => "Chat closed",
      reload,
    });
    // Once the thread reads "Resolved", `openThread` becomes undefined: the close button goes away
    // and the next message starts a new chat.
    if (outcome.status === "done") conversation.accept(outcome.answer);
  };

  // Only the text is used and cleared. A photo attached on the team tab stays in the draft for a
  // later message there.
  const ask = () => {
    assistant.ask({ text: draft.text.trim() });
    setDraft({ ...draft, text: "" });
  };

  // Without an open chat a message starts one, so the list must be known: it may hold the running one.
  const isListKnown = !list.isLoading && (!list.failure || isNotReady(list.failure));
  // An open chat can be written to even while the list is loading or has failed. Without one,
  // sending waits until the list has loaded or has failed in the way `isNotReady` recognises.
  const canSend = openThread !== undefined || isListKnown;
  // The wording for a new chat needs a resolved thread on screen. With no thread at all the
  // ordinary text is shown.
  const teamPlaceholder = thread && !openThread ? "Write to start a new chat…" : "Type a message…";
  return (
    <>
      {isTeamTab ? (
        <SupportHeader
          Icon={Headset}
          title="Support team"
          sub={thread ? `Ticket ${thread.ticket} · ${thread.status}` : "We usually reply within minutes"}
          onBack={onBack}
          right={
            openThread && (
              <Button size="small" busy={isClosing} onClick={() => closeChat(openThread)}>
                Close chat
              </Button>
            )
          }
        />
      ) : (
        <SupportHeader Icon={Bot} title="Support" sub="Assistant · replies instantly" onBack={onBack} />
      )}
      <SupportContactsCard />
      <div className="pt-2 pb-1">
        <ChipTabs
          items={[
            { label: "Assistant", active: !isTeamTab, onClick: () => setTeamTab(false) },
            {
              key: "team",
              label: unread > 0 ? `Support team · ${unread} new` : "Support team",
              active: isTeamTab,
              onClick: openTeamTab,
            },
          ]}
        />
      </div>
      {!isTeamTab && <AssistantLog assistant={assistant} onHandOver={openTeamTab} />}
      {isTeamTab &&
        (thread && (canSend || !list.failure) ? (
          <SupportMessageList conversation={conversation} viewer="user" />
        ) : (
          <NoChat list={list} isKnown={isListKnown} />
        ))}
      <SupportComposer
        draft={draft}
        onChange={setDraft}
        {...(isTeamTab
          ? {
              addressee: "team",
              onSend: send,
              sending: isSending,
              disabled: !canSend,
              allowImage: true,
              placeholder: teamPlaceholder,
            }
          : { addressee: "assistant", onSend: ask, placeholder: "Ask a question…" })}
      />
    </>
  );
}

/**
 * `isKnown` comes from the caller because a failure that `isNotReady` recognises also counts as a
 * known, empty list.
 */
const NoChat = ({ list, isKnown }: { list: Load<unknown>; isKnown: boolean }) => (
  <ThreadsPlaceholder load={list} isLoaded={isKnown}>
    <EmptyState
      icon={<Headset />}
      title="Chat with our support team"
      sub="Describe your issue below. You can attach a screenshot. We'll reply right here."
    />
  </ThreadsPlaceholder>
);
