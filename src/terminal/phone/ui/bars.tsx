/*
 * Draws the fixed strips of the phone terminal: the header with its buttons, the bars and captions
 * above sections, and the class list for the scrolling area. The components hold no state; what
 * they show and what a press does come in as props. BackButton falls back to HeaderIconButton when
 * it has no label, and the buttons are meant to fill the header's left and right slots.
 */
import { ChevronLeft, type LucideIcon } from "lucide-react";
import type { ReactNode } from "react";
import { cx } from "@/core/ui/cx";

interface TerminalHeaderProps {
  title: ReactNode;
  left?: ReactNode;
  right?: ReactNode;
}

/**
 * The outer columns share the free width equally, so the title stays centred even when one slot is
 * empty. They do not shrink below their content, whereas the middle one may shrink to zero, so a
 * long title is cut off before a button is.
 */
export const TerminalHeader = ({ title, left, right }: TerminalHeaderProps) => (
  <header className="grid h-12 shrink-0 grid-cols-[minmax(max-content,1fr)_minmax(0,auto)_minmax(max-content,1fr)] items-center gap-1 border-line border-b bg-(--head) px-1.5">
    <div className="flex items-center">{left}</div>
    <div className="truncate text-center font-semibold text-base standstill:translate-y-1.5">{title}</div>
    <div className="flex items-center justify-end">{right}</div>
  </header>
);

interface HeaderButtonProps {
  label: string;
  onClick: () => void;
  /**
   * Replaces the default text-brand on an icon button, but is added to the text button's own
   * classes.
   */
  className?: string;
}

/**
 * The icon carries no text, so the label goes into title, which gives the button both its tooltip
 * and its accessible name.
 */
export const HeaderIconButton = ({
  label,
  icon: Icon,
  onClick,
  className = "text-brand",
}: HeaderButtonProps & { icon: LucideIcon }) => (
  <button
    type="button"
    title={label}
    onClick={onClick}
    className={cx("grid size-9 shrink-0 place-items-center", className)}
  >
    <Icon className="size-5.25" />
  </button>
);

export const HeaderTextButton = ({ label, onClick, className }: HeaderButtonProps) => (
  <button type="button" onClick={onClick} className={cx("h-9 px-2 text-brand text-md", className)}>
    {label}
  </button>
);

/** With a label it names where it leads. */
export const BackButton = ({ label, onClick }: { label?: string; onClick: () => void }) =>
  label ? (
    <button type="button" onClick={onClick} className="flex h-9 items-center pr-2 text-brand text-md">
      <ChevronLeft className="size-5.25" /> {label}
    </button>
  ) : (
    <HeaderIconButton label="Back" icon={ChevronLeft} onClick={onClick} />
  );

interface SectionBarProps {
  title: string;
  /** Bulk operations on a list that has not loaded would do nothing and report success. */
  disabled: boolean;
  onMore: () => void;
}

export const SectionBar = ({ title, disabled, onMore }: SectionBarProps) => (
  <div className="flex h-8 items-center justify-between border-line border-y bg-page pl-3.5">
    <h2 className="font-semibold text-dense">{title}</h2>
    <button
      type="button"
      aria-label={`${title} bulk operations`}
      disabled={disabled}
      onClick={onMore}
      className="h-8 px-3.5 text-muted disabled:opacity-40"
    >
      •••
    </button>
  </div>
);

export const SectionCaption = ({ children }: { children: string }) => (
  <h2 className="px-4 pt-5 pb-1.5 text-muted text-xs uppercase">{children}</h2>
);

/**
 * For a child of a flex column: it takes the height left over and scrolls inside it.
 * overscroll-contain keeps a scroll that reaches the end from moving what lies behind.
 */
export const SCROLLER = "min-h-0 flex-1 overflow-y-auto overscroll-contain";
