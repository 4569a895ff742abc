import { type RefObject, useLayoutEffect, useRef, useState } from "react";
import { useNavigate } from "react-router";
import { submit, useSubmit } from "@/core/api/submit";
import type { SymbolId } from "@/core/channel/quotes";
import { focusRefused } from "@/core/device/focus";
import { nextPaint } from "@/core/device/press-lock";
import { digitsOf } from "@/core/format/numbers";
import type { PlacedOrder } from "@/core/placed-order";
import { text } from "@/core/read";
import { playSound } from "@/core/sound/sound";
import type { SymbolFields } from "@/core/symbols/record";
import { setChartSymbol } from "@/core/symbols/symbols";
import { toast } from "@/core/toast";
import type { Side } from "@/core/valuation/positions";
import { orderText, placeOrder } from "../actions";
import {
  type Draft,
  draftRefusal,
  NO_PRICE,
  openingDraft,
  pendingQuantity,
  switchedDraft,
  withPrice,
  withQuantity,
  withSymbolFields,
} from "./draft";
import { type Amount, amountOf, inlineRefusal, positive, quantityRefusal } from "./quantity";
import { useContract } from "./useContract";

export interface TicketOptions {
  symbol: SymbolFields;
  side?: Side;
  /** The order to modify. */
  pending?: PlacedOrder;
  isPhone: boolean;
  onClose: () => void;
  quantityField: RefObject<HTMLInputElement | null>;
}

/** State and actions shared by the desktop and phone order panels. */
export function useTicket({ isPhone, onClose, quantityField, ...opening }: TicketOptions) {
  const navigate = useNavigate();
  const [record, setRecord] = useState(opening.symbol);
  const [modified, setModified] = useState(opening.pending);
  // A panel that is opened again waits for the order that the previous one has sent in this symbol.
  const lock = modified ? `order:${modified.id}` : `new-order:${text(record.symbol_id)}`;
  const [, isSending, refuse] = useSubmit(lock);
  const [entered, setEntered] = useState(() => openingDraft(opening.symbol, opening.side, opening.pending));
  const [success, setSuccess] = useState<{ message: string; isExecuted: boolean }>();

  const isModify = modified !== undefined;
  const symbol = withSymbolFields(record);
  const contract = useContract(record, entered.kind !== "market", modified);
  const { limits, lotSize } = contract;
  const { mode } = entered.quantity;
  const now = contract.modifiedNow;
  const pending = modified && {
    ...modified,
    qty: now?.qty ?? modified.qty,
    price: now?.price ?? modified.price,
  };
  // What another device makes of the order is shown, except in place of a price that the user has typed.
  const [shownPrice, setShownPrice] = useState(modified?.price);
  if (pending && pending.price !== shownPrice) {
    setShownPrice(pending.price);
    if (entered.price === text(shownPrice))
      setEntered({ ...entered, ...withPrice(entered, text(pending.price)) });
  }
  const owner = modified?.client;
  const ofOwner = contract.isOwn ? "" : ` of ${owner?.username || owner?.id}`;
  const draft = pending ? { ...entered, quantity: pendingQuantity(pending, mode, contract) } : entered;
  const { side, kind, quantity } = draft;

  const edit = (changes: Partial<Draft>) => setEntered((before) => ({ ...before, ...changes }));

  // Not on phones, where focusing would open the keyboard.
  const focusQuantity = () => {
    if (!isPhone) quantityField.current?.focus();
  };

  /** Undefined once the panel is closed: the next one has the same quantity field. */
  const latest = useRef<{ entered: Draft; record: SymbolFields }>(undefined);
  useLayoutEffect(() => {
    latest.current = { entered, record };
    return () => {
      latest.current = undefined;
    };
  }, [entered, record]);
  /** The correction takes the place of the figure that was refused. */
  const correct = async (refusal: string) => {
    await nextPaint();
    if (latest.current && !isPhone && quantityField.current) focusRefused(refusal, quantityField.current);
  };
  const entry = {
    giveUp() {
      const sent = latest.current;
      edit({ ...NO_PRICE, quantity: { mode, text: "" }, isTyped: false });
      focusQuantity();
      return (refusal: string) => {
        const now = latest.current;
        if (!now || !sent || now.record !== sent.record || now.entered.side !== sent.entered.side)
          return false;
        if (now.entered.price || now.entered.quantity.text) return false;
        setEntered(sent.entered);
        void correct(refusal);
        return true;
      };
    },
  };

  const send = async (orderSide: Side, amount: Amount) => {
    const order = { symbol, side: orderSide, kind, amount, price: positive(draft.price) ?? 0, pending };
    const { status, message } = await submit(lock, () => placeOrder(order, contract.exposure), {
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
    if (status === "done") setSuccess({ message, isExecuted: kind === "market" && !isModify });
    else if (status === "unknown" && isModify) onClose();
  };

  const endSuccess = () => {
    // The overlay stays while the panel fades out, or an emptied form would flash.
    if (isModify) onClose();
    else setSuccess(undefined);
  };

  const submitDraft = (orderSide: Side | undefined, quantityProblem: string) => {
    if (success) {
      endSuccess();
      // The next order may have been typed meanwhile.
      if (isModify || !quantity.text) return;
    }
    const amount = amountOf(quantity, lotSize);
    const { isLotSizeFinal } = contract;
    const terms = { type: text(symbol.type), isLotSizeFinal, decimals: digitsOf(symbol.digit) };
    const refusal = draftRefusal(draft, orderSide, terms, quantityProblem);
    if (isPhone && quantityProblem) edit({ refusal: inlineRefusal(refusal) });
    if (refusal || !amount || !orderSide) {
      refuse(refusal);
      void correct(refusal);
      return void playSound("error");
    }
    edit({ refusal: "" });
    void send(orderSide, amount);
  };

  return {
    symbol,
    symbolId: symbol.symbol_id as SymbolId | undefined,
    draft,
    edit,
    isModify,
    /** The account's terms for the symbol, and its open position in it. */
    contract,
    quantityField,
    isSending,
    success,
    endSuccess,
    focusQuantity,
    onClose,
    switchSide(next: Side) {
      if (isModify) return;
      edit({ ...withQuantity({ mode, text: "" }), side: next, ...NO_PRICE });
      toast.info(`Switched to ${next.toUpperCase()} mode`);
      focusQuantity();
    },
    switchSymbol(next: SymbolFields) {
      setRecord(next);
      window.symboldata = next;
      setModified(undefined);
      // The size was that of the order that is no longer modified.
      const own = isModify ? { ...draft, ...withQuantity({ mode, text: "" }) } : draft;
      setEntered(switchedDraft(own, record, next));
      focusQuantity();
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
