import { ChevronDown, ChevronUp } from "lucide-react";
import type { ReactNode } from "react";
import { type Breakpoint, useBelow } from "@/core/ui/breakpoints";
import { cx } from "@/core/ui/cx";
import { HeadedList, type HeadedListProps } from "@/core/ui/page/HeadedList";

interface BookFrameProps extends HeadedListProps {
  form?: ReactNode;
  /** Below this width the form moves from the left of the list to above it. */
  stackBelow?: Breakpoint;
  /** Folds the stacked form behind a button. */
  fold?: { isOpen: boolean; label: string; onToggle: () => void };
}

/** The work area of a book: an optional form and the headed list. Both keep their state across a resize. */
export function BookFrame({ form, stackBelow = "lg", fold, ...list }: BookFrameProps) {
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
      <HeadedList {...list} />
    </div>
  );
}
