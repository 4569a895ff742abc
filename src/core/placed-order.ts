import { type AccountRef, readAccountId } from "./accounts/chain";
import type { OrderFields } from "./api/records";
import type { SymbolId } from "./channel/quotes";
import { dateText } from "./format/periods";
import { firstOf, num, readReceivedId, text } from "./read";
import type { Side } from "./valuation/positions";

/** What it takes to modify, cancel or recognise a limit or stop-loss order. */
export interface PlacedOrder {
  /** As the backend sent it, since requests send it back. */
  id: string | number;
  symbolId: SymbolId;
  /** Undefined when the record names neither side. */
  side: Side | undefined;
  kind: "limit" | "stop";
  /** In units. */
  qty: number;
  price: number;
  /** 0 is pending, 1 executed, anything above cancelled or rejected. */
  status: number;
  createdAt: string;
  /** Whose order it is; by default one's own. */
  client?: Pick<AccountRef, "id" | "username">;
  /** As received, for a host page, which gets the whole order while it is modified. */
  record?: OrderFields;
}

const SIDES = new Map<string, Side>([
  ["0", "buy"],
  ["buy", "buy"],
  ["1", "sell"],
  ["sell", "sell"],
]);

/** The kind of a pending order, whichever field the record names it in. */
function readOrderKind({ limit_sl, variety, buy_sell }: OrderFields): PlacedOrder["kind"] {
  const isStop = text(limit_sl) ? num(limit_sl) === 1 : variety === "STOP LOSS" || num(buy_sell) === 2;
  return isStop ? "stop" : "limit";
}

export const readPlacedOrder = (row: OrderFields): PlacedOrder => ({
  id: readReceivedId(row.id),
  symbolId: text(row.symbol_id),
  side: SIDES.get(text(row.buy_sell).toLowerCase()),
  kind: readOrderKind(row),
  qty: num(row.qty) || num(row.quantity) || num(row.qty_order),
  price: num(firstOf(row, "price", "rate")),
  status: num(row.status),
  createdAt: text(row.date_created),
  client: { id: readAccountId(row.user_id), username: text(row.username) },
  record: row,
});

export const kindText = ({ kind }: Pick<PlacedOrder, "kind">): string =>
  kind === "stop" ? "STOP LOSS" : "LIMIT";

interface DealTerms {
  side: Side;
  /** Of a limit or stop-loss order. */
  kind?: PlacedOrder["kind"];
  symbol: string;
  expiry: unknown;
  /** In units. */
  qty: number;
  price?: number;
}

/**
 * What every text calls an order, a position or a trade, to tell it from its neighbours:
 * "SELL LIMIT GOLD 05 Aug (30 at 95100)". The expiry stands there unless the symbol's name says it.
 */
export function dealText({ side, kind, symbol, expiry, qty, price }: DealTerms): string {
  const day = dateText(expiry, "DD MMM");
  const saysDay = symbol.toUpperCase().includes(day.replace(" ", "").toUpperCase());
  const words = [side.toUpperCase(), kind && kindText({ kind }), symbol || "—", !saysDay && day];
  return `${words.filter(Boolean).join(" ")} (${text(qty)}${price ? ` at ${text(price)}` : ""})`;
}
