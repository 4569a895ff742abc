import { useMemo, useState } from "react";
import type { AnswerOf, RequestOf } from "@/core/api/contract";
import type { DayFields } from "@/core/api/records";
import { type Load, useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { lastDays, type Period } from "@/core/format/periods";
import { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import {
  NO_ORDERS,
  NO_POSITIONS,
  NO_TRADES,
  readOrderBook,
  readPositionBook,
  readTradeBook,
} from "@/portfolio";
import { type Exposure, waitingPeriod } from "@/trading";

/** Only a response that reports an error is a failure; it leaves the list as it was. */
const success = { missing: true } as const;

const readPositions = (answer: AnswerOf<"load_position">) => readPositionBook(answer).positions;
const readOrders = (answer: AnswerOf<"load_pending">) => readOrderBook(answer).orders;
const readTrades = (answer: AnswerOf<"load_trade">) => readTradeBook(answer).trades;

const isCurrent = ({ isLoading, failure }: Pick<Load<unknown>, "isLoading" | "failure">) =>
  !isLoading && !failure;

/** The viewer's positions with the orders and trades of a period, reloaded whenever they may have changed. */
export function useOrderLists(periodNow: () => Period, when: boolean) {
  const role = useSession((session) => session.role);
  const [, rerender] = useState({});
  const { start, end } = periodNow();
  const dates: DayFields = { start_date: start, end_date: end };
  const waiting = waitingPeriod();
  // Whoever trades must know every order that waits, or a second stop loss is set beside the first.
  const orderDates =
    role === UserRole.client
      ? { ...waiting, ...(start < waiting.start_date && { start_date: start }) }
      : dates;
  const flag = (of: UserRole) => (role === of ? "1" : "0");
  const levels: RequestOf<"load_trade"> = {
    master: flag(UserRole.admin),
    user: flag(UserRole.client),
    broker: flag(UserRole.broker),
  };

  const positions = useLoad("load_position", {}, { read: readPositions, when, success });
  const orders = useLoad("load_pending", orderDates, { read: readOrders, when, success });
  const trades = useLoad("load_trade", { ...dates, ...levels }, { read: readTrades, when, success });
  const loads = { positions, orders, history: trades };
  const all = Object.values(loads);

  const reload = async () => {
    // After midnight the period is another one, and the next render requests it.
    rerender({});
    await Promise.all(all.map((load) => load.reload()));
  };
  useReloadOnEvent(reload);
  useSignal("positions_changed", reload);

  const allOrders = orders.data ?? NO_ORDERS.orders;
  /** What an order in a symbol is checked against if its response is lost. A list that may lack something is no help. */
  const exposureIn = (symbolId: string): Exposure => {
    const held = positions.data?.filter((position) => String(position.symbolId) === symbolId);
    return {
      // The backend is asked for one position per symbol.
      position: isCurrent(positions) && held && held.length < 2 ? (held[0] ?? null) : undefined,
      orders: isCurrent(orders) ? orders.data?.map(({ placed }) => placed) : undefined,
    };
  };
  return {
    positions: positions.data ?? NO_POSITIONS.positions,
    /** Those of the period, and what still waits. */
    orders: useMemo(() => {
      const inPeriod = (day: string) => start <= day && day <= end;
      return allOrders.filter(({ state, createdAt }) => state === "open" || inPeriod(createdAt.slice(0, 10)));
    }, [allOrders, start, end]),
    openOrders: useMemo(() => allOrders.filter(({ state }) => state === "open"), [allOrders]),
    history: trades.data ?? NO_TRADES.trades,
    exposureIn,
    /** A list that has not loaded is empty too, but must not be shown as such. */
    loaded: {
      positions: Boolean(positions.data),
      orders: Boolean(orders.data),
      history: Boolean(trades.data),
    },
    /** Where each list comes from. */
    loads,
    isFirst: all.some((load) => load.isFirst),
    isLoading: all.some((load) => load.isLoading),
    /** Why a list may be missing or out of date; empty when all is well. */
    problem: all.find((load) => load.problem)?.problem ?? "",
    reload,
    /** After a change of the period, which may leave these requests as they were. */
    reloadForPeriod: () => Promise.all([positions.reload(), orders.reload()]),
  };
}

/** A client's own positions, the orders that wait, and the orders and trades of the last seven days. */
export const useClientOrders = (when: boolean) => useOrderLists(() => lastDays(7), when);
