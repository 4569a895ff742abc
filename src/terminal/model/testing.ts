/*
 * Turns short field rows into positions, orders and trades by way of the portfolio's own readers.
 */
import type { OrderFields, PositionFields, TradeFields } from "@/core/api/records";
import { readOrderBook, readPositions, readTrade } from "@/portfolio";

/**
 * Ids count from 1 in argument order; the row is spread last, so an id it brings wins.
 */
const numbered = <Row>(rows: Row[]) => rows.map((row, index) => ({ id: index + 1, ...row }));

export const positionsOf = (...rows: PositionFields[]) => readPositions(numbered(rows));
export const ordersOf = (...rows: OrderFields[]) => readOrderBook({ pending: numbered(rows) }).orders;

/** Closing sells unless a row says otherwise. */
export const tradesOf = (...rows: TradeFields[]) =>
  numbered(rows).map((row) =>
    readTrade({ type: "CLOSED", buy_sell: 1, symbol: "GOLD", date_created: "2026-03-02 10:00:00", ...row }),
  );
