/*
 * Joins the watchlist's data, filter, view choice and edit state into one screen. The rows from
 * useWatchlist pass through the filter, then go to a notice, the heatmap, the phone list or the
 * table. A tap in the phone list sets the opened symbol, which feeds the sheets at the end, while
 * the table works with the selected row of the keyboard shortcuts. View-only sessions get the same
 * lists without the handlers that change them.
 */
import { ListX } from "lucide-react";
import { type ReactNode, useRef, useState } from "react";
import { useBrandConfig } from "@/core/brand/brand";
import { useBackHandler } from "@/core/overlay/back-button";
import { BAND } from "@/core/overlay/layers";
import { useStoredChoice } from "@/core/platform/useStoredChoice";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { filterByName } from "@/core/symbols/names";
import { useBrandStyle } from "@/core/ui/brand-style";
import { useIsNarrow, useIsPhoneLayout } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import { WatchlistCards } from "../cards/WatchlistCards";
import { MarketHeatmap } from "../heat-map/MarketHeatmap";
import { NoticeMarquee } from "../notice/NoticeMarquee";
import { isAdvanced, ROW_STYLE_KEY } from "../quotes/PhoneList";
import { SymbolSheets } from "../symbol/SymbolSheets";
import { trade } from "../trade";
import { DesktopHeader } from "./head/DesktopHeader";
import { PhoneHeader } from "./head/PhoneHeader";
import { watchlistLayout } from "./layouts";
import { PhoneWatchlist } from "./PhoneWatchlist";
import type { WatchlistItem } from "./records";
import { TopSymbolCards } from "./top/TopSymbolCards";
import { useWatchKeys } from "./useWatchKeys";
import { useWatchlist, type Watchlist as WatchlistData } from "./useWatchlist";
import { WatchTable } from "./WatchTable";

/**
 * One shared array, so that useWatchKeys gets the same empty list on each render and not a fresh
 * one.
 */
const NONE: readonly WatchlistItem[] = [];

/** The account's own symbols with live prices: where trading starts. */
export default function Watchlist() {
  const { rows, load, add, has, remove, move } = useWatchlist();
  const viewOnly = useSession((session) => session.viewOnly);
  const isClient = useSession(({ role }) => role === UserRole.client);
  const layout = watchlistLayout(useBrandConfig());
  const isClassic = layout === "classic";
  const { page } = useBrandStyle();
  const isPhone = useIsPhoneLayout();
  // Picks the header only; isPhone decides on the list and the extras around it, so the two flags
  // can't stand in for each other.
  const hasPhoneHeader = useIsNarrow();

  const [filter, setFilter] = useState("");
  const filterField = useRef<HTMLInputElement>(null);
  const addField = useRef<HTMLInputElement>(null);
  const [isAdding, setAdding] = useState(false);
  const [viewMode, setViewMode] = useStoredChoice("watchlist_view_mode");
  // Any stored value other than "map" counts as the list.
  const isMap = viewMode === "map";
  // A phone ignores a stored "map" without overwriting it, so the map is back once the layout is
  // wide again.
  const showsMap = isMap && !isPhone;
  // The map takes all rows. A filter typed before is kept and applies again when the list returns.
  const shown = showsMap ? rows : filterByName(rows, filter);
  const setMap = (next: boolean) => setViewMode(next ? "map" : "list");
  const [rowStyle, setRowStyle] = useStoredChoice(ROW_STYLE_KEY);
  const adv = isAdvanced(rowStyle);
  const [isEditing, setEditing] = useState(false);
  const [opened, setOpened] = useState<WatchlistItem>();
  // Shortcuts act on the selected row, which only the table shows.
  const { selected, select } = useWatchKeys(isPhone || showsMap ? NONE : shown, {
    // Optional chaining covers the time when no header has put an input in the ref.
    search: () => filterField.current?.focus(),
    // The first press opens the add field. While it is open, setting true again would change
    // nothing, so the key moves the focus back to it.
    add: () => (isAdding ? addField.current?.focus() : setAdding(true)),
  });
  // Each handler is tied to a state that back can undo: edit mode here, a non-empty filter in the
  // next call.
  useBackHandler(isEditing, () => setEditing(false), BAND.menu);
  useBackHandler(filter !== "", () => setFilter(""), BAND.search);

  // Spreading undefined adds no props, so in a view-only session the lists get neither onRemove
  // nor onMove, and the table shows no delete buttons.
  const change = viewOnly ? undefined : { onRemove: remove, onMove: move };
  // The map has its own empty state, but none for a running or failed load.
  const hasNotice = !shown.length && (!showsMap || load.isFirst || Boolean(load.problem));
  // The order of the cases matters: a notice replaces any of the views, and showsMap is already
  // false on a phone. A failed reload with rows still on hand keeps the list, because hasNotice
  // needs shown to be empty. The filter doesn't count as a cause on the map, which doesn't apply
  // it.
  const list = hasNotice ? (
    <Notice load={load} isFiltered={filter !== "" && !showsMap} onClear={() => setFilter("")} />
  ) : showsMap ? (
    <MarketHeatmap
      symbols={rows}
      onSelect={(symbol) => trade(symbol, "buy")}
      onTrade={viewOnly ? undefined : trade}
      onClose={() => setMap(false)}
    />
  ) : isPhone ? (
    <PhoneWatchlist
      {...change}
      rows={shown}
      load={load}
      adv={adv}
      isEditing={isEditing && !viewOnly}
      onOpen={setOpened}
      hasEndSpace={!isClassic}
    />
  ) : (
    <WatchTable {...change} rows={shown} load={load} selected={selected} onSelect={select} />
  );

  // Placed above the header in the classic layout and below it in the others, so exactly one of
  // the two spots shows it.
  const notice = isPhone && (
    <div className="shrink-0 px-3 not-empty:pb-2 sideways:hidden">
      <NoticeMarquee />
    </div>
  );

  return (
    <div
      className="flex h-full min-h-0 flex-col bg-page"
      style={isPhone && !isClassic ? { background: page } : undefined}
    >
      <div className="contents sideways:hidden">
        {layout !== "gold" && isClient && <WatchlistCards layout="grid" />}
      </div>
      {isClassic && notice}
      {hasPhoneHeader ? (
        <PhoneHeader
          isClassic={isClassic}
          filter={filter}
          onFilter={setFilter}
          filterField={filterField}
          isEditing={isEditing}
          onEdit={viewOnly ? undefined : setEditing}
          add={add}
          has={has}
        />
      ) : (
        <DesktopHeader
          filter={filter}
          onFilter={setFilter}
          filterField={filterField}
          addField={addField}
          isAdding={isAdding}
          setAdding={setAdding}
          isMap={isMap}
          setMap={setMap}
          add={add}
          has={has}
        />
      )}
      {!isClassic && notice}
      <div className="contents sideways:hidden">
        {isPhone && layout === "gold" && <TopSymbolCards watchlist={rows} />}
      </div>
      {list}
      <SymbolSheets
        symbol={opened}
        onClose={() => setOpened(undefined)}
        onRemove={change?.onRemove}
        rowStyle={{ adv, onChange: (next) => setRowStyle(String(next)) }}
      />
    </div>
  );
}

interface NoticeProps {
  load: WatchlistData["load"];
  isFiltered: boolean;
  onClear: () => void;
}

/** The loading, failed or empty state. */
function Notice({ load, isFiltered, onClear }: NoticeProps): ReactNode {
  // Comes before the other cases, so a list that is still on its first load isn't called failed or
  // empty.
  if (load.isFirst)
    return <MarketDataLoader title="WATCHLIST" subtitle="Streaming market rates..." className="flex-1" />;
  // With a filter set, the filter may be what hid the rows, so the empty state with its clear
  // button comes first. Once the filter is cleared, the failure shows if there are still no rows.
  if (load.problem && !isFiltered)
    return <LoadFailed message={load.problem} busy={load.isLoading} onRetry={load.reload} />;
  return (
    <EmptyState
      icon={<ListX />}
      title="Watchlist is empty"
      sub={
        isFiltered
          ? "No items in your watchlist match this search filter."
          : "The watchlist for this segment is empty."
      }
      action={isFiltered && <Button onClick={onClear}>Clear Current Filter</Button>}
    />
  );
}
