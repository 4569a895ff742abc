/*
 * Prepares the summary figures above a list of positions. Amounts that depend on open positions
 * are `LiveSum` elements, each deriving its number from the sums of the same tally, while booked,
 * credit and margin amounts are fixed when the figures are built. The upline and client sets both
 * begin with the three results of `resultFigures`.
 */
import { fixed, formatMagnitude, formatMoney } from "@/core/format/numbers";
import { LiveSum } from "@/core/live/LiveSum";
import { type Figure, pnlFigure } from "@/core/ui/display/figures";
import { LIVE_LOSS_SIGN } from "@/core/ui/display/LossSign";
import { creditCoverOf, equityOf, type Funds, freeMarginOf } from "@/core/valuation/funds";
import type { PnlSums, Tally } from "@/core/valuation/tally";

/** The share is summed from the clients' side: their loss is the viewer's gain. */
const ownResult = ({ sharing_pf }: PnlSums) => -sharing_pf;

/**
 * Adds only the plus, zero included; a negative amount gets no sign here.
 */
const formatOwnResult = (amount: number) => (amount >= 0 ? "+" : "") + formatMagnitude(amount);

/**
 * `booked` is a plain number, so it changes only when the caller builds the figures again.
 */
export const resultFigures = (tally: Tally, booked: number): Figure[] => [
  { label: "Total P/L", value: <LiveSum tally={tally} signed /> },
  {
    label: "Self P/L",
    value: (
      <LiveSum tally={tally} of={ownResult} format={formatOwnResult} signed className={LIVE_LOSS_SIGN} />
    ),
  },
  pnlFigure("Booked P/L", booked),
];

/**
 * Net is open plus booked: an open total of -200 with 500 booked shows 300.
 */
export const uplineFigures = (tally: Tally, { booked }: Funds): Figure[] => [
  ...resultFigures(tally, booked),
  { label: "Net P/L", value: <LiveSum tally={tally} of={({ total }) => total + booked} signed /> },
];

/**
 * Margin Level is worked out only with credit above zero; otherwise the text `levelWithoutCredit`
 * takes its place.
 */
export const clientFigures = (tally: Tally, funds: Funds, levelWithoutCredit = "--"): Figure[] => [
  ...resultFigures(tally, funds.booked),
  {
    label: "Equity",
    value: <LiveSum tally={tally} of={({ total }) => equityOf(funds, total)} />,
    tone: "brand",
  },
  { label: "Credit", value: formatMoney(funds.credit) },
  { label: "Margin Used", value: formatMoney(funds.margin) },
  {
    label: "Free Margin",
    value: <LiveSum tally={tally} of={({ total }) => freeMarginOf(funds, total)} />,
  },
  {
    label: "Margin Level",
    value:
      funds.credit > 0 ? (
        <LiveSum
          tally={tally}
          of={({ total }) => creditCoverOf(funds, total)}
          format={(level) => `${fixed(level, 1)}%`}
        />
      ) : (
        levelWithoutCredit
      ),
  },
];
