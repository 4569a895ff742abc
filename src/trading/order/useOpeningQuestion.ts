import { useEffect, useState } from "react";
import { onVisible } from "@/core/channel/channel";
import type { ConfirmTexts } from "@/core/overlay/ConfirmDialog";
import { useSignal } from "@/core/signals";
import { sleep } from "@/core/sleep";
import { type Exposure, type Order, questionBeforeOpening } from "../actions";

/**
 * Gives the question that an order in this symbol needs, if any. `position` is the current one, undefined while it is not
 * known; `reload` loads it again.
 */
export function useOpeningQuestion(
  symbolId: string,
  position: Exposure["position"],
  reload: () => Promise<void>,
): (order: Order) => ConfirmTexts | undefined {
  // The largest since the ticket was opened or this window has last traded: the order may be meant to close it.
  const [seen, setSeen] = useState<Exposure & { symbolId: string; reloading?: Promise<void> }>();
  const isOther = seen?.symbolId !== symbolId;
  const last = seen?.position;
  const isLarger = position && (last === null || (last?.side === position.side && last.qty < position.qty));
  if (position !== undefined && (isOther || isLarger)) setSeen({ ...seen, symbolId, position });
  useSignal("positions_changed", () => setSeen({ symbolId, reloading: reload() }));
  const reloading = seen?.reloading;
  useEffect(() => {
    let isOver = false;
    // A position that comes from a component above is rendered a moment after its load.
    void reloading?.then(() => sleep(100)).then(() => isOver || setSeen(undefined));
    return () => {
      isOver = true;
    };
  }, [reloading]);
  // It may have ended while the phone was put away, and whoever comes back presses at once.
  useEffect(() => onVisible(reload), [reload]);
  return (order) => questionBeforeOpening(order, isOther ? undefined : seen.position, position);
}
