import { type KeyboardEvent, type MouseEvent, type ReactNode, useDeferredValue } from "react";
import { type Breakpoint, useBelow } from "../ui/breakpoints";
import { cx } from "../ui/cx";
import { StaleNotice } from "../ui/states/StaleNotice";
import { ColumnCard, TotalsCard } from "./ColumnCard";
import type { Column } from "./columns";
import { DataTable, type DataTableProps } from "./DataTable";
import { ExpandButton } from "./expansion";
import { ListPlaceholder } from "./ListPlaceholder";
import { isFromControl, ROW_TINT } from "./row-styles";
import type { List } from "./useList";
import { VirtualList } from "./VirtualList";

interface ResponsiveListProps<Row>
  extends Omit<DataTableProps<Row>, "rows" | "columns" | "sorting" | "onMove" | "active" | "scrollKey"> {
  list: List<Row>;
  /** In place of the list's own columns, such as those of a column choice. */
  columns?: readonly Column<Row>[];
  /** Cards replace the table below this width. */
  cardsBelow?: Breakpoint;
  /** The content of a row's card; by default it is built from the columns. The list supplies the frame. */
  card?: (row: Row) => ReactNode;
  /** The estimated height of a card, including the gap to the next. */
  cardHeight?: number;
}

/** A list as a table that fills the rest of its `Page`, or as cards in a narrow window. Only one form is mounted. */
export function ResponsiveList<Row>(props: ResponsiveListProps<Row>) {
  const { list, columns = list.columns, cardsBelow = "sm", load, className } = props;
  // Deferred like the filtering, so the table scrolls to the top together with the new rows.
  const query = useDeferredValue(list.query);
  const showsCards = useBelow(cardsBelow);
  return (
    <>
      {load && list.rows.length > 0 && <StaleNotice load={load} />}
      {showsCards ? (
        <Cards {...props} columns={columns} />
      ) : (
        <DataTable
          rowHeight={40}
          {...props}
          columns={columns}
          rows={list.rows}
          sorting={list}
          scrollKey={`${query}|${list.sort?.key}|${list.sort?.direction}`}
          // The extra padding keeps the first column clear of the drawer handle.
          className={cx("min-h-56 flex-1 [&_:is(td,th):first-child]:pl-5", className)}
        />
      )}
    </>
  );
}

type CardsProps<Row> = ResponsiveListProps<Row> & { columns: readonly Column<Row>[] };

function Cards<Row>(props: CardsProps<Row>) {
  const { list, columns, rowKey, label, cardHeight = 128, load } = props;
  if (list.rows.length === 0) return <ListPlaceholder {...props} />;
  return (
    <section aria-label={label} className="shrink-0">
      <VirtualList
        items={list.rows}
        itemKey={rowKey}
        height={cardHeight}
        load={load}
        className="px-3 pt-3 pb-1 *:pb-2"
      >
        {(row) => <ListCard {...props} row={row} />}
      </VirtualList>
      <TotalsCard columns={columns} rows={list.rows} />
    </section>
  );
}

function ListCard<Row>(props: CardsProps<Row> & { row: Row }) {
  const { row, columns, card, expansion, onRowDoubleClick } = props;
  const key = props.rowKey(row);
  const tint = props.tint?.(row);
  const isOpen = expansion?.keys.has(key) ?? false;
  const onRow = props.onRow ?? (expansion && (() => expansion.toggle(key)));
  const handlers = {
    tabIndex: props.onRow && 0,
    onClick: (event: MouseEvent) => isFromControl(event) || onRow?.(row),
    onDoubleClick: (event: MouseEvent) => isFromControl(event) || onRowDoubleClick?.(row),
    onKeyDown: (event: KeyboardEvent) => {
      if (event.key === "Enter" && event.target === event.currentTarget) onRow?.(row);
    },
  };
  return (
    <article className={cx("rounded-xl border border-line", tint ? ROW_TINT[tint] : "bg-card")}>
      <div
        {...handlers}
        className={cx("flex touch-manipulation items-start gap-2 rounded-xl p-3", onRow && "cursor-pointer")}
      >
        <div className="min-w-0 flex-1">{card ? card(row) : <ColumnCard columns={columns} row={row} />}</div>
        {expansion && (
          <span className="-m-1.5 flex">
            <ExpandButton isOpen={isOpen} onToggle={() => expansion.toggle(key)} />
          </span>
        )}
      </div>
      {isOpen && <div className="border-line border-t p-3">{expansion?.render(row)}</div>}
    </article>
  );
}
