import { type RefObject, useState } from "react";
import { flushSync } from "react-dom";
import { useNavigate } from "react-router";
import { useEntry } from "@/core/api/entry";
import { submit, useSubmit } from "@/core/api/submit";
import { isTextField, returnToWork } from "@/core/device/text-selection";
import { digitsOf } from "@/core/format/numbers";
import { useCloseWhenSent } from "@/core/overlay/useCloseWhenSent";
import type { PlacedOrder } from "@/core/placed-order";
import { text } from "@/core/read";
import { playSound } from "@/core/sound/sound";
import type { Instrument } from "@/core/symbols/instruments";
import { setChartSymbol } from "@/core/symbols/symbols";
import { toast } from "@/core/toast";
import type { Side } from "@/core/valuation/positions";
import { orderText, placeOrder } from "../actions";
import {
  completed,
  type Draft,
  nextDraft,
  openingDraft,
  orderProblem,
  pendingQuantity,
  priceOf,
  switchedDraft,
  withQuantity,
} from "./draft";
import { type Amount, amountOf, inlineRefusal, positive, quantityRefusal, shownQuantity } from "./quantity";
import { useContract } from "./useContract";

export interface TicketOptions {
  symbol: Instrument;
  side?: Side;
  /** The order to modify. */
  pending?: PlacedOrder;
  isPhone: boolean;
  onClose: () => void;
  /** Where the entry begins: the quantity, or the price of a waiting order. */
  firstField: RefObject<HTMLInputElement | null>;
}

/** State and actions shared by the desktop and phone order panels. */
export function useTicket({ isPhone, onClose, firstField, ...opening }: TicketOptions) {
  const navigate = useNavigate();
  const [opened, setOpened] = useState(opening.symbol);
  const [modified, setModified] = useState(opening.pending);
  const symbolId = text(opened.symbolId);
  // A panel that is opened again waits for the order that the previous one has sent in this symbol.
  const lock = modified ? `order:${modified.id}` : `new-order:${symbolId}`;
  const [, isSending, refuse] = useSubmit(lock);
  const [openingOrder] = useState(() => openingDraft(opening.symbol, opening.side, opening.pending));
  const entry = useEntry(openingOrder, symbolId, firstField, nextDraft);
  const entered = entry.value;
  const [accepted, setSuccess] = useState<{ message: string; isExecuted: boolean; symbolId: string }>();
  // The panel may show another symbol by now.
  const success = accepted?.symbolId === symbolId ? accepted : undefined;

  const isModify = modified !== undefined;
  const symbol = completed(opened);
  const contract = useContract(opened, entered.kind !== "market", modified);
  const { limits, lotSize, pending } = contract;
  const owner = modified?.client;
  const ofOwner = contract.isOwn ? "" : ` of ${owner?.username || owner?.id}`;
  const quantity = pending
    ? pendingQuantity(pending, entered.quantity.mode, contract)
    : shownQuantity(entered.quantity, lotSize);
  const draft = { ...entered, quantity };
  const { side, kind } = draft;
  const price = priceOf(draft, pending);

  const closeWhenSent = useCloseWhenSent(onClose, entered.prices);
  const edit = (changes: Partial<Draft>) => entry.set((before) => ({ ...before, ...changes }));

  // Not on phones, where focusing would open the keyboard.
  const focusFirst = () => {
    if (!isPhone) firstField.current?.focus();
  };

  const send = async (orderSide: Side, amount: Amount) => {
    const closeModified = closeWhenSent();
    const order = { symbol, side: orderSide, kind, amount, price: positive(price) ?? 0, pending };
    const { status, message } = await submit(lock, () => placeOrder(order, contract.exposure), {
      confirm: contract.questionBefore(order),
      what: pending ? `Change order #${pending.id}${ofOwner} to ${orderText(order)}` : orderText(order),
      where: ofOwner ? `the pending orders${ofOwner}` : "your positions and pending orders",
      sound: orderSide,
      done: "Order Executed Successfully!",
      refused: "Order validation failed",
      network: "Network interface connection failure",
      ...(isModify ? { reload: ["load_pending"] } : { entry }),
    });
    if (status === "cancelled") return;
    contract.reload();
    if (status === "done") setSuccess({ message, isExecuted: kind === "market" && !isModify, symbolId });
    else if (status === "unknown" && isModify) closeModified();
  };

  const endSuccess = () => {
    // The overlay stays while the panel fades out, or an emptied form would flash.
    if (isModify) onClose();
    else setSuccess(undefined);
  };

  /** The user closes the message. The next order may be half typed: it goes on where the cursor stands. */
  const closeSuccess = () => {
    endSuccess();
    const hasField = isTextField(document.activeElement);
    if (!hasField && !isPhone && !isModify && firstField.current) returnToWork(firstField.current);
  };

  const submitDraft = (orderSide: Side | undefined, quantityProblem: string) => {
    if (success) {
      endSuccess();
      // The next order may have been typed meanwhile.
      if (isModify || !quantity.text) return;
    }
    const amount = amountOf(quantity, lotSize);
    const { isLotSizeFinal } = contract;
    const terms = { type: symbol.type, isLotSizeFinal, decimals: digitsOf(symbol.digits) };
    const problem = orderProblem({ ...draft, side: orderSide }, price, terms, quantityProblem);
    if (problem || !amount || !orderSide) {
      if (problem) {
        // A second press finds the form that the first has emptied.
        if (!refuse(...problem)) return;
        if (isPhone && quantityProblem) edit({ refusal: inlineRefusal(problem[0]) });
      }
      return void playSound("error");
    }
    edit({ refusal: "" });
    void send(orderSide, amount);
  };

  return {
    symbol,
    draft,
    /** The price of an order of this kind, by default the chosen one. */
    priceOf: (one = kind) => priceOf({ ...draft, kind: one }, pending),
    // The emptied price of a waiting order stays empty, so that it can be retyped.
    setPrice: (typed: string) =>
      edit({ prices: { ...draft.prices, [kind]: typed || (isModify ? "" : undefined) } }),
    edit,
    isModify,
    /** The account's terms for the symbol, and its open position in it. */
    contract,
    firstField,
    isSending,
    success,
    endSuccess,
    closeSuccess,
    focusFirst,
    onClose,
    switchSide(next: Side) {
      if (isModify) return;
      edit({ ...nextDraft(draft), side: next });
      toast.info(`Switched to ${next.toUpperCase()} mode`);
      focusFirst();
    },
    switchSymbol(next: Instrument) {
      window.symboldata = next.record;
      // The size was that of the order that is no longer modified.
      const own = isModify ? { ...draft, ...withQuantity({ mode: quantity.mode, text: "" }) } : draft;
      flushSync(() => {
        setSuccess(undefined);
        setOpened(next);
        setModified(undefined);
        entry.set(switchedDraft(own, opened, next));
      });
      focusFirst();
    },
    openChart() {
      onClose();
      setChartSymbol(symbol);
      navigate("/Chart");
    },
    /** The phone's buttons enforce the contract limits. */
    submitOrder: (orderSide: Side) => submitDraft(orderSide, quantityRefusal(quantity, lotSize, limits)),
    /** On desktop the limits only warn. An order without a side is shown as a sell, and sent as one. */
    submitDesktopOrder: () =>
      submitDraft(
        side ?? (isModify || isPhone ? undefined : "sell"),
        amountOf(quantity, lotSize) ? "" : "Please enter a valid quantity",
      ),
  };
}

export type Ticket = ReturnType<typeof useTicket>;
