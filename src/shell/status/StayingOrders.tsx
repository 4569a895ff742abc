import { useEffect, useRef } from "react";
import { isCurrentSession } from "@/core/api/request";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { text } from "@/core/read";
import { getSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import type { ValuedPosition } from "@/core/valuation/positions";
import { useBalance } from "./funds/balance";

const RETRY_AFTER = 10_000;

/** One for all failed checks of what the notice says; an ended position has its own. */
let nextCheck: ReturnType<typeof setTimeout> | undefined;

const tell = (ended: readonly ValuedPosition[], openNow: () => readonly ValuedPosition[]): void => {
  const session = getSession();
  const attempt = (): unknown =>
    isCurrentSession(session) &&
    // Not with the frame's own script.
    import("@/trading")
      .then(({ tellOfStayingOrders }) => tellOfStayingOrders(ended, openNow))
      .catch(() => {
        const next = setTimeout(attempt, RETRY_AFTER);
        if (ended.length > 0) return;
        clearTimeout(nextCheck);
        nextCheck = next;
      });
  attempt();
};

/**
 * Tells a client of the orders that stay when one of his positions has ended, for as long as they do. Apart from the
 * footer, which leaves when a phone's keyboard opens.
 */
export function StayingOrders() {
  const positions = useBalance().data?.positions;
  const last = useRef<readonly ValuedPosition[]>([]);
  useEffect(() => {
    const open = new Set(positions?.map(({ symbolId }) => text(symbolId)));
    const ended = last.current.filter(({ symbolId }) => !open.has(text(symbolId)));
    last.current = positions ?? [];
    if (positions) tell(ended, () => last.current);
  }, [positions]);
  const check = () => tell([], () => last.current);
  useSignal("pending_changed", check);
  useReloadOnEvent(check);
  return null;
}
