import type { QuoteTick } from "@/core/channel/quotes";
import { EXCHANGE_ZONE, readTime } from "@/core/format/dates";
import { formatSignedMoney, roundTo } from "@/core/format/numbers";
import { computeLivePnl, exitPrice, type Side } from "@/core/valuation/positions";
import type { Deal, PendingOrder, Position, Trade } from "@/portfolio";
import type { Exposure } from "@/trading";
import { type ChartPalette, TAKE_PROFIT } from "../engine/palette";
import type { TradeLine } from "../engine/trade-lines";
import type { TradeMarker } from "../engine/viewport";
import { formatLots } from "../prices";

/** The account's deals in all symbols, as the host loads them. */
export interface ChartTradeData {
  positions: readonly Position[];
  openOrders: readonly PendingOrder[];
  history: readonly Trade[];
  /** A list that has not loaded is empty too. */
  loaded: { orders: boolean };
  /** What an order in a symbol is checked against if its response is lost. */
  exposureIn: (symbolId: string) => Exposure;
}

export const ofSymbol = <T extends Deal>(deals: readonly T[], symbolId: string): T[] =>
  deals.filter((deal) => String(deal.symbolId) === symbolId);

/** What the account has open in the charted symbol. */
export interface SymbolBook {
  positions: readonly Position[];
  orders: readonly PendingOrder[];
  /** Undefined without a position. */
  side: Side | undefined;
  /** In units. */
  qty: number;
  average: number;
  /** One lot size for everything that is shown and sent; undefined while it is not known. */
  lotSize: number | undefined;
}

export function bookOf(
  positions: readonly Position[],
  orders: readonly PendingOrder[],
  lotSize: number | undefined,
): SymbolBook {
  const qty = roundTo(
    positions.reduce((sum, position) => sum + position.qty, 0),
    8,
  );
  const value = positions.reduce((sum, position) => sum + position.qty * position.rate, 0);
  return { positions, orders, side: positions[0]?.side, qty, average: qty ? value / qty : 0, lotSize };
}

export const lotsText = ({ lotSize }: SymbolBook, units: number): string =>
  lotSize ? formatLots(units / lotSize) : "--";

export type Role = "SL" | "TP";
export const ROLE_NAMES = { SL: "Stop Loss", TP: "Take Profit" } as const;

export const roleColor = (role: Role, palette: ChartPalette): string =>
  role === "SL" ? palette.down : TAKE_PROFIT;

/** A pending order against the position is its stop loss or take profit; one of unknown side is neither. */
export function roleOfOrder({ side }: SymbolBook, { placed }: PendingOrder): Role | undefined {
  if (!side || !placed.side || placed.side === side) return undefined;
  return placed.kind === "stop" ? "SL" : "TP";
}

/** What an order at `price` would be to the position. Without a quote that cannot be said. */
export function roleOfPrice({ side }: SymbolBook, price: number, quote: QuoteTick): Role | undefined {
  const exit = side && exitPrice(side, quote);
  if (!exit) return undefined;
  return (side === "buy" ? price < exit : price > exit) ? "SL" : "TP";
}

const sideColor = (side: Side, palette: ChartPalette): string => (side === "buy" ? palette.up : palette.down);

function positionLine(
  book: SymbolBook,
  position: Position,
  quote: QuoteTick,
  palette: ChartPalette,
): TradeLine {
  // The chart shows amounts in the currency of its prices.
  const pnl = computeLivePnl({ ...position, factor: 1 }, quote);
  return {
    kind: "position",
    id: String(position.id),
    price: position.rate,
    color: sideColor(position.side, palette),
    label: `#${position.id} ${position.side.toUpperCase()} ${lotsText(book, position.qty)}`,
    extra: pnl === undefined ? "" : formatSignedMoney(pnl),
    extraColor: roundTo(pnl ?? 0) >= 0 ? palette.up : palette.down,
  };
}

/** A stop loss or take profit, with what the position makes if it triggers. */
export function exitLine(
  book: SymbolBook,
  role: Role,
  { id, price, qty }: Pick<PendingOrder, "id" | "price" | "qty">,
  palette: ChartPalette,
): TradeLine {
  const gain = book.side === "buy" ? price - book.average : book.average - price;
  const color = roleColor(role, palette);
  const extra = formatSignedMoney(roundTo(gain, 8) * Math.min(qty, book.qty));
  return {
    kind: "order",
    id: String(id),
    price,
    color,
    label: `${role} ${lotsText(book, qty)}`,
    extra,
    extraColor: color,
  };
}

function orderLine(book: SymbolBook, order: PendingOrder, palette: ChartPalette): TradeLine {
  const role = roleOfOrder(book, order);
  if (role) return exitLine(book, role, order, palette);
  const { id, price, side, kind, qty } = order;
  const color = sideColor(side, palette);
  const label = `#${id} ${side.toUpperCase()} ${kind.toUpperCase()} ${lotsText(book, qty)}`;
  return { kind: "order", id: String(id), price, color, label, extra: "", extraColor: color };
}

export const tradeLinesOf = (book: SymbolBook, quote: QuoteTick, palette: ChartPalette): TradeLine[] => [
  ...book.positions.map((position) => positionLine(book, position, quote, palette)),
  ...book.orders.map((order) => orderLine(book, order, palette)),
];

export const markersOf = (trades: readonly Trade[]): TradeMarker[] =>
  trades.flatMap(({ createdAt, rate, side }) => {
    const time = readTime(createdAt, EXCHANGE_ZONE);
    return time === undefined ? [] : { time: Math.floor(time / 1000), price: rate, side };
  });

/** The pending orders that make sense at a price: none inside the spread, and none without a quote. */
export function pendingChoices(
  price: number,
  quote: QuoteTick,
): { side: Side; kind: PendingOrder["kind"] }[] {
  const [bid, ask] = [exitPrice("buy", quote), exitPrice("sell", quote)];
  if (bid && price < bid)
    return [
      { side: "buy", kind: "limit" },
      { side: "sell", kind: "stop" },
    ];
  if (ask && price > ask)
    return [
      { side: "sell", kind: "limit" },
      { side: "buy", kind: "stop" },
    ];
  return [];
}
