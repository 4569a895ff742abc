import { useEffect, useRef } from "react";
import { isCurrentSession } from "@/core/api/request";
import { text } from "@/core/read";
import { getSession } from "@/core/session/session";
import type { ValuedPosition } from "@/core/valuation/positions";
import { useBalance } from "./funds/balance";

const RETRY_AFTER = 10_000;

/**
 * Tells a client of the orders that stay when one of his positions has ended. Apart from the footer, which leaves when a
 * phone's keyboard opens.
 */
export function StayingOrders() {
  const positions = useBalance().data?.positions;
  const last = useRef<readonly ValuedPosition[]>([]);
  useEffect(() => {
    const open = new Set(positions?.map(({ symbolId }) => text(symbolId)));
    const ended = last.current.filter(({ symbolId }) => !open.has(text(symbolId)));
    last.current = positions ?? [];
    if (!positions || ended.length === 0) return;
    const session = getSession();
    const tell = (): unknown =>
      isCurrentSession(session) &&
      // Not with the frame's own script.
      import("@/trading")
        .then(({ tellOfStayingOrders }) => tellOfStayingOrders(ended, () => last.current))
        .catch(() => setTimeout(tell, RETRY_AFTER));
    tell();
  }, [positions]);
  return null;
}
