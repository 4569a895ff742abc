import { runBatch } from "@/core/api/batch";
import type { ApiAnswer } from "@/core/api/contract";
import { explain, Refusal, requireRole, SessionOver, UnknownOutcome } from "@/core/api/request";
import { isGroupSending, submit, useIsGroupSending } from "@/core/api/submit";
import { text } from "@/core/read";
import { CLIENT } from "@/core/roles";
import { segmentOf } from "@/core/segments";
import { getSession } from "@/core/session/session";
import type { SymbolFields } from "@/core/symbols/record";
import type { Side } from "@/core/valuation/positions";
import type { Deal, PendingOrder, Position } from "@/portfolio";
import {
  type Amount,
  amountOf,
  cancelOrder,
  inMode,
  type OrderKind,
  quantityOfUnits,
  type Standing,
  placeOrder as sendOrder,
  squareOff,
  UNKNOWN_SIDE,
} from "@/trading";

/** Order actions report their outcome and show nothing themselves: the host does. Without a message there is none. */
export interface OrderActionResult {
  ok: boolean;
  message: string;
}

const LOCKS = "chart-order";
const NETWORK = "No connection to server";

/** Whether an order action is running. Only one runs at a time, also across a change of symbol. */
export const useIsTrading = (): boolean => useIsGroupSending(LOCKS);

const refusal = (message: string): OrderActionResult => ({ ok: false, message });

export const READ_ONLY_RESULT = refusal("Trading is done from the client's own login");
export const ORDERS_UNKNOWN = refusal("Your pending orders have not loaded yet. Please try again.");

/** `action` names the press: the same one again within half a second is the second half of a double click. */
async function run(
  action: string,
  send: () => Promise<ApiAnswer>,
  done: string,
  refused: string,
): Promise<OrderActionResult> {
  const sendAsClient = async () => {
    requireRole(CLIENT);
    return send();
  };
  if (isGroupSending(LOCKS)) return refusal("Another order is still being sent");
  const { status, message } = await submit(`${LOCKS}:${action}`, sendAsClient, {
    inlineError: true,
    refused,
    network: NETWORK,
  });
  if (status === "done") return { ok: true, message: message || done };
  // A second tap must not cover the outcome of the first, and an unknown one has its own warning.
  return refusal(status === "failed" ? message || refused : "");
}

export interface ChartOrder {
  symbol: SymbolFields;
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
  before?: Standing;
}

/** Shares and their futures trade in whole units; metals, coins and currencies also in fractions. */
const hasWholeUnits = (type: string): boolean =>
  segmentOf(type)?.sentAs === "units" && !type.endsWith("_future");

function amountOfSize(size: ChartOrder["size"], type: string, lotSize: number): Amount | undefined {
  if ("units" in size) return amountOf(quantityOfUnits("lot", size.units, lotSize), lotSize);
  const typed = { mode: "lot", text: size.lots } as const;
  return amountOf(hasWholeUnits(type) ? inMode(typed, "qty", lotSize) : typed, lotSize);
}

export async function placeOrder({
  symbol,
  lotSize,
  side,
  kind,
  size,
  price = 0,
  pending,
  before,
}: ChartOrder): Promise<OrderActionResult> {
  const type = text(symbol.type) || text(symbol.symbol_type);
  if (!segmentOf(type) || lotSize === undefined)
    return refusal("The terms of this symbol are not known yet. Please try again.");
  if (!side) return refusal(UNKNOWN_SIDE);
  const amount = amountOfSize(size, type, lotSize);
  if (!amount) return refusal("Enter a valid volume");
  if (kind !== "market" && !(price > 0)) return refusal("Enter a valid price");
  const action = pending ? `modify ${pending.id}` : `${side} ${kind}`;
  const order = { symbol: { ...symbol, type }, side, kind, amount, price, pending };
  return run(action, () => sendOrder(order, before), "Done", "Order rejected");
}

const cancel = (order: PendingOrder) => cancelOrder(order, undefined, getSession().id);

export const deletePendingOrder = (order: PendingOrder) =>
  run(`delete ${order.id}`, () => cancel(order), "Order deleted", "Delete failed");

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
  { noun, verb, refused }: BatchTexts,
): Promise<ApiAnswer> {
  const { done, failed, unknown } = await runBatch(items, send, { atOnce: 1 });
  if (done.length === items.length) return {};
  const ended = failed.find(({ failure }) => failure instanceof SessionOver);
  if (ended) throw ended.failure;
  const count = `${done.length}/${items.length} ${verb}.`;
  const [lost] = unknown;
  if (lost)
    throw new UnknownOutcome(
      `${count} No answer came for ${noun} #${lost.id} in the account ${getSession().username}: check before you try again.`,
    );
  throw new Refusal({
    message: `${count} ${explain(failed.at(-1)?.failure, { refused, network: NETWORK })}`,
  });
}

const runInTurn = <T extends Deal>(
  items: readonly T[],
  send: (item: T) => Promise<ApiAnswer>,
  texts: BatchTexts,
) =>
  run(
    `${texts.verb} several`,
    () => sendInTurn(items, send, texts),
    `${items.length} ${texts.noun}(s) ${texts.verb}`,
    texts.refused,
  );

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
  return run(`close ${position.id}`, close, "Position closed", "Close failed");
}
