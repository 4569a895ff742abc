/*
 * Lists the support chats of one status and shows a chosen chat in place of the list. The selected
 * tab goes into the request, a click on a row fills `opened`, and the chat's Back clears it again.
 * Since the inbox itself stays mounted meanwhile, the tab and the unsent drafts survive opening
 * and leaving chats, but they go when the inbox unmounts.
 */
import { Inbox } from "lucide-react";
import { useState } from "react";
import { useLoad } from "@/core/api/useLoad";
import { VirtualList } from "@/core/table/VirtualList";
import { ChipTabs } from "@/core/ui/controls/ChipTabs";
import { RefreshButton } from "@/core/ui/controls/RefreshButton";
import { Avatar } from "@/core/ui/display/Avatar";
import { Badge } from "@/core/ui/display/Badge";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import type { Tone } from "@/core/ui/tones";
import { isNotReady } from "./actions";
import { SupportContactsCard } from "./contacts/SupportContactsCard";
import { type Draft, EMPTY_DRAFT } from "./draft";
import { InboxThread } from "./InboxThread";
import { SupportHeader } from "./SupportHeader";
import { ThreadsPlaceholder } from "./ThreadsPlaceholder";
import {
  lastMessageTime,
  readThreadList,
  STATUSES,
  type SupportThread,
  type ThreadId,
  type ThreadStatus,
} from "./threads";

/**
 * Typed as a full `Record`, so a new status does not compile until it has a tone.
 */
const STATUS_TONES: Record<ThreadStatus, Tone> = { Open: "sell", Waiting: "brand", Resolved: "buy" };

/** The support team's side: the chats of the accounts below, by status. */
export function SupportInbox({ onBack }: { onBack: () => void }) {
  const [status, setStatus] = useState<ThreadStatus>("Open");
  // A snapshot of the row as clicked, which later loads of the list do not update.
  const [opened, setOpened] = useState<SupportThread>();
  // One per chat, so that a reply meant for one account is never sent to another.
  const [drafts, setDrafts] = useState<ReadonlyMap<ThreadId, Draft>>(new Map());
  const list = useLoad(
    "support_threads",
    { status },
    { read: readThreadList, every: 10_000, keep: ["status"] },
  );

  // This return has to stay below the hooks. The list's `useLoad` therefore keeps running while a
  // chat is open.
  if (opened) {
    // The id serves as `key`, so another chat gets a fresh `InboxThread`. It also selects the
    // draft: each change is applied to the latest one in a copied `Map`, because React would not
    // notice a map changed in place.
    const { id } = opened;
    return (
      <InboxThread
        key={id}
        listed={opened}
        draft={drafts.get(id) ?? EMPTY_DRAFT}
        onDraft={(change) => setDrafts((all) => new Map(all).set(id, change(all.get(id) ?? EMPTY_DRAFT)))}
        onBack={() => {
          setOpened(undefined);
          // The chat may have been answered or resolved meanwhile, so the list is asked for again
          // at once.
          void list.reload();
        }}
      />
    );
  }

  const counts = list.data?.counts;
  // After a change of tab, the data held may still be the answer for the old one. Going from
  // "Open" to "Waiting", `threads` is undefined until `asked` names "Waiting", so open chats are
  // not listed under the wrong tab.
  const threads = list.asked?.status === status ? list.data?.threads : undefined;
  // A count of 0 is kept by `??`. Without counts, "--" marks the number as unknown, except after a
  // failure that `isNotReady` recognises, which counts as 0.
  const openCount = counts?.get("Open") ?? (isNotReady(list.failure) ? 0 : "--");
  return (
    <>
      <SupportHeader
        Icon={Inbox}
        title="Support inbox"
        sub={`${openCount} open chats`}
        right={<RefreshButton load={list} />}
        onBack={onBack}
      />
      <SupportContactsCard />
      <div className="py-2">
        <ChipTabs
          items={STATUSES.map((key) => ({
            key,
            label: counts?.get(key) ? `${key} (${counts.get(key)})` : key,
            active: key === status,
            onClick: () => setStatus(key),
          }))}
        />
      </div>
      {threads && <StaleNotice load={list} />}
      {threads?.length ? (
        <div className="min-h-0 flex-1 overflow-y-auto border-line border-t">
          <VirtualList items={threads} itemKey={({ id }) => id} height={93} load={list}>
            {(thread) => <ThreadRow thread={thread} onOpen={() => setOpened(thread)} />}
          </VirtualList>
        </div>
      ) : (
        <ThreadsPlaceholder load={list} isLoaded={threads !== undefined}>
          <EmptyState
            icon={<Inbox />}
            title={`No ${status.toLowerCase()} chats`}
            sub="New messages from users show here"
          />
        </ThreadsPlaceholder>
      )}
    </>
  );
}

/**
 * The row's height must match the 93 given to `VirtualList`. With Tailwind's default sizes that is
 * 24 px of padding, three lines of 20 px, two gaps of 4 px and a 1 px border. The parts are spans
 * because a button may not contain block elements such as `div`.
 */
const ThreadRow = ({ thread, onOpen }: { thread: SupportThread; onOpen: () => void }) => (
  <button
    type="button"
    onClick={onOpen}
    className="flex w-full gap-3 border-line border-b px-4 py-3 text-left -outline-offset-2 hover:bg-hover"
  >
    <Avatar name={thread.username} />
    <span className="grid min-w-0 flex-1 grid-cols-1 gap-1">
      <span className="flex items-baseline justify-between gap-2">
        <span className="truncate text-sm font-semibold">{thread.name}</span>
        <span className="shrink-0 text-xs text-muted">{lastMessageTime(thread.lastAt)}</span>
      </span>
      <span className="truncate text-sm text-muted">{thread.lastMessage}</span>
      <span className="flex items-center gap-2">
        <Badge tone={STATUS_TONES[thread.status]}>{thread.status}</Badge>
        <span className="min-w-0 flex-1 text-xs text-muted">
          {[thread.role, thread.server, thread.ticket].join(" · ")}
        </span>
        {thread.unreadByStaff > 0 && (
          <span className="grid h-5 min-w-5 place-items-center rounded-full bg-brand px-1.5 text-2xs font-bold text-on-brand">
            {thread.unreadByStaff}
          </span>
        )}
      </span>
    </span>
  </button>
);
