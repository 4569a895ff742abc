/*
 * Shows one segment's symbols as a phone list, a map or a table. The stored list is filtered by
 * the search text, and the result feeds whichever view is drawn. The page holds the search, the
 * choice of view and the opened symbol, so the header and the views work on the same state. A
 * choice in the phone list opens the symbol's sheets, while one in the map goes to `tradeHere`.
 */
import { SearchX } from "lucide-react";
import { useMemo, useState } from "react";
import { UserRole } from "@/core/roles";
import { type Segment, segmentOf } from "@/core/segments";
import { getSession, type Session, useSession } from "@/core/session/session";
import type { Instrument } from "@/core/symbols/instruments";
import { filterByName } from "@/core/symbols/names";
import { useSymbolLoad, useSymbols } from "@/core/symbols/symbols";
import { ListPlaceholder } from "@/core/table/ListPlaceholder";
import { useBrandStyle } from "@/core/ui/brand-style";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { EmptyState } from "@/core/ui/states/EmptyState";
import type { Side } from "@/core/valuation/positions";
import { MarketHeatmap } from "../heat-map/MarketHeatmap";
import { SymbolMasterList } from "../quotes/PhoneList";
import { SymbolSheets } from "../symbol/SymbolSheets";
import { trade } from "../trade";
import { QuoteTable } from "./QuoteTable";
import { SegmentWatchHeader } from "./SegmentWatchHeader";

/** Admins do not trade from here. */
const tradesHere = ({ role, viewOnly }: Session): boolean => !viewOnly && role !== UserRole.admin;

function tradeHere(symbol: Instrument, side: Side): void {
  // Reads the session at the moment of the click. The map's `onSelect` is passed to everyone, so
  // this check is what stops a view-only user or an admin.
  if (tradesHere(getSession())) trade(symbol, side);
}

/** The live watch page of one segment; `type` is its symbol type. */
export default function SegmentWatchPage({ type }: { type: string }) {
  // The cast requires a `type` that `segmentOf` knows; destructuring undefined would throw.
  const { storeList, watchLabel } = segmentOf(type) as Segment;
  const name = watchLabel.toUpperCase();
  const all = useSymbols(storeList);
  const load = useSymbolLoad();
  const [search, setSearch] = useState("");
  const symbols = useMemo(() => filterByName(all, search), [all, search]);
  const isNarrow = useIsNarrow();
  // Survives a change of width: a narrow screen shows the list whatever this says, and the map
  // returns when there is room again.
  const [isMap, setMap] = useState(false);
  const [opened, setOpened] = useState<Instrument>();
  const { page } = useBrandStyle();
  const trades = useSession(tradesHere);
  // Offers to clear the search only if there is one; otherwise the segment itself has no symbols.
  const empty = (
    <EmptyState
      icon={<SearchX />}
      title="No Active Quotes"
      sub={
        search
          ? "No symbols match your current search filter."
          : "The watchlist for this segment is currently empty or the market data is unavailable."
      }
      action={search && <Button onClick={() => setSearch("")}>Clear Search Filter</Button>}
    />
  );
  // The placeholder needs an empty unfiltered list, so a failed load does not hide symbols already
  // there, and a search without matches shows `empty` in the list or table instead.
  return (
    <div className="flex h-full min-h-0 flex-col">
      <SegmentWatchHeader
        segment={name}
        search={search}
        onSearch={setSearch}
        isNarrow={isNarrow}
        isMap={isMap}
        onMap={setMap}
      />
      {all.length === 0 && (load.isFirst || load.failure) ? (
        <ListPlaceholder load={load} />
      ) : isNarrow ? (
        <div className="min-h-0 flex-1 overflow-y-auto overscroll-contain pt-2" style={{ background: page }}>
          {symbols.length ? <SymbolMasterList list={symbols} onSelect={setOpened} /> : empty}
        </div>
      ) : isMap ? (
        <MarketHeatmap
          symbols={symbols}
          onSelect={(symbol) => tradeHere(symbol, "buy")}
          onTrade={trades ? tradeHere : undefined}
          onClose={() => setMap(false)}
        />
      ) : (
        <QuoteTable label={name} symbols={symbols} empty={empty} />
      )}
      <SymbolSheets symbol={opened} onClose={() => setOpened(undefined)} />
    </div>
  );
}
