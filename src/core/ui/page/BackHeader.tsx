import { ChevronLeft } from "lucide-react";
import type { ReactNode } from "react";
import { useBrandStyle } from "../brand-style";
import { IconButton } from "../controls/IconButton";
import { cx } from "../cx";
import { PageTitle } from "./PageTitle";

interface BackHeaderProps {
  title: ReactNode;
  right?: ReactNode;
  /** By default the back button goes one step back in the history. */
  onBack?: () => void;
  border?: boolean;
}

/** The header of a phone screen that is opened from another one. */
export function BackHeader({ title, right, onBack, border }: BackHeaderProps) {
  const { page, line } = useBrandStyle();
  return (
    <header
      className={cx("flex min-h-14 shrink-0 items-center gap-3 px-4 py-2", border && "border-b")}
      style={{ background: page, borderColor: line }}
    >
      <IconButton variant="brand" label="Back" onClick={() => (onBack ? onBack() : window.history.back())}>
        <ChevronLeft />
      </IconButton>
      <PageTitle className="flex-1 text-title!">{title}</PageTitle>
      {right}
    </header>
  );
}
