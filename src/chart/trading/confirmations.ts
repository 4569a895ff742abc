/*
 * Builds the question that is asked before a chart line is closed or moved, or an exit is set.
 * Nothing is sent while a question is built: the request sits in `run`, which the trading hook
 * calls on OK. The closures hold the deals and lot size of the moment of asking, so the hook must
 * drop a question once the book's fingerprint changes. An undefined result means that there is
 * nothing to ask.
 */
import { fixed } from "@/core/format/numbers";
import type { Instrument } from "@/core/symbols/instruments";
import { oppositeSide } from "@/core/valuation/positions";

import { type Deal, dealLabel } from "@/portfolio";
import { type Exposure, stayingText } from "@/trading";

import type { TradeLine } from "../engine/trade-lines";
import { closePosition, deletePendingOrder, type OrderActionResult, placeOrder } from "./actions";
import { lotsText, ROLE_NAMES, type Role, roleOfOrder, type SymbolBook } from "./book";

/** The confirmation of an order action. `run` is what OK does. */
export interface ChartConfirm {
  title: string;
  text: string;
  run: () => Promise<OrderActionResult>;
}

export interface TradeContext {
  symbol: Instrument;
  book: SymbolBook;
  digits: number;
  before: Exposure;
}

/**
 * Line ids are strings, so the deal's id is converted before comparing. A line whose deal has left
 * the book finds nothing.
 */
const dealOf = <T extends Deal>(deals: readonly T[], line: TradeLine): T | undefined =>
  deals.find(({ id }) => String(id) === line.id);

/** Closing the position or deleting the order of a line. */
export function confirmClose({ book, digits }: TradeContext, line: TradeLine): ChartConfirm | undefined {
  const subject = `${line.label} at ${fixed(line.price, digits)}`;
  if (line.kind === "order") {
    const order = dealOf(book.orders, line);
    if (!order) return undefined;
    const role = roleOfOrder(book, order);
    return {
      title: `Delete ${role ? ROLE_NAMES[role] : `order #${order.id}`}`,
      text: subject,
      run: () => deletePendingOrder(order),
    };
  }
  const position = dealOf(book.positions, line);
  if (!position) return undefined;
  // With a second position in the symbol the exits stay, because they may still protect that one.
  // `left` then names them among the orders that remain.
  const exits = book.positions.length === 1 ? book.orders.filter((order) => roleOfOrder(book, order)) : [];
  const left = stayingText(book.orders.filter((order) => !exits.includes(order)).map(dealLabel));
  return {
    title: `Close position #${position.id}`,
    text: `${subject} · P/L ${line.extra || "–"}${exits.length > 0 ? " · its SL / TP orders are deleted too" : ""}${left && ` · ${left}`}`,
    run: () => closePosition(position, exits),
  };
}

/** Moving a pending order to another price. It keeps its units. */
export function confirmMove(
  { symbol, book, digits }: TradeContext,
  line: TradeLine,
  price: number,
): ChartConfirm | undefined {
  const pending = dealOf(book.orders, line);
  // Dropping a line back on its own price asks nothing.
  if (!pending || pending.price === price) return undefined;
  const { side, kind } = pending.placed;
  const role = roleOfOrder(book, pending);
  return {
    title: `Modify ${role ? ROLE_NAMES[role] : `#${pending.id}`}`,
    text: `Move ${line.label} from ${fixed(pending.price, digits)} to ${fixed(price, digits)}?`,
    // Units are passed instead of the label's lots, so rounding in the label cannot change the
    // size.
    run: () =>
      placeOrder({ symbol, lotSize: book.lotSize, side, kind, size: { units: pending.qty }, price, pending }),
  };
}

/** Setting the position's stop loss or take profit; one that exists is moved instead. */
export function confirmExit(
  { symbol, book, digits, before }: TradeContext,
  role: Role,
  price: number,
): ChartConfirm | undefined {
  if (!book.side) return undefined;
  const side = oppositeSide(book.side);
  const kind = role === "SL" ? "stop" : "limit";
  const pending = book.orders.find((order) => roleOfOrder(book, order) === role);
  // An existing exit keeps its own size: a stop of 75 units stays at 75 under a position of 150.
  const units = pending?.qty ?? book.qty;
  const name = ROLE_NAMES[role];
  return {
    title: `${pending ? "Modify" : "Set"} ${name}`,
    text: `${name} at ${fixed(price, digits)} for ${lotsText(book, units)} lots (sent as a ${side.toUpperCase()} ${kind.toUpperCase()} order).`,
    run: () =>
      placeOrder({ symbol, lotSize: book.lotSize, side, kind, size: { units }, price, pending, before }),
  };
}
