import type { Fields } from "@/core/read";
import { readOrderBook, readPositions, readTrade } from "@/portfolio";

const numbered = (rows: Fields[]) => rows.map((row, index) => ({ id: index + 1, ...row }));

export const positionsOf = (...rows: Fields[]) => readPositions(numbered(rows));
export const ordersOf = (...rows: Fields[]) => readOrderBook({ pending: numbered(rows) }).orders;

/** Closing sells unless a row says otherwise. */
export const tradesOf = (...rows: Fields[]) =>
  numbered(rows).map((row) =>
    readTrade({ type: "CLOSED", buy_sell: 1, symbol: "GOLD", date_created: "2026-03-02 10:00:00", ...row }),
  );
