/*
 * Draws one chat message as a bubble, on the right in the accent colour when `mine` is set,
 * otherwise on the left in the card colours. The bottom corner on the bubble's own side is less
 * rounded, which gives it a direction.
 */
import type { ReactNode } from "react";
import { formatTime } from "@/core/format/dates";
import { useBrandStyle } from "@/core/ui/brand-style";
import { cx } from "@/core/ui/cx";

interface MessageBubbleProps {
  mine: boolean;
  name?: string;
  /**
   * Compared with `undefined`, so a time of 0 is still shown, whereas an empty `name` drops its
   * line.
   */
  time?: number;
  children: ReactNode;
}

export function MessageBubble({ mine, name, time, children }: MessageBubbleProps) {
  const { accent, onAccent, card, line } = useBrandStyle();
  return (
    <div className={cx("max-w-[82%]", mine ? "self-end" : "self-start")}>
      {name && <p className="mb-0.5 truncate px-2 text-2xs font-medium text-muted">{name}</p>}
      <div
        className={cx(
          "grid w-fit gap-1.5 rounded-[18px] border px-3.5 py-2 text-sm whitespace-pre-wrap wrap-anywhere",
          mine ? "rounded-br-[5px]" : "rounded-bl-[5px]",
        )}
        style={
          mine
            ? { background: accent, borderColor: accent, color: onAccent }
            : { background: card, borderColor: line }
        }
      >
        {children}
        {time !== undefined && (
          <span className={cx("-mt-1 text-right text-3xs tabular-nums", !mine && "text-muted")}>
            {formatTime(time, "HH:mm")}
          </span>
        )}
      </div>
    </div>
  );
}
