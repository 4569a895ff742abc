import type { SyntheticEvent } from "react";
import { cx } from "../ui/cx";
import type { Tone } from "../ui/tones";
import type { Column } from "./columns";
import type { FittedColumn } from "./fit";

const ALIGN = { left: "text-left", center: "text-center", right: "text-right" };

type CellColumn = Pick<FittedColumn<never>, "align" | "truncate" | "pinned" | "actions" | "joined">;

/** Sticky cells inherit the row's background to cover the cells that scroll under them. */
export const cellClass = ({ align = "left", truncate, pinned, actions, joined }: CellColumn) =>
  cx(
    "whitespace-nowrap border-line px-3",
    ALIGN[align],
    // With a maximum width of 0 the content cannot widen its column.
    truncate && !joined && "max-w-0 truncate",
    joined && "py-1",
    pinned && "sticky left-0 z-[1] bg-inherit",
    // The padding keeps the buttons of neighbouring rows apart.
    actions && "shadow-over-hidden-cells sticky right-0 z-[1] border-l bg-inherit py-1",
  );

/** One column's line in a cell that several share. A truncated one does not widen the cell. */
export const partClass = ({ truncate }: Column<never>) =>
  cx("leading-4", truncate && "w-0 min-w-full truncate");

/** The lines below the first. */
export const FURTHER_LINE = "text-2xs text-muted";

/** A row that was removed while a hand was in the list. */
export const GONE = "opacity-40 grayscale";

/** Opaque, because sticky cells inherit them. */
export const ROW_TINT: Record<Tone, string> = {
  neutral: "bg-[color-mix(in_srgb,var(--text)_5%,var(--card))]",
  brand: "bg-[color-mix(in_srgb,var(--primary)_7%,var(--card))]",
  buy: "bg-[color-mix(in_srgb,var(--buy)_7%,var(--card))]",
  sell: "bg-[color-mix(in_srgb,var(--sell)_7%,var(--card))]",
  warning: "bg-[color-mix(in_srgb,var(--warning-ink)_9%,var(--card))]",
  purple: "bg-[color-mix(in_srgb,#a855f7_8%,var(--card))]",
  blue: "bg-[color-mix(in_srgb,#3b82f6_8%,var(--card))]",
};

/** Whether an event belongs to a control in the row, or to a portal (menu, dialog) that the row has opened. */
export function isFromControl({ target, currentTarget }: SyntheticEvent): boolean {
  if (!(target instanceof Element) || !currentTarget.contains(target)) return true;
  const control = target.closest("button, a, input, select, textarea, label, [role=switch]");
  return control !== null && currentTarget.contains(control);
}
