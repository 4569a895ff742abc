/*
 * Draws the conversation with the assistant: its entries as bubbles, then the suggested questions
 * as chips, then the typing dots. It holds no conversation state of its own. Pressing a chip
 * passes its intent to ask, which adds entries and so leads to a new set of chips. The "human"
 * chip is the exception: it calls onHandOver directly and asks the assistant nothing.
 */
import { useSession } from "@/core/session/session";
import { isWalletEnabled } from "@/core/session/wallet";
import { useBrandStyle } from "@/core/ui/brand-style";
import { MessageBubble } from "../MessageBubble";
import { MessageLog } from "../MessageLog";
import { chipLabel, offeredChips } from "./answers";
import { BotAnswerCard } from "./BotAnswerCard";
import type { Assistant } from "./useAssistant";

interface AssistantLogProps {
  assistant: Assistant;
  onHandOver: () => void;
}

export function AssistantLog({ assistant: { entries, isTyping, ask }, onHandOver }: AssistantLogProps) {
  const { accentInk, card, tint } = useBrandStyle();
  const hasWallet = useSession(({ profile }) => isWalletEnabled(profile));
  // Chips come from the newest entry alone. A question of the viewer's own is added without chips,
  // so the row disappears while its answer is awaited. Before the greeting arrives there is no
  // entry, and the empty list stands for that.
  const chips = offeredChips(entries.at(-1)?.chips ?? [], hasWallet);
  return (
    <MessageLog revision={entries}>
      {entries.map(({ id, mine, time, text, card, note }) => (
        <MessageBubble key={id} mine={mine} time={time}>
          <p>{text}</p>
          {card && <BotAnswerCard card={card} />}
          {note && <p className="text-xs text-muted">{note}</p>}
        </MessageBubble>
      ))}
      {chips.length > 0 && (
        // On a short screen, wrapped chips would push the answer out of view.
        <div className="no-scrollbar -mx-4 flex gap-1.5 overflow-x-auto px-4 *:shrink-0 pointer-fine:flex-wrap [@media(min-height:780px)]:flex-wrap">
          {chips.map((intent) => (
            <button
              key={intent}
              type="button"
              onClick={() => (intent === "human" ? onHandOver() : ask({ intent }))}
              className="min-h-10 rounded-full border px-3 text-xs font-semibold lg:min-h-8"
              style={{ color: accentInk, background: card, borderColor: tint(0.35) }}
            >
              {chipLabel(intent)}
            </button>
          ))}
        </div>
      )}
      {isTyping && <TypingDots />}
    </MessageLog>
  );
}

/**
 * Delays of 0, 150 and 300 ms make the dots bounce one after another. They contain no text, so the
 * status role and label are what tells a screen reader that an answer is coming.
 */
const TypingDots = () => (
  <MessageBubble mine={false}>
    <span role="status" aria-label="The assistant is typing" className="flex gap-1 py-1.5">
      {[0, 150, 300].map((delay) => (
        <span
          key={delay}
          className="size-1.5 animate-bounce rounded-full bg-muted"
          style={{ animationDelay: `${delay}ms` }}
        />
      ))}
    </span>
  </MessageBubble>
);
