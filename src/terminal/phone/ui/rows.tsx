/*
 * Lays out the rows of the phone terminal's lists: a label with a figure, a settings row that may
 * be pressed, and the text for an empty list. All of it is plain rendering from props, without
 * state.
 */
import { ChevronRight } from "lucide-react";
import type { ReactNode } from "react";
import { cx } from "@/core/ui/cx";

export const InfoRow = ({
  label,
  small,
  children,
}: {
  /**
   * Given without a colon, which the row adds.
   */
  label: string;
  small?: boolean;
  children: ReactNode;
}) => (
  <p className={cx("flex justify-between gap-3 py-0.5", small ? "text-xs" : "text-dense")}>
    <span className={small ? "text-muted" : undefined}>{label}:</span>
    <span className="font-medium tabular-nums">{children}</span>
  </p>
);

interface SettingsRowProps {
  label: string;
  subText?: string;
  /**
   * When present, the label keeps its full width and this text is cut off instead.
   */
  value?: string;
  onClick?: () => void;
  chevron?: boolean;
  className?: string;
  /** At the right: a switch, a tick or a field. */
  children?: ReactNode;
}

export function SettingsRow({
  label,
  subText,
  value,
  onClick,
  chevron,
  className,
  children,
}: SettingsRowProps) {
  // With onClick the whole row is one button. A row that holds a switch or a field should leave
  // onClick out, since HTML allows no interactive element inside a button.
  const Row = onClick ? "button" : "div";
  return (
    <Row
      type={onClick && "button"}
      onClick={onClick}
      className={cx(
        "flex min-h-11 w-full items-center gap-2 border-line border-b bg-card px-4 py-1 text-left text-md -outline-offset-2",
        className,
      )}
    >
      <span className={cx("grow", value && "shrink-0")}>
        {label}
        {subText && <span className="block text-muted text-xs">{subText}</span>}
      </span>
      {value && <span className="truncate text-muted text-sm tabular-nums">{value}</span>}
      {children}
      {chevron && <ChevronRight className="size-4.5 shrink-0 text-muted" />}
    </Row>
  );
}

/** Behind a list of settings rows. */
export const SETTINGS_PAGE = "bg-page dark:bg-surface";

export const EmptyText = ({ children }: { children: string }) => (
  <p className="px-4 py-8 text-center text-muted text-sm">{children}</p>
);
