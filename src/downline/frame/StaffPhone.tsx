/*
 * Lays out a staff list for phones: header, summary, search, filter chips and cards in one
 * scrolling column. The one state it owns is whether the filter sheet is open; the sheet itself
 * comes from the caller, who gets that state and a way to close it. Search and rows go through the
 * list, and refreshing goes through the load.
 */
import { ListFilter, Menu } from "lucide-react";
import { type ReactNode, useState } from "react";
import { LevelFilterChips } from "@/core/accounts/filter/LevelFilterChips";
import type { Level } from "@/core/accounts/levels";
import { toggleDrawer } from "@/core/entry-points";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { IconButton } from "@/core/ui/controls/IconButton";
import { RefreshButton } from "@/core/ui/controls/RefreshButton";
import { cx } from "@/core/ui/cx";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { FITTED_TITLE, PageTitle, PHONE_HEADER_ROW } from "@/core/ui/page/PageTitle";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { type Deal, idOf } from "@/portfolio";
import type { PhoneTexts, StaffListProps } from "./types";

/**
 * What a filter sheet needs from this layout. The sheet must call onClose itself, as nothing else
 * here closes it.
 */
export interface SheetState {
  open: boolean;
  onClose: () => void;
}

interface StaffPhoneProps<Row> extends StaffListProps<Row> {
  texts: PhoneTexts;
  title: ReactNode;
  summary: ReactNode;
  /** A button beside the list's heading. */
  listAction?: ReactNode;
  /** The levels that get a chip; by default all of the filter's. */
  chipLevels?: readonly Level[];
  /**
   * Called on each render, also while closed, with `open` false. The returned sheet can thus stay
   * mounted and keep its own state between openings.
   */
  filterSheet: (state: SheetState) => ReactNode;
}

/**
 * Where no drawer is provided, the same button goes back in the browser history. The check runs at
 * the press, so a drawer provided after the first render is still found.
 */
const toggleMenu = () => (toggleDrawer.isProvided() ? toggleDrawer() : window.history.back());

/** The phone layout of the staff's lists. */
export function StaffPhone<Row extends Deal>(props: StaffPhoneProps<Row>) {
  // A defined onClear doubles as the sign of an active filter: it highlights the filter button and
  // brings up the chips. Passing it without a choice would show both for no reason.
  const { texts, title, summary, listAction, filterSheet, load, list, filter, onClear, card } = props;
  const [isFiltering, setFiltering] = useState(false);
  // chipLevels replaces the levels in a copy of the filter, so it limits the chips alone and
  // leaves the filter itself as it was. The heading shows a count once data is known, (0)
  // included, and that count follows the search.
  return (
    <div className="flex h-full min-h-0 min-w-0 flex-1 flex-col bg-page text-ink">
      <header className={cx(PHONE_HEADER_ROW, "border-line border-b")}>
        <IconButton variant="brand" label="Toggle Menu" data-tour="menu" onClick={toggleMenu}>
          <Menu />
        </IconButton>
        <PageTitle className={cx("flex-1", FITTED_TITLE)}>{title}</PageTitle>
        <div className="flex gap-1">
          <RefreshButton label="Refresh Data" load={load} />
          <IconButton
            label={texts.filterLabel}
            className={cx(onClear && "bg-brand! text-on-brand!")}
            onClick={() => setFiltering(true)}
          >
            <ListFilter />
          </IconButton>
        </div>
      </header>
      <div className="flex min-h-0 flex-1 flex-col overflow-y-auto">
        {summary}
        <div className="grid shrink-0 grid-cols-1 gap-2 px-3 pt-3">
          <SearchBox label="Search symbol, user, broker..." value={list.query} onChange={list.setQuery} />
          {onClear && (
            <LevelFilterChips
              filter={{ ...filter, levels: props.chipLevels ?? filter.levels }}
              onClear={onClear}
            />
          )}
          <div className="-mb-2 flex min-h-8 items-center justify-between">
            <h2 className="font-semibold text-muted text-sm">
              {texts.heading}
              {load.data !== undefined && ` (${list.rows.length})`}
            </h2>
            {listAction}
          </div>
        </div>
        <ResponsiveList
          cardsBelow="lg"
          label={texts.heading}
          list={list}
          rowKey={idOf}
          load={load}
          card={card}
          cardHeight={140}
          loading={texts.loading}
          empty={<EmptyState title={texts.empty} />}
        />
      </div>
      {filterSheet({ open: isFiltering, onClose: () => setFiltering(false) })}
    </div>
  );
}

/** A line of small figures under a phone's summary. */
export const SummaryLine = ({ children }: { children: ReactNode }) => (
  <p className="flex shrink-0 flex-wrap justify-between gap-x-3 border-line border-b bg-card px-3 py-2 text-muted text-xs tabular-nums [&_b]:font-semibold">
    {children}
  </p>
);
