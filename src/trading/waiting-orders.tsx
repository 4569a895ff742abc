import { useEffect, useState } from "react";
import { readAccountId } from "@/core/accounts/chain";
import type { AnswerOf } from "@/core/api/contract";
import { useLoad } from "@/core/api/useLoad";
import type { SymbolId } from "@/core/channel/quotes";
import { lastDays } from "@/core/format/periods";
import { dealText, type PlacedOrder, readPlacedOrder } from "@/core/placed-order";
import { firstOf, records, text } from "@/core/read";
import { UserRole } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { cx } from "@/core/ui/cx";
import { sideOf } from "@/core/valuation/positions";
import { lastClosingAt } from "./send-once";

export interface WaitingOrder extends Pick<PlacedOrder, "side" | "qty"> {
  id: string;
  symbolId: string;
  clientId: string;
  label: string;
}

/** An order waits until it is cancelled, so it may be older than those that the lists show at first. */
export const waitingPeriod = () => ({
  start_date: lastDays(30).start,
  end_date: lastDays(-1).start,
});

export const readWaitingOrders = ({ pending }: AnswerOf<"load_pending">): WaitingOrder[] =>
  records(pending).flatMap((row) => {
    const placed = readPlacedOrder(row);
    if (placed.status !== 0) return [];
    const symbol = text(firstOf(row, "symbol", "symbol_name"));
    const username = text(row.username);
    const owner = username && getSession().role !== UserRole.client ? ` of ${username}` : "";
    const expiry = firstOf(row, "expiry_date", "expiry");
    return {
      id: text(placed.id),
      side: placed.side,
      qty: placed.qty,
      symbolId: text(placed.symbolId),
      clientId: readAccountId(row.user_id),
      label: `${dealText({ ...placed, side: sideOf(row.buy_sell), symbol, expiry })}${owner}`,
    };
  });

/** A position that is about to be closed. One's own need not name the client. */
interface Closing {
  symbolId: SymbolId;
  client?: { id: string };
}

/** What becomes of orders whose position is closed; "" for none. */
export function stayingText(orders: readonly string[]): string {
  if (orders.length === 0) return "";
  // The room that is kept for them holds two at most.
  const named = orders.length > 2 ? orders.slice(0, 1) : orders;
  const more = orders.length > named.length ? ` and ${orders.length - named.length} more` : "";
  const what =
    orders.length === 1
      ? "1 waiting order stays and can open a new position"
      : `${orders.length} waiting orders stay and can open new positions`;
  return `${what}: ${named.join(", ")}${more}.`;
}

/** What stays behind when these positions are closed. Without positions, all orders count. */
export function ordersLeft(orders: readonly WaitingOrder[], closing?: readonly Closing[]): string[] {
  // An order that names no client may be anybody's.
  const closed = new Set(
    closing?.flatMap(({ symbolId, client }) => [text(symbolId), `${symbolId} ${client?.id ?? ""}`]),
  );
  const left = orders.filter(
    ({ symbolId, clientId }) =>
      !closing || closed.has(clientId ? `${symbolId} ${clientId}` : symbolId) || closed.has(`${symbolId} `),
  );
  return left.map(({ label }) => label);
}

/** When the question before a closing that was sent has last named each order. */
const namedAt = new Map<string, number>();
const JUST_NAMED = 60_000;

export const isJustNamed = ({ label }: WaitingOrder): boolean =>
  Date.now() - (namedAt.get(label) ?? 0) < JUST_NAMED;

interface WaitingOrdersProps {
  closing: readonly Closing[] | undefined;
  accountId: string | undefined;
}

function WaitingOrders({ closing, accountId }: WaitingOrdersProps) {
  const { data, failure } = useLoad(
    "load_pending",
    { ...waitingPeriod(), ...(accountId && { user_id: accountId }) },
    { read: readWaitingOrders },
  );
  const orders = data && ordersLeft(data, closing);
  const left = orders && stayingText(orders);
  const [openedAt] = useState(Date.now);
  useEffect(() => () => {
    // Whoever has gone back may have forgotten them.
    if (lastClosingAt < openedAt) return;
    for (const label of orders ?? []) namedAt.set(label, Date.now());
  });
  const message = failure
    ? "The waiting orders could not be loaded. Any that are there stay and can open a new position."
    : (left ?? "Looking for waiting orders…");
  return (
    // Its room is kept from the start: the buttons must not move when the answer comes.
    <div className="flex min-h-[3lh] items-center text-left text-xs">
      <p role="status" className={cx("wrap-anywhere", left || failure ? "text-warning" : "text-muted")}>
        {message || `No waiting orders stay behind${closing ? " in these symbols" : ""}.`}
      </p>
    </div>
  );
}

/**
 * For every question before a closing: the waiting orders in the symbols of these positions, since they are not cancelled
 * with them. Without positions all orders count, for where everything is closed. `accountId` names an account above several
 * clients; by default it is the positions' own client.
 */
export function waitingOrdersNote(closing: readonly Closing[] | undefined, accountId?: string) {
  const [first, ...others] = new Set(closing?.map(({ client }) => client?.id));
  return <WaitingOrders closing={closing} accountId={accountId ?? (others.length > 0 ? undefined : first)} />;
}
