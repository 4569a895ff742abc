import { formatMoney } from "../format/numbers";
import type { PnlSums, Tally } from "../valuation/tally";
import { LiveFigure, type LiveFigureProps, type LiveLook } from "./LiveFigure";

interface LiveSumProps extends LiveLook, Partial<Pick<LiveFigureProps, "format" | "signed">> {
  tally: Tally;
  /** Works out the figure; by default the total. Keep it to arithmetic: it runs with every change. */
  of?: (sums: PnlSums) => number;
}

/** A figure that follows from a tally's sums. It moves together with the rows: what is on the screen adds up. */
export const LiveSum = ({
  tally,
  of = ({ total }) => total,
  format = formatMoney,
  ...look
}: LiveSumProps) => (
  <LiveFigure {...look} format={format} subscribe={tally.onSums} read={() => of(tally.shownSums())} />
);
