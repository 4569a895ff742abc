import type { KeyboardEvent, ReactNode } from "react";
import { useBrandStyle } from "../brand-style";
import { cx } from "../cx";

const FRAME = "rounded-xl border p-3.5";

/** A row of a phone list as a card. It is clickable only with `onClick`, and may contain buttons. */
export function RowCard({ children, onClick }: { children: ReactNode; onClick?: () => void }) {
  const { card, line } = useBrandStyle();
  const style = { background: card, borderColor: line };
  if (!onClick) {
    return (
      <div className={FRAME} style={style}>
        {children}
      </div>
    );
  }
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.target !== event.currentTarget || (event.key !== "Enter" && event.key !== " ")) return;
    event.preventDefault();
    onClick();
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: a button could not hold the row's own buttons
    <div
      role="button"
      tabIndex={0}
      onClick={onClick}
      onKeyDown={onKeyDown}
      className={cx(FRAME, "transition active:scale-[0.99]")}
      style={style}
    >
      {children}
    </div>
  );
}
