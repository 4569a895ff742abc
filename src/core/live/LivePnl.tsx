import { useCallback } from "react";
import { formatMoney } from "../format/numbers";
import type { EntryId, Tally } from "../valuation/tally";
import { LiveFigure, type LiveLook } from "./LiveFigure";

interface LivePnlProps extends LiveLook {
  tally: Tally;
  /** The position's id. */
  id: EntryId;
  /** Shows the viewer's share: what the client wins, the viewer loses. */
  share?: boolean;
}

const format = (amount: number) => (amount > 0 ? "+" : "") + formatMoney(amount);
const formatShare = (amount: number) => (amount < 0 ? "+" : "-") + formatMoney(Math.abs(amount));

/** The live profit and loss of one position; `useLiveValuation` works it out for all that are loaded. */
export function LivePnl({ tally, id, share = false, before = "0.00", ...look }: LivePnlProps) {
  const subscribe = useCallback((hear: () => void) => tally.onEntry(id, hear), [tally, id]);
  const read = () => {
    const entry = tally.entry(id);
    return entry && (share ? entry.sharing_pf : entry.pf);
  };
  return (
    <LiveFigure
      {...look}
      before={before}
      subscribe={subscribe}
      read={read}
      format={share ? formatShare : format}
      signed={share ? "reversed" : true}
    />
  );
}
