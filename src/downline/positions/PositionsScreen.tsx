/*
 * Joins loading, filtering, live valuation and layout for the open positions of a staff viewer.
 * The level choice goes into the request, the response goes through the list hook for the search,
 * and the resulting rows feed the quantities. Profit and loss run through one shared tally, which
 * the valuation hook is given along with the positions and which the figures, columns and cards
 * read.
 */
import { useMemo } from "react";
import { hasLevelChoice } from "@/core/accounts/filter/model";
import { useIsPhoneLayout } from "@/core/ui/breakpoints";
import { MarketDataLoader } from "@/core/ui/states/MarketDataLoader";
import { masterPl } from "@/core/valuation/tally";
import { useLiveValuation } from "@/core/valuation/useLiveValuation";
import { NO_POSITIONS } from "@/portfolio";
import { StaffDesk } from "../frame/StaffDesk";
import type { DeskTexts } from "../frame/types";
import { useLevelChoice } from "../frame/useLevelChoice";
import { useStaffList } from "../frame/useStaffList";
import { useViewer } from "../frame/viewer";
import { CompactPositionCard } from "./cards";
import { searchPosition, staffPositionColumns } from "./columns";
import { deskFigures, withoutCounts } from "./figures";
import { PositionsPhone } from "./PositionsPhone";
import { quantitiesOf } from "./quantities";
import { useStaffPositions } from "./useStaffPositions";

/**
 * Built once outside the component, so the column array keeps its identity across renders.
 */
const COLUMNS = staffPositionColumns(masterPl);

const TEXTS: DeskTexts = {
  title: (count) => `ALL POSITIONS${count}`,
  badge: "📊 Standing: ",
  label: "Open positions",
  loading: <MarketDataLoader title="POSITIONS" subtitle="Streaming live positions..." />,
  failedTitle: "Data Stream Interrupted",
  empty: "No active positions matching current filters",
};

/** The open positions below the viewer. Money totals follow the level filter; the search narrows only the quantities. */
export default function PositionsScreen() {
  const { accountId, role } = useViewer();
  const isPhone = useIsPhoneLayout();
  const choice = useLevelChoice(role);
  const { choices } = choice;
  const { load, lastRows } = useStaffPositions(accountId, choices);
  const { positions, booked } = load.data ?? NO_POSITIONS;
  const list = useStaffList(positions, { columns: COLUMNS, role, choices, search: searchPosition });
  // This has to be the rows before the search: with list.rows, typing in the search box would
  // shrink the profit and loss sums.
  useLiveValuation(masterPl, list.unsearched);
  const quantities = useMemo(() => quantitiesOf(list.rows), [list.rows]);

  // Resets both things that can narrow the list. It is offered below as soon as either one is set,
  // and is undefined otherwise.
  const clear = () => {
    choice.clear();
    list.setQuery("");
  };
  const state = {
    load,
    list,
    filter: { ...choice, rows: lastRows, independent: true },
    onClear: list.query || hasLevelChoice(choices) ? clear : undefined,
  };
  if (isPhone)
    return <PositionsPhone {...state} role={role} tally={masterPl} booked={booked} quantities={quantities} />;
  // Until there is data the counts would read as zero, so the desk cuts them from the labels.
  const figures = deskFigures(masterPl, booked, quantities);
  return (
    <StaffDesk
      {...state}
      texts={TEXTS}
      figures={load.data ? figures : withoutCounts(figures)}
      card={(position) => <CompactPositionCard position={position} tally={masterPl} />}
    />
  );
}
