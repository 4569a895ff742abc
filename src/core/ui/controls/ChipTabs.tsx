/*
 * Renders a row of pill buttons coloured from the current brand's style. It holds no selection:
 * each item says whether it is active and brings its own click handler.
 */
import type { ReactNode } from "react";
import { useBrandStyle } from "../brand-style";

interface ChipTab {
  /**
   * Needed when `label` is an element: `String` turns a React element into "[object Object]", so
   * two such chips would share one key.
   */
  key?: string;
  label: ReactNode;
  active: boolean;
  onClick: () => void;
}

/** Filter chips in a row that scrolls sideways. */
export function ChipTabs({ items }: { items: readonly ChipTab[] }) {
  const { accent, onAccent, rows, card, line, muted } = useBrandStyle();
  const chosen = { background: accent, borderColor: accent, color: onAccent };
  const other = { background: rows === "lines" ? "transparent" : card, borderColor: line, color: muted };
  return (
    <div className="no-scrollbar flex shrink-0 gap-2 overflow-x-auto px-4 py-1 max-[359px]:gap-1.5">
      {items.map(({ key, label, active, onClick }) => (
        <button
          key={key ?? String(label)}
          type="button"
          aria-pressed={active}
          onClick={onClick}
          className="h-10 shrink-0 rounded-full border px-4 text-sm font-semibold whitespace-nowrap max-[359px]:px-2.5 max-[359px]:text-xs lg:h-8"
          style={active ? chosen : other}
        >
          {label}
        </button>
      ))}
    </div>
  );
}
