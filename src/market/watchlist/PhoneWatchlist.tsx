/*
 * Shows the watchlist rows in one scrolling phone list, with a sortable list in edit mode and a
 * recycled one otherwise. Both lists take the same props object, and the props not named in the
 * signature travel on to each PhoneRow.
 */
import type { RowKey } from "@/core/table/columns";
import { RecycledList } from "@/core/table/RecycledList";
import { SortableList } from "@/core/table/SortableList";
import type { Answered } from "@/core/table/useSteadyRows";
import { cx } from "@/core/ui/cx";
import { PhoneListFrame, rowHeight } from "../quotes/PhoneList";
import { PhoneRow } from "../quotes/PhoneRow";
import { keyOf, type WatchlistItem } from "./records";

interface PhoneWatchlistProps {
  rows: readonly WatchlistItem[];
  load: Answered;
  adv: boolean;
  isEditing: boolean;
  onOpen: (row: WatchlistItem) => void;
  onRemove?: (row: WatchlistItem) => void;
  /**
   * Without this handler the recycled list stays, even when isEditing is true.
   */
  onMove?: (moved: RowKey, target: RowKey) => void;
  /** Adds space below the last row, so that it can be scrolled up within reach. */
  hasEndSpace: boolean;
}

/** The watchlist on phones; drag handles show in edit mode. */
export function PhoneWatchlist({ rows, load, onMove, hasEndSpace, ...row }: PhoneWatchlistProps) {
  // The height is worked out from the same adv flag that the frame and the rows get, so the three
  // must change together.
  const list = {
    items: rows,
    load,
    itemKey: keyOf,
    height: rowHeight(row.adv),
    children: (item: WatchlistItem) => <PhoneRow {...row} symbol={item} />,
  };
  return (
    <div
      className={cx("min-h-0 flex-1 overflow-y-auto overscroll-contain", hasEndSpace ? "pb-[100px]" : "pt-2")}
    >
      <PhoneListFrame adv={row.adv}>
        {row.isEditing && onMove ? <SortableList {...list} onMove={onMove} /> : <RecycledList {...list} />}
      </PhoneListFrame>
    </div>
  );
}
