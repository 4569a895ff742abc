import { requireAllDone, runBatch } from "@/core/api/batch";
import type { ApiAnswer } from "@/core/api/contract";
import { explain, Refusal, requireRole, UnknownOutcome } from "@/core/api/request";
import { type SubmitOptions, submit, useIsGroupSending, useSubmit } from "@/core/api/submit";
import { text } from "@/core/read";
import { CLIENT } from "@/core/roles";
import { segmentOf } from "@/core/segments";
import { getSession } from "@/core/session/session";
import type { Instrument } from "@/core/symbols/instruments";
import type { Side } from "@/core/valuation/positions";
import { type Deal, dealLabel, type PendingOrder, type Position } from "@/portfolio";
import {
  type Amount,
  amountOf,
  cancelOrder,
  type Exposure,
  type OrderKind,
  orderText,
  quantityOfUnits,
  placeOrder as sendOrder,
  squareOff,
  TERMS_UNKNOWN,
  UNKNOWN_SIDE,
  type useOpeningQuestion,
} from "@/trading";

/** Order actions report their outcome and show nothing themselves: the host does. Without a message there is none. */
export interface OrderActionResult {
  ok: boolean;
  message: string;
  /** No answer came: it may have gone through. */
  isUnknown?: boolean;
}

const LOCKS = "chart-order";
const NETWORK = "No connection to server";

/** Whether an order action is running. */
export const useIsTrading = (): boolean => useIsGroupSending(LOCKS);

const newOrderIn = ({ symbolId }: Instrument): string => `new order in ${text(symbolId)}`;

/** Whether a new order in this symbol is being sent. */
export const useIsOrdering = (symbol: Instrument): boolean => useSubmit(`${LOCKS}:${newOrderIn(symbol)}`)[1];

const refusal = (message: string): OrderActionResult => ({ ok: false, message });

export const READ_ONLY_RESULT = refusal("Trading is done from the client's own login");
export const ORDERS_UNKNOWN = refusal("Your pending orders have not loaded yet. Please try again.");

interface Action extends Pick<SubmitOptions, "confirm"> {
  /** The position, the order or the symbol of a new order: nothing else waits for its answer. */
  record: string;
  what: string;
  /** For an answer without a message. */
  done: string;
  refused: string;
}

async function run(
  { record, what, confirm, done, refused }: Action,
  send: () => Promise<ApiAnswer>,
): Promise<OrderActionResult> {
  const sendAsClient = async () => {
    requireRole(CLIENT);
    return send();
  };
  const { status, message } = await submit(`${LOCKS}:${record}`, sendAsClient, {
    what,
    confirm,
    where: "your positions and pending orders",
    inlineError: true,
    refused,
    network: NETWORK,
  });
  if (status === "done") return { ok: true, message: message || done };
  // A second tap must not cover the outcome of the first, and an unknown one has its own warning.
  if (status === "unknown") return { ...refusal(""), isUnknown: true };
  return refusal(status === "failed" ? message || refused : "");
}

export interface ChartOrder {
  symbol: Instrument;
  /** Undefined while it is not known; nothing is sent then. */
  lotSize: number | undefined;
  /** Undefined when the pending order's record names none; nothing is sent then. */
  side: Side | undefined;
  kind: OrderKind;
  /** Lots as typed, or the exact units of a position or an order. */
  size: { lots: string } | { units: number };
  price?: number;
  /** The pending order that this one changes. */
  pending?: PendingOrder;
  /** What a new order is checked against if its response is lost. */
  before?: Exposure;
  questionBefore?: ReturnType<typeof useOpeningQuestion>;
}

/** Shares and their futures trade in whole units; metals, coins and currencies also in fractions. */
const hasWholeUnits = (type: string): boolean =>
  segmentOf(type)?.sentAs === "units" && !type.endsWith("_future");

const amountOfSize = (size: ChartOrder["size"], lotSize: number): Amount | undefined =>
  amountOf(
    "units" in size ? quantityOfUnits("lot", size.units, lotSize) : { mode: "lot", text: size.lots },
    lotSize,
  );

export async function placeOrder({
  symbol,
  lotSize,
  side,
  kind,
  size,
  price = 0,
  pending,
  before,
  questionBefore,
}: ChartOrder): Promise<OrderActionResult> {
  const type = symbol.type || text(symbol.record.symbol_type);
  if (!segmentOf(type) || lotSize === undefined) return refusal(TERMS_UNKNOWN);
  if (!side) return refusal(UNKNOWN_SIDE);
  const amount = amountOfSize(size, lotSize);
  if (!amount) return refusal("Enter a valid volume");
  if ("lots" in size && hasWholeUnits(type) && !Number.isInteger(amount.units))
    return refusal("Enter a valid volume. Whole numbers only.");
  if (kind !== "market" && !(price > 0)) return refusal("Enter a valid price");
  const order = { symbol: { ...symbol, type }, side, kind, amount, price, pending };
  const what = pending ? `Change order #${pending.id} to ${orderText(order)}` : orderText(order);
  const record = pending ? `order ${pending.id}` : newOrderIn(symbol);
  const confirm = questionBefore?.(order);
  return run({ record, what, confirm, done: "Done", refused: "Order rejected" }, () =>
    sendOrder(order, before),
  );
}

const cancel = (order: PendingOrder) => cancelOrder(order, undefined, getSession().id);

export const deletePendingOrder = (order: PendingOrder) =>
  run(
    {
      record: `order ${order.id}`,
      what: `Delete ${dealLabel(order)}`,
      done: "Order deleted",
      refused: "Delete failed",
    },
    () => cancel(order),
  );

interface BatchTexts {
  noun: string;
  verb: string;
  refused: string;
}

const CLOSING = { noun: "position", verb: "closed", refused: "Close failed" };
const DELETING = { noun: "order", verb: "deleted", refused: "Delete failed" };

/** Sends one item after the other; a refusal does not stop the rest. */
async function sendInTurn<T extends Deal>(
  items: readonly T[],
  send: (item: T) => Promise<ApiAnswer>,
  { verb, refused }: BatchTexts,
): Promise<ApiAnswer> {
  const result = await runBatch(items, send, { atOnce: 1 });
  const { done, failed, unknown } = result;
  const count = `${done.length}/${items.length} ${verb}`;
  const last = failed.at(-1);
  if (last && unknown.length === 0)
    throw new Refusal({ message: `${count}. ${explain(last.failure, { refused, network: NETWORK })}` });
  return requireAllDone(result, () => count, dealLabel);
}

const runInTurn = <T extends Deal>(
  items: readonly T[],
  send: (item: T) => Promise<ApiAnswer>,
  texts: BatchTexts,
) => {
  const { noun, verb, refused } = texts;
  const subject = `${items.length} ${noun}(s)`;
  const what = `${items.map(dealLabel).join(", ")} ${verb}`;
  return run({ record: `${noun}s`, what, done: `${subject} ${verb}`, refused }, () =>
    sendInTurn(items, send, texts),
  );
};

export const closePositions = (positions: readonly Position[]) => runInTurn(positions, squareOff, CLOSING);

export const deletePendingOrders = (orders: readonly PendingOrder[]) => runInTurn(orders, cancel, DELETING);

/**
 * Closes a position and then deletes `exits`, its stop loss and take profit. One that is left behind could open a new
 * position, so a failure to delete it is reported.
 */
export function closePosition(position: Position, exits: readonly PendingOrder[] = []) {
  const close = async () => {
    const answer = await squareOff(position);
    await sendInTurn(exits, cancel, DELETING).catch((failure: Error) => {
      const message = `Position closed, but check its SL / TP orders: ${failure.message}`;
      throw failure instanceof UnknownOutcome ? new UnknownOutcome(message) : new Refusal({ message });
    });
    return answer;
  };
  const what = `Close ${dealLabel(position)}`;
  return run(
    { record: `position ${position.id}`, what, done: "Position closed", refused: "Close failed" },
    close,
  );
}
