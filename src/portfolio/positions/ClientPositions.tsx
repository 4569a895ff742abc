/*
 * Shows the client's open positions, with the account's figures above them on wide screens. The
 * book is loaded here for both layouts; on narrow screens it goes on to ClientStanding together
 * with its load. Booked result, credit and margin used are taken from the book, while figures that
 * depend on open positions are LiveSum elements that combine the book's funds with the running
 * total of masterPl.
 */
import { useMemo } from "react";
import { formatMoney } from "@/core/format/numbers";
import { LiveSum } from "@/core/live/LiveSum";
import { useSession } from "@/core/session/session";
import type { Column } from "@/core/table/columns";
import { DeskList } from "@/core/table/DeskList";
import { useSorting } from "@/core/table/useSorting";
import { useIsNarrow } from "@/core/ui/breakpoints";
import { Button } from "@/core/ui/controls/Button";
import { type Figure, pnlFigure } from "@/core/ui/display/figures";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { Loading } from "@/core/ui/states/Loading";
import { equityOf, type Funds, freeMarginOf } from "@/core/valuation/funds";
import { masterPl } from "@/core/valuation/tally";
import { idOf } from "../records";
import { ClientStanding } from "./ClientStanding";
import { clientCreditCover, openClosingOrder } from "./client";
import { positionColumns } from "./columns";
import type { Position } from "./positions";
import { usePositionBook } from "./usePositionBook";

const SEVERED = "Ledger Pipeline Severed";
/**
 * Built with the tally that the figures use too, so the rows and the sums above them rest on the
 * same valuation.
 */
const { symbol, qty, rate, liveRate, profitLoss, ltt } = positionColumns(masterPl);
const COLUMNS: readonly Column<Position>[] = [symbol, qty, rate, liveRate, profitLoss, ltt];

/**
 * Kept out of COLUMNS so that view-only sessions can be given the list without it.
 */
const SQUARE_OFF: Column<Position> = {
  key: "sqoff",
  title: "Sq Off",
  width: 90,
  align: "center",
  actions: true,
  cell: (position) => (
    <Button size="small" variant="danger" onClick={() => openClosingOrder(position)}>
      SQ OFF
    </Button>
  ),
};

/**
 * The book is passed in as the funds. Each "of" receives the tally's current total and works out
 * its figure from that and the funds, so equity, free margin and margin level follow prices
 * without a new load.
 */
const figuresOf = (funds: Funds): Figure[] => [
  { label: "Total P/L", value: <LiveSum tally={masterPl} signed /> },
  pnlFigure("Booked P/L", funds.booked),
  {
    label: "Equity",
    value: <LiveSum tally={masterPl} of={({ total }) => equityOf(funds, total)} />,
    tone: "brand",
  },
  { label: "Credit", value: formatMoney(funds.credit) },
  { label: "Margin Used", value: formatMoney(funds.margin) },
  {
    label: "Free Margin",
    value: <LiveSum tally={masterPl} of={({ total }) => freeMarginOf(funds, total)} />,
  },
  {
    label: "Margin Level",
    value: (
      <LiveSum
        tally={masterPl}
        of={({ total }) => clientCreditCover(funds, total)}
        format={(level) => `${formatMoney(level, 1)}%`}
      />
    ),
  },
];

/** The client's open positions with their live results and the account's figures. */
export default function ClientPositions() {
  const { book, load } = usePositionBook();
  // Read before the early return along with the other hooks, because their number must not change
  // when the window crosses the breakpoint.
  const isNarrow = useIsNarrow();
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  // The memo keeps the array's identity between renders; a view-only session gets the module's
  // constant itself.
  const columns = useMemo(() => (isViewOnly ? COLUMNS : [...COLUMNS, SQUARE_OFF]), [isViewOnly]);
  // No starting order is given here, unlike for pending orders. The sorting serves the table
  // alone: the phone layout receives the book's own order.
  const sorting = useSorting(book.positions, columns);
  // Must stay below all hooks. The load above continues across the switch, as this component
  // remains mounted.
  if (isNarrow) return <ClientStanding book={book} load={load} />;
  return (
    <DeskList
      label="Open positions"
      figures={figuresOf(book)}
      columns={columns}
      rows={book.positions}
      sorting={sorting}
      rowKey={idOf}
      load={load}
      loading={<Loading text="Streaming live books data..." />}
      staleTitle={SEVERED}
      failed={
        <LoadFailed title={SEVERED} message={load.problem} busy={load.isLoading} onRetry={load.reload} />
      }
      empty={<EmptyState title="No active positions matching current scope" />}
    />
  );
}
