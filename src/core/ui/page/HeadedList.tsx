import { RefreshCw } from "lucide-react";
import type { ReactNode } from "react";
import { cx } from "../cx";
import { Loading } from "../states/Loading";

export interface HeadedListProps {
  heading: ReactNode;
  /** At the right of the heading, beside an icon that spins while loading. */
  status: string;
  isLoading: boolean;
  /** Replaces that icon. */
  mark?: ReactNode;
  /** Covers the list while it is given. */
  loadingText?: string | false;
  children: ReactNode;
}

/** A list under a heading line that shows whether it is loading. */
export const HeadedList = ({ heading, status, isLoading, mark, loadingText, children }: HeadedListProps) => (
  <section className="relative flex min-w-0 flex-1 flex-col">
    <header className="flex min-h-11 shrink-0 flex-wrap items-center justify-between gap-x-3 border-line border-b bg-card px-3 py-1.5 sm:pr-4 sm:pl-5">
      <h2 className="wrap-anywhere font-semibold text-sm">{heading}</h2>
      <span className="flex items-center gap-1.5 font-semibold text-2xs text-muted tracking-wide">
        {mark ?? <RefreshCw aria-hidden="true" className={cx("size-3", isLoading && "animate-spin")} />}
        {status}
      </span>
    </header>
    {children}
    {loadingText && (
      <div className="absolute inset-0 top-11 z-10 bg-card/75">
        <Loading text={loadingText} />
      </div>
    )}
  </section>
);
