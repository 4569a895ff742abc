import { useCallback } from "react";
import { formatMagnitude, formatMoney } from "../format/numbers";
import type { EntryId, PnlEntry, Tally } from "../valuation/tally";
import { LiveFigure, type LiveFigureProps, type LiveStyle } from "./LiveFigure";

interface EntryProps extends LiveStyle {
  tally: Tally;
  id: EntryId;
}

interface LiveEntryProps extends EntryProps, Pick<LiveFigureProps, "format" | "signed"> {
  /** Derives the figure. There is no entry until the first price. */
  of: (entry: PnlEntry | undefined) => number | undefined;
}

/** Any figure derived from one entry of a tally, such as an account's booked plus live result. */
export function LiveEntry({ tally, id, of, ...figure }: LiveEntryProps) {
  const subscribe = useCallback((listener: () => void) => tally.subscribeToEntry(id, listener), [tally, id]);
  return <LiveFigure {...figure} subscribe={subscribe} read={() => of(tally.entry(id))} />;
}

interface LivePnlProps extends EntryProps {
  /** Shows the viewer's share: what the client wins, the viewer loses. */
  share?: boolean;
}

const format = (amount: number) => (amount > 0 ? "+" : "") + formatMoney(amount);
/** A share that is no gain for the viewer carries a minus, also when it is 0. */
const formatShare = (amount: number) => (amount < 0 ? "+" : "-") + formatMagnitude(amount);

/** The live profit and loss of one position, read from the tally that `useLiveValuation` fills. */
export const LivePnl = ({ share = false, before = "0.00", ...props }: LivePnlProps) => (
  <LiveEntry
    {...props}
    before={before}
    of={(entry) => (share ? entry?.sharing_pf : entry?.pf)}
    format={share ? formatShare : format}
    signed={share ? "reversed" : true}
  />
);
