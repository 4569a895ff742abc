/*
 * The phone layout of the client's positions: a summary of the account, a card for each position,
 * and header buttons for a new order and for squaring off. It loads nothing itself but draws the
 * book and the load state that its parent passes in. The summary's live cells follow the masterPl
 * tally, while the square-off sheet is steered by one local flag.
 */
import { BriefcaseBusiness, Plus, SquareX } from "lucide-react";
import { useState } from "react";
import type { Load } from "@/core/api/useLoad";
import { openOrderPanel } from "@/core/entry-points";
import { formatMoney, formatSignedMoney, formatTrimmed } from "@/core/format/numbers";
import { LiveSum } from "@/core/live/LiveSum";
import { useSession } from "@/core/session/session";
import { chartSymbol } from "@/core/symbols/symbols";
import { CardList } from "@/core/table/CardList";
import { toast } from "@/core/toast";
import { IconButton } from "@/core/ui/controls/IconButton";
import { type Figure, notKnown } from "@/core/ui/display/figures";
import { SummaryCard } from "@/core/ui/display/SummaryCard";
import { DrawerHeader } from "@/core/ui/page/DrawerHeader";
import { StyledPage } from "@/core/ui/page/StyledPage";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { Loading } from "@/core/ui/states/Loading";
import { toneOf } from "@/core/ui/tones";
import { equityOf, type Funds, freeMarginOf } from "@/core/valuation/funds";
import { masterPl } from "@/core/valuation/tally";
import { idOf } from "../records";
import { clientCreditCover } from "./client";
import { PositionCard } from "./PositionCard";
import type { PositionBook } from "./positions";
import { SquareOffSheet } from "./SquareOffSheet";

/**
 * Money without decimals. It takes the amount alone, which lets it serve directly as the format of
 * a LiveSum.
 */
const whole = (amount: number) => formatMoney(amount, 0);

/**
 * The same valuations as the desktop figures, in shorter formats and without the credit. The tone
 * of the booked result is worked out here from its amount, whereas the live result is left to
 * LiveSum through its signed flag.
 */
const cellsOf = (funds: Funds): Figure[] => [
  { label: "Live P&L", value: <LiveSum tally={masterPl} format={formatSignedMoney} signed /> },
  { label: "Booked", value: formatTrimmed(funds.booked), tone: toneOf(funds.booked) },
  {
    label: "Equity",
    value: <LiveSum tally={masterPl} of={({ total }) => equityOf(funds, total)} format={whole} />,
  },
  { label: "Margin used", value: whole(funds.margin) },
  {
    label: "Free margin",
    value: <LiveSum tally={masterPl} of={({ total }) => freeMarginOf(funds, total)} format={whole} />,
  },
  {
    label: "Margin level",
    value: (
      <LiveSum
        tally={masterPl}
        of={({ total }) => clientCreditCover(funds, total)}
        format={(level) => `${formatMoney(level)} %`}
      />
    ),
  },
];

/**
 * Both are needed: the book can be drawn at any time, but only load.data tells whether its amounts
 * come from an answer.
 */
interface ClientStandingProps {
  book: PositionBook;
  load: Load<PositionBook>;
}

/** The client's open positions on phones. */
export function ClientStanding({ book, load }: ClientStandingProps) {
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  // Set by the header's button, which view-only sessions do not get, so for them the sheet stays
  // closed.
  const [isClosing, setClosing] = useState(false);
  const { positions } = book;

  // Positions have no symbol selected on this page, so a new order takes the chart's symbol. With
  // none set, a toast explains what to do and no panel opens.
  const orderLastSymbol = () => {
    // Read at the moment of the press and not subscribed to, so a change of the chart's symbol
    // does not render this page again.
    const { symbol } = chartSymbol.getState();
    if (symbol) openOrderPanel(symbol);
    else toast.info("Open a symbol's chart first: new orders here are for that symbol.");
  };

  // Until data has arrived, the summary's cells go through notKnown, so that the amounts of a book
  // not yet loaded do not pass for real ones. The sheet is rendered even while closed and gets the
  // current positions each time, so a reload during squaring off reaches it as well.
  return (
    <StyledPage>
      <DrawerHeader
        title="Standing"
        right={
          !isViewOnly && (
            <>
              <IconButton variant="brand" label="New order" onClick={orderLastSymbol}>
                <Plus />
              </IconButton>
              <IconButton variant="brand" label="Square off" onClick={() => setClosing(true)}>
                <SquareX />
              </IconButton>
            </>
          )
        }
      />
      <div className="px-4 pb-3">
        <SummaryCard cells={load.data ? cellsOf(book) : notKnown(cellsOf(book))} />
      </div>
      <CardList
        rows={positions}
        rowKey={idOf}
        load={load}
        height={100}
        loading={<Loading text="Loading standing…" />}
        empty={
          <EmptyState
            icon={<BriefcaseBusiness />}
            title="No open positions"
            sub="Your open trades will show here"
          />
        }
      >
        {(position) => <PositionCard position={position} />}
      </CardList>
      <SquareOffSheet open={isClosing} positions={positions} onClose={() => setClosing(false)} />
    </StyledPage>
  );
}
