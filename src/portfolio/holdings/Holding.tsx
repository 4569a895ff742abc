/*
 * Lists the holdings that the signed-in role may load, with a strip of segment totals above a
 * searchable list. The role selects the operation, and its answer is read into records and
 * segments. Choosing a segment narrows the records before the list searches and sorts them.
 * Valuation runs beside this on the unfiltered records and feeds the live figures through the
 * `holdingPl` tally.
 */
import { Inbox, SlidersHorizontal } from "lucide-react";
import { useMemo, useState } from "react";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnDownlineEvent } from "@/core/channel/useReloadOnEvent";
import { useSession } from "@/core/session/session";
import { ListSearch } from "@/core/table/ListSearch";
import { ResponsiveList } from "@/core/table/ResponsiveList";
import { useList } from "@/core/table/useList";
import { useBelow } from "@/core/ui/breakpoints";
import { IconButton } from "@/core/ui/controls/IconButton";
import { Page, Toolbar } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import { holdingPl } from "@/core/valuation/tally";
import { useLiveValuation } from "@/core/valuation/useLiveValuation";
import { HoldingSummaryStrip } from "./HoldingSummaryStrip";
import { type HoldingRecord, NO_HOLDINGS, readHoldings, viewerOf } from "./holdings";
import { HOLDING_COLUMNS, HoldingCard } from "./rows";

const TEXTS = {
  refused: "Failed to load holdings.",
  network: "Something went wrong while loading holdings.",
};

/**
 * The same id names the record's entry in the live tally. Two expiries of a symbol differ in it,
 * so their rows stay apart.
 */
const keyOf = ({ id }: HoldingRecord) => id;
const searched = ({ symbol }: HoldingRecord) => [symbol];
const renderCard = (holding: HoldingRecord) => <HoldingCard holding={holding} />;

export default function Holding() {
  const { operation, word } = viewerOf(useSession(({ role }) => role));
  const load = useLoad(operation, {}, { read: readHoldings, texts: TEXTS });
  useReloadOnDownlineEvent(load.reload);
  // The fallback is one shared constant, so `records` keeps its identity between renders until
  // data arrives.
  const { records, segments } = load.data ?? NO_HOLDINGS;
  // Gets all records, not `ofSegment`; otherwise choosing a segment would change what the net
  // total covers.
  useLiveValuation(holdingPl, records);

  // Undefined means all segments, which is also the type of the "TOTAL ALL" card.
  const [type, setType] = useState<string>();
  const ofSegment = useMemo(
    () => (type ? records.filter((row) => row.type === type) : records),
    [records, type],
  );
  const list = useList(ofSegment, HOLDING_COLUMNS, {
    search: searched,
    sort: { key: "symbol", direction: "asc" },
  });

  // The count is left without a value until there is data, so the title doesn't claim 0 holdings.
  return (
    <Page
      title={useBelow("md") ? "HOLDINGS" : `${word} Holdings`}
      count={load.data && list.rows.length}
      backLabel="Go Back"
    >
      <HoldingSummaryStrip segments={segments} chosen={type} onChoose={setType} />
      <Toolbar>
        <ListSearch list={list} placeholder="Search instrument..." />
        <IconButton label="Advanced Filters" disabled>
          <SlidersHorizontal />
        </IconButton>
      </Toolbar>
      <ResponsiveList
        label="Holdings"
        list={list}
        rowKey={keyOf}
        load={load}
        card={renderCard}
        cardHeight={190}
        loading={<MarketDataLoader compact title="PORTFOLIO" subtitle="Loading real-time positions..." />}
        empty={<EmptyState icon={<Inbox />} title="No positions found matching your criteria." />}
      />
    </Page>
  );
}
