import type { ReactNode } from "react";
import type { Load } from "../api/useLoad";
import { LoadFailed } from "../ui/states/LoadFailed";
import { StaleNotice } from "../ui/states/StaleNotice";
import type { RowKey } from "./columns";
import { VirtualList } from "./VirtualList";

interface CardListProps<Row> {
  rows: readonly Row[];
  rowKey: (row: Row) => RowKey;
  load: Load<unknown>;
  /** Shown until the first rows arrive. */
  loading: ReactNode;
  /** The rows are from a previous selection: they are hidden while the new one loads, or if it fails. */
  isOther?: boolean;
  empty: ReactNode;
  /** The estimated height of a card, including the gap to the next. */
  height: number;
  children: (row: Row) => ReactNode;
}

/** The cards of a branded phone screen, or its loading, failed or empty state. */
export function CardList<Row>(props: CardListProps<Row>) {
  const { rows, rowKey, load, loading, isOther, empty, height, children } = props;
  if (load.isFirst || (isOther && load.isLoading)) return loading;
  if (rows.length === 0 || (isOther && load.failure)) {
    if (!load.failure) return empty;
    return <LoadFailed message={load.problem} busy={load.isLoading} onRetry={load.reload} />;
  }
  return (
    <>
      <StaleNotice load={load} />
      <VirtualList
        items={rows}
        itemKey={rowKey}
        height={height}
        load={load}
        className="px-4 pt-1 pb-4 *:pb-2"
      >
        {children}
      </VirtualList>
    </>
  );
}
