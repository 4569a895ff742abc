/*
 * Lays out a staff list for wide screens: title, summary cards, search, level filters, exports and
 * the table itself. It holds no state: rows and query come from the list, progress and failure
 * from the load, and choices from the filter. The optional parts appear only when the caller
 * supplies them.
 */
import { Inbox } from "lucide-react";
import type { ReactNode } from "react";
import { LevelFilterMenus } from "@/core/accounts/filter/LevelFilterMenus";
import type { Column } from "@/core/table/columns";
import { ListSearch } from "@/core/table/ListSearch";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { Button } from "@/core/ui/controls/Button";
import { Page, Toolbar, ToolbarEnd } from "@/core/ui/page/Page";
import { SummaryCards, type SummaryFigure } from "@/core/ui/page/SummaryCards";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { type Deal, idOf } from "@/portfolio";
import type { DeskTexts, StaffListProps } from "./types";

/**
 * Extends the props shared with the phone layout, so one set of list, load, filter and card can
 * feed both.
 */
interface StaffDeskProps<Row> extends StaffListProps<Row> {
  texts: DeskTexts;
  figures?: readonly SummaryFigure[];
  /** The columns of a column choice; by default all of the list's. */
  columns?: readonly Column<Row>[];
  exports?: ReactNode;
  /** A second toolbar, for the period. */
  children?: ReactNode;
}

/** The wide layout of the staff's lists. Below 640 px the table turns into compact cards. */
export function StaffDesk<Row extends Deal>(props: StaffDeskProps<Row>) {
  const { texts, load, list, filter, onClear, figures, columns, exports, card, children } = props;
  // Tells "not loaded yet" from "loaded but empty": the title then has no count and the badge
  // shows "--", whereas an empty list gives " (0)" and "0".
  const isKnown = load.data !== undefined;
  // Counts the rows after the search, so the title and the badge change while the user types.
  const count = list.rows.length;
  // The Clear button depends on onClear being passed, so a caller leaves it undefined when there
  // is nothing to clear. Retry calls load.reload and is given isLoading, so the failure view knows
  // when an attempt is running.
  return (
    <Page backLabel="Go Back" title={texts.title(isKnown ? ` (${count})` : "")}>
      {figures && (
        // On laptops they keep to one row, so that a growing live amount does not move the table.
        <div className="shrink-0 xl:[&>dl>div]:basis-20 xl:[&>dl>div+div]:px-2">
          <SummaryCards figures={figures} isKnown={isKnown} />
        </div>
      )}
      <Toolbar className="*:first:min-w-52">
        <ListSearch list={list} placeholder="Search symbol, user..." />
        <span className="whitespace-nowrap px-1 font-medium text-muted text-xs tabular-nums">
          {texts.badge}
          <b className="font-semibold text-ink">{isKnown ? count : "--"}</b>
        </span>
        <LevelFilterMenus filter={filter} />
        {onClear && (
          <Button variant="quiet" onClick={onClear}>
            Clear
          </Button>
        )}
        {exports && <ToolbarEnd>{exports}</ToolbarEnd>}
      </Toolbar>
      {children}
      <ResponsiveList
        label={texts.label}
        list={list}
        columns={columns}
        rowKey={idOf}
        load={load}
        card={card}
        loading={texts.loading}
        failed={
          <LoadFailed
            title={texts.failedTitle}
            message={load.problem}
            busy={load.isLoading}
            onRetry={load.reload}
          />
        }
        empty={<EmptyState icon={<Inbox />} title={texts.empty} />}
      />
    </Page>
  );
}
