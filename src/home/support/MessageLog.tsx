import { type ReactNode, useEffect, useRef } from "react";

interface MessageLogProps {
  /** The log scrolls to its end whenever this changes. */
  revision: unknown;
  children: ReactNode;
}

/** The scrolling part of a conversation. */
export function MessageLog({ revision, children }: MessageLogProps) {
  const log = useRef<HTMLDivElement>(null);
  const scrollToEnd = () => {
    log.current?.scrollTo({ top: log.current.scrollHeight, behavior: "smooth" });
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: `revision` is the trigger
  useEffect(scrollToEnd, [revision]);
  return (
    <div
      ref={log}
      // A photo takes up its height only once it has loaded.
      onLoadCapture={scrollToEnd}
      role="log"
      aria-label="Conversation"
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard must be able to scroll it
      tabIndex={0}
      // Safari adds the padding once more beside a row that is as wide as the log.
      className="flex min-h-0 flex-1 flex-col gap-2.5 overflow-x-hidden overflow-y-auto p-4 -outline-offset-2 select-text *:shrink-0"
    >
      {children}
    </div>
  );
}
