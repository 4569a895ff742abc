import { fixed, formatMoney, formatSignedMoney } from "@/core/format/numbers";
import { LiveSum } from "@/core/live/LiveSum";
import type { Figure } from "@/core/ui/display/figures";
import { toneOf } from "@/core/ui/tones";
import { equityOf, type Funds, freeMarginOf, marginLevelOf } from "@/core/valuation/funds";
import { masterPl, type PnlSums } from "@/core/valuation/tally";

/** The share is summed from the clients' side: their loss is the viewer's gain. */
const ownResult = ({ sharing_pf }: PnlSums) => -sharing_pf;

const formatOwnResult = (amount: number) => (amount >= 0 ? "+" : "") + formatMoney(Math.abs(amount));

const resultFigures = (booked: number): Figure[] => [
  { label: "Total P/L", value: <LiveSum tally={masterPl} signed /> },
  { label: "Self P/L", value: <LiveSum tally={masterPl} of={ownResult} format={formatOwnResult} signed /> },
  { label: "Booked P/L", value: formatSignedMoney(booked), tone: toneOf(booked) },
];

export const uplineFigures = ({ booked }: Funds): Figure[] => [
  ...resultFigures(booked),
  { label: "Net P/L", value: <LiveSum tally={masterPl} of={({ total }) => total + booked} signed /> },
];

export const clientFigures = (funds: Funds): Figure[] => [
  ...resultFigures(funds.booked),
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
    value:
      funds.credit > 0 ? (
        <LiveSum
          tally={masterPl}
          of={({ total }) => marginLevelOf(funds, total)}
          format={(level) => `${fixed(level, 1)}%`}
        />
      ) : (
        "--"
      ),
  },
];
