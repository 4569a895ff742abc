import { ChevronDown, ChevronUp, RefreshCw } from "lucide-react";
import type { ReactNode } from "react";
import { type Breakpoint, useBelow } from "@/core/ui/breakpoints";
import { cx } from "@/core/ui/cx";
import { LoadingText } from "@/core/ui/states/LoadingText";

interface BookFrameProps {
  heading: ReactNode;
  /** At the right of the heading, beside an icon that spins while loading. */
  status: string;
  isLoading: boolean;
  /** Covers the list while it is given. */
  veil?: string | false;
  form?: ReactNode;
  /** Below this width the form moves from the left of the list to above it. */
  stackBelow?: Breakpoint;
  /** Folds the stacked form behind a button. */
  fold?: { isOpen: boolean; label: string; onToggle: () => void };
  children: ReactNode;
}

/** The work area of a book: an optional form and the headed list. Both keep their state across a resize. */
export function BookFrame({
  heading,
  status,
  isLoading,
  veil,
  form,
  stackBelow = "lg",
  fold,
  children,
}: BookFrameProps) {
  const isStacked = useBelow(stackBelow);
  const isFoldable = isStacked && fold;
  return (
    <div className={cx("flex flex-1", isStacked ? "flex-col" : "min-h-0")}>
      {form && (
        <aside
          className={cx(
            "shrink-0 border-line bg-card",
            isStacked ? "border-b" : "w-1/3 max-w-sm overflow-y-auto border-r",
          )}
        >
          {isFoldable && (
            <button
              type="button"
              aria-expanded={fold.isOpen}
              onClick={fold.onToggle}
              className="flex min-h-11 w-full items-center justify-between gap-2 px-3 py-2 text-left font-semibold text-brand text-sm sm:px-5"
            >
              {fold.label}
              {fold.isOpen ? (
                <ChevronUp className="size-4 shrink-0" />
              ) : (
                <ChevronDown className="size-4 shrink-0" />
              )}
            </button>
          )}
          <div hidden={isFoldable && !fold.isOpen} className="px-3 py-3 sm:px-5">
            {form}
          </div>
        </aside>
      )}
      <section className="relative flex min-w-0 flex-1 flex-col">
        <header className="flex min-h-11 shrink-0 flex-wrap items-center justify-between gap-x-3 border-line border-b bg-card px-3 py-1.5 sm:pr-4 sm:pl-5">
          <h2 className="wrap-anywhere font-semibold text-sm">{heading}</h2>
          <span className="flex items-center gap-1.5 font-semibold text-2xs text-muted tracking-wide">
            <RefreshCw aria-hidden="true" className={cx("size-3", isLoading && "animate-spin")} />
            {status}
          </span>
        </header>
        {children}
        {veil && (
          <div className="absolute inset-0 top-11 z-10 bg-card/75">
            <LoadingText>{veil}</LoadingText>
          </div>
        )}
      </section>
    </div>
  );
}
