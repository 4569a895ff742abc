import { formatMoney } from "../format/numbers";
import type { PnlSums, Tally } from "../valuation/tally";
import { LiveFigure, type LiveFigureProps, type LiveStyle } from "./LiveFigure";

interface LiveSumProps extends LiveStyle, Partial<Pick<LiveFigureProps, "format" | "signed">> {
  tally: Tally;
  /** Derives the figure; by default the total. Keep it to arithmetic: it runs with every change. */
  of?: (sums: PnlSums) => number;
}

/** A figure derived from a tally's sums. It updates in the same frame as the rows, so the screen always adds up. */
export const LiveSum = ({
  tally,
  of = ({ total }) => total,
  format = formatMoney,
  ...style
}: LiveSumProps) => (
  <LiveFigure {...style} format={format} subscribe={tally.subscribeToSums} read={() => of(tally.getSums())} />
);
