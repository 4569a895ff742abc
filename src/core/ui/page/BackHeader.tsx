/*
 * Lays out a back button, title, badge and optional content at the right, with a subtitle below.
 * The colours come from the brand at run time, hence the inline style.
 */
import { ChevronLeft } from "lucide-react";
import type { ReactNode } from "react";
import { useBrandStyle } from "../brand-style";
import { IconButton } from "../controls/IconButton";
import { cx } from "../cx";
import { FITTED_TITLE, PageTitle, PHONE_HEADER_ROW } from "./PageTitle";

interface BackHeaderProps {
  title: ReactNode;
  /** Beside the title. */
  badge?: ReactNode;
  subtitle?: ReactNode;
  /**
   * Wraps onto a line of its own, aligned right, when the row is too narrow: the title's block
   * does not shrink below its minimum content width.
   */
  right?: ReactNode;
  /** By default the back button goes one step back in the history. */
  onBack?: () => void;
  /**
   * The accessible name of the button, which shows only an icon.
   */
  backLabel?: string;
  /**
   * Without it the line colour is set but no line is drawn.
   */
  border?: boolean;
}

/** The header of a phone screen that is opened from another one. */
export function BackHeader(props: BackHeaderProps) {
  // `onBack` is called without the click event, and it replaces the step back in the history
  // entirely.
  const { title, badge, subtitle, right, onBack, backLabel = "Back", border } = props;
  const { page, line } = useBrandStyle();
  return (
    <header className={cx("shrink-0", border && "border-b")} style={{ background: page, borderColor: line }}>
      <div className={cx(PHONE_HEADER_ROW, "flex-wrap justify-end")}>
        <IconButton
          variant="brand"
          label={backLabel}
          onClick={() => (onBack ? onBack() : window.history.back())}
        >
          <ChevronLeft />
        </IconButton>
        <div className="flex min-w-min flex-1 items-center gap-2">
          <PageTitle className={FITTED_TITLE}>{title}</PageTitle>
          {badge}
        </div>
        {right}
      </div>
      {subtitle && <p className="px-4 pb-2 text-muted text-xs max-[359px]:px-3">{subtitle}</p>}
    </header>
  );
}
