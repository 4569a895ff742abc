/*
 * Shows symbol rows as a table or as cards, under a cover while anything they need is loading.
 * `useBoth` joins the load state of the terms with that of the viewer's symbols, and the joined
 * state drives both the list and the cover. `ListFooter` is a separate strip for below the list.
 */
import type { ReactNode } from "react";
import { useSymbolLoad } from "@/core/symbols/symbols";
import type { PlaceholderOptions } from "@/core/table/ListPlaceholder";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import type { List } from "@/core/table/useList";
import { type Breakpoint, useBelow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { keyOfRow, type SymbolParams } from "../rows";
import { type AllowTone, markTone } from "./columns";

interface SymbolListProps {
  list: List<SymbolParams>;
  load: NonNullable<PlaceholderOptions["load"]>;
  /** Covers the list during every load. The list stays mounted, so it keeps its scroll position. */
  loader: ReactNode;
  emptyText: string;
  allowTone: AllowTone;
  /**
   * Read twice, by `useBelow` here and by `ResponsiveList` through the passed props, so the
   * wrapper's layout and the list get the same breakpoint.
   */
  cardsBelow: Breakpoint;
  card: (row: SymbolParams) => ReactNode;
  className?: string;
}

/** The rows need the viewer's symbols besides the terms. */
function useBoth(terms: SymbolListProps["load"]): SymbolListProps["load"] {
  // Called before the early return below, since React needs the same hooks in the same order on
  // every render.
  const symbols = useSymbolLoad();
  // A failure of the terms has to win here, because the spread below takes everything except the
  // two flags from the symbols. A failure of the symbols gets through by that spread.
  if (terms.failure) return terms;
  return {
    ...symbols,
    isFirst: terms.isFirst || symbols.isFirst,
    isLoading: terms.isLoading || symbols.isLoading,
  };
}

export function SymbolList({ loader, emptyText, allowTone, className, ...props }: SymbolListProps) {
  // Passed after the spread of `props`, so it replaces the `load` of the terms alone.
  const load = useBoth(props.load);
  // While true, the list is inert as well as covered, so that nothing beneath the cover can be
  // clicked or focused.
  const { isLoading } = load;
  const showsCards = useBelow(props.cardsBelow);
  return (
    <div
      className={cx("relative flex min-h-56 flex-col tabular-nums", showsCards ? "shrink-0 grow" : "flex-1")}
    >
      <div
        inert={isLoading}
        className={cx("flex min-h-0 grow flex-col [&_tr:has([data-mark=block])]:text-muted", className)}
      >
        <ResponsiveList
          {...props}
          load={load}
          label="Symbols"
          rowKey={keyOfRow}
          tint={(row) => markTone(row, allowTone)}
          cardHeight={170}
          loading={<div />}
          empty={<EmptyState title={emptyText} />}
        />
      </div>
      {isLoading && (
        <div className="absolute inset-0 bg-card">
          <div className="sticky top-0 grid h-full max-h-[60dvh] place-items-center">{loader}</div>
        </div>
      )}
    </div>
  );
}

/** The list is not paged, so the pager is always on its only page. */
export const ListFooter = ({ children }: { children: ReactNode }) => (
  <footer className="flex shrink-0 flex-wrap items-center justify-between gap-2 border-line border-t bg-card px-3 py-1.5 text-muted text-xs sm:pr-4 sm:pl-5">
    <p>{children}</p>
    <nav aria-label="Pages" className="flex items-center gap-1">
      <Button size="small" disabled>
        Previous
      </Button>
      <span aria-current="page" className="px-2.5 font-semibold text-brand">
        1
      </span>
      <Button size="small" disabled>
        Next
      </Button>
    </nav>
  </footer>
);
