import { useState } from "react";
import type { ConfirmTexts } from "@/core/overlay/ConfirmDialog";
import { useSignal } from "@/core/signals";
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
  const [seen, setSeen] = useState<{ symbolId: string; position?: Exposure["position"] }>();
  const isOther = seen?.symbolId !== symbolId;
  const last = seen?.position;
  const isLarger = position && (last === null || (last?.side === position.side && last.qty < position.qty));
  if (position !== undefined && (isOther || isLarger)) setSeen({ symbolId, position });
  useSignal("positions_changed", async () => {
    setSeen({ symbolId });
    await reload();
    setSeen(undefined);
  });
  return (order) => questionBeforeOpening(order, isOther ? undefined : seen.position, position);
}
