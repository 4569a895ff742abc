/*
 * Renders a support conversation as a message log, for the user's side or the staff's. Without a
 * thread, the log holds a spinner, or a retryable error once there is a problem. With a thread,
 * the same problem and reload go to a stale notice above the log, so messages already loaded stay
 * readable. Messages keep their array order, pass a check for a change of day, and end up as a
 * bubble or, when the system sent them, as a centred line.
 */
import { CircleCheck } from "lucide-react";
import { Fragment } from "react";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { Spinner } from "@/core/ui/states/Spinner";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import { MessageBubble } from "./MessageBubble";
import { MessageLog } from "./MessageLog";
import { dayLabel, type SupportMessage } from "./threads";
import type { Conversation } from "./useSupportThread";

interface SupportMessageListProps {
  conversation: Conversation;
  /** Whose messages are the viewer's own. */
  viewer: "user" | "staff";
}

export function SupportMessageList({ conversation, viewer }: SupportMessageListProps) {
  const { thread, messages, problem, reload } = conversation;
  return (
    <>
      {thread && <StaleNotice load={{ problem, reload, isLoading: false }} />}
      <MessageLog revision={messages}>
        {!thread && problem && <LoadFailed message={problem} onRetry={reload} />}
        {!thread && !problem && <Spinner label="Loading messages" className="m-auto size-6 text-muted" />}
        {messages.map((message, index) => {
          // A label is shown where it differs from the previous message's, so of three messages
          // labelled A, A and B, the second gets none and the third gets B. At index 0 there is no
          // previous message and dayLabel receives undefined.
          const day = dayLabel(message.createdAt);
          return (
            <Fragment key={message.id}>
              {day && day !== dayLabel(messages[index - 1]?.createdAt) && (
                <p className="self-center rounded-full bg-well px-3 py-0.5 text-2xs font-medium text-muted">
                  {day}
                </p>
              )}
              <Message message={message} mine={message.sender === viewer} />
            </Fragment>
          );
        })}
      </MessageLog>
    </>
  );
}

interface MessageProps {
  message: SupportMessage;
  mine: boolean;
}

function Message({ message: { sender, senderName, text, image, createdAt }, mine }: MessageProps) {
  // System messages leave here, before the bubble, so their image, sender name and time are not
  // shown.
  if (sender === "system")
    return (
      <p className="flex items-center justify-center gap-1.5 text-center text-xs font-medium text-buy">
        <CircleCheck aria-hidden="true" className="size-3.5 shrink-0" />
        {text}
      </p>
    );
  // A staff member named Asha appears as "Asha · Support". The viewer's own bubbles get no name at
  // all.
  const name = sender === "staff" ? `${senderName || "Support"} · Support` : senderName;
  return (
    <MessageBubble mine={mine} name={mine ? undefined : name} time={createdAt}>
      {image && (
        <img
          src={image}
          alt="Attachment"
          referrerPolicy="no-referrer"
          className="mt-1 max-h-60 w-full min-w-24 rounded-xl object-cover"
        />
      )}
      {text && <p>{text}</p>}
    </MessageBubble>
  );
}
