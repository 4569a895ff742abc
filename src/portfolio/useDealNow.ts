import type { AnswerOf } from "@/core/api/contract";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { text } from "@/core/read";
import { getSession } from "@/core/session/session";
import { orderListFields } from "@/trading";
import { type PendingOrder, readOrderBook } from "./pending/orders";
import { type Position, readPositionBook } from "./positions/positions";

/** A deal as it is by now, for the question about it. */
export interface DealNow<T> {
  deal: T;
  isGone: boolean;
}

const positionsOf = (answer: AnswerOf<"load_position">) => readPositionBook(answer).positions;
const ordersOf = (answer: AnswerOf<"load_pending">) => readOrderBook(answer).orders;

/** Whether it has turned is told by what the client holds in its symbol; a closed one is refused by the backend. */
export function usePositionNow(position: Position): DealNow<Position> {
  const { id, side, symbolId, client } = position;
  const user_id = client.id || getSession().id;
  const { data, reload } = useLoad("load_position", { user_id }, { read: positionsOf });
  useReloadOnEvent(reload);
  // While the client is not known, the list is that of all clients.
  const now = data?.find((one) =>
    client.id ? text(one.symbolId) === text(symbolId) : text(one.id) === text(id),
  );
  const isSame = now && text(now.id) === text(id);
  // An account's own records need not name it.
  return {
    deal: { ...position, ...(isSame && now), client },
    isGone: now !== undefined && now.side !== side,
  };
}

/** An order is gone when it waits no more. */
export function useOrderNow(order: PendingOrder): DealNow<PendingOrder> {
  const { id, placed, client } = order;
  const { data, reload } = useLoad("load_pending", orderListFields(placed), { read: ordersOf });
  useReloadOnEvent(reload);
  const now = data?.find((one) => text(one.id) === text(id));
  return { deal: { ...order, ...now, client }, isGone: now !== undefined && now.state !== "open" };
}
