import { type RefObject, useEffect, useState } from "react";
import { useNavigate } from "react-router";
import { useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import type { SymbolId } from "@/core/channel/quotes";
import type { PlacedOrder } from "@/core/placed-order";
import { text } from "@/core/read";
import { readWatchedSymbols, type SymbolFields } from "@/core/symbols/record";
import { setChartSymbol } from "@/core/symbols/symbols";
import { toast } from "@/core/toast";
import type { Side } from "@/core/valuation/positions";
import { type OrderKind, placeOrder, UNKNOWN_SIDE } from "../actions/orders";
import { showTradeError } from "../actions/trade-error";
import { type Draft, openingDraft, switchedDraft, withSymbolFields } from "./draft";
import {
  type Amount,
  amountOf,
  type EntryMode,
  inlineRefusal,
  inMode,
  needsLotSize,
  positive,
  type Quantity,
  quantityOfUnits,
  quantityRefusal,
  quantityWarning,
  steppedQuantity,
} from "./quantity";
import { useContract } from "./useContract";

/** How long the success overlay stays, in milliseconds. */
const SHOWN_FOR = 1500;
/** A closing overlay restores the focus first. */
const FOCUS_AFTER = 100;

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
  // A named lock: a panel that is opened again waits for the order of the previous one.
  const [submitOnce, isSending] = useSubmit("order");
  const [record, setRecord] = useState(opening.symbol);
  const [pending, setPending] = useState(opening.pending);
  const [draft, setDraft] = useState(() => openingDraft(opening.symbol, opening.side, opening.pending));
  const [success, setSuccess] = useState<{ message: string; isExecuted: boolean }>();
  const { data: watchlist = [] } = useLoad("watchlist", { watchlist_id: 1 }, { read: readWatchedSymbols });

  const { side, kind, price } = draft;
  const { mode } = draft.quantity;
  const isModify = pending !== undefined;
  const symbol = withSymbolFields(record);
  const type = text(symbol.type);
  const contract = useContract(record, kind !== "market" && !isModify);
  const { limits, lotSize, isLotSizeKnown } = contract;

  // A pending order keeps its exact units, even when they are no whole number of lots.
  const pendingQuantity = quantityOfUnits(mode, pending?.qty ?? 0, lotSize);
  const isReadable = isLotSizeKnown || mode === "qty";
  const quantity = !isModify
    ? draft.quantity
    : isReadable
      ? pendingQuantity
      : { ...pendingQuantity, text: "" };

  const change = (changes: Partial<Draft>) => setDraft((before) => ({ ...before, ...changes }));
  const setQuantity = (next: Quantity, isTyped = false) => change({ quantity: next, isTyped, refusal: "" });

  // Not on phones, where focusing would open the keyboard.
  const focusQuantity = () => {
    if (!isPhone) setTimeout(() => quantityField.current?.focus(), FOCUS_AFTER);
  };
  const endSuccess = () => {
    // The overlay stays while the panel fades out, or an emptied form would flash.
    if (isModify) return onClose();
    setSuccess(undefined);
    focusQuantity();
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new success restarts the timer
  useEffect(() => {
    if (!success) return;
    const timer = setTimeout(endSuccess, SHOWN_FOR);
    return () => clearTimeout(timer);
  }, [success]);

  const send = async (orderSide: Side, amount: Amount) => {
    const order = { symbol, side: orderSide, kind, amount, price: positive(price) ?? 0, pending };
    const { status, message } = await submitOnce(() => placeOrder(order, contract.standing), {
      sound: orderSide,
      done: "Order Executed Successfully!",
      refused: "Order validation failed",
      network: "Network interface connection failure",
    });
    if (status === "cancelled") return;
    contract.reload();
    if (status !== "done") return focusQuantity();
    setSuccess({ message, isExecuted: kind === "market" && !isModify });
    change({ price: "", quantity: { mode, text: "" }, isTyped: false });
  };

  const errorOf = (orderSide: Side | undefined, quantityError: string): string => {
    if (!type || (!contract.isLotSizeFinal && needsLotSize(type, quantity)))
      return "The terms of this symbol are not known yet. Please try again.";
    if (quantityError) return quantityError;
    if (kind !== "market" && !positive(price)) return "Please enter a valid target execution price";
    return orderSide ? "" : UNKNOWN_SIDE;
  };

  const submit = (orderSide: Side | undefined, quantityError: string) => {
    if (isSending || success) return;
    const amount = amountOf(quantity, lotSize);
    const error = errorOf(orderSide, quantityError);
    if (isPhone && quantityError) change({ refusal: inlineRefusal(error) });
    if (error || !amount || !orderSide) return showTradeError(error);
    change({ refusal: "" });
    void send(orderSide, amount);
  };

  return {
    symbol,
    symbolId: symbol.symbol_id as SymbolId | undefined,
    type,
    side,
    kind,
    price: kind === "market" ? "" : price,
    keptPrices: draft.keptPrices,
    isModify,
    quantity,
    quantityNote: draft.refusal || (draft.isTyped ? quantityWarning(quantity, lotSize, limits) : ""),
    quantityField,
    lotSize,
    limits,
    position: contract.position,
    isPositionLoading: contract.isPositionLoading,
    reloadPosition: contract.reload,
    watchlist,
    isSending,
    success,
    endSuccess,
    onClose,

    chooseKind: (next: OrderKind) => change({ kind: next }),
    typePrice: (next: string) => change({ price: next, keptPrices: { ...draft.keptPrices, [kind]: next } }),
    typeQuantity: (next: string) => setQuantity({ mode, text: next }, true),
    stepQuantity: (direction: 1 | -1) => setQuantity(steppedQuantity(quantity, direction, lotSize)),
    switchEntryMode: (next: EntryMode) => {
      if (next !== mode) setQuantity(inMode(quantity, next, lotSize));
    },
    switchSide: (next: Side) => {
      if (isModify) return;
      setQuantity({ mode, text: "" });
      change({ side: next, price: "" });
      toast.info(`Switched to ${next.toUpperCase()} mode`);
      focusQuantity();
    },
    switchSymbol: (next: SymbolFields) => {
      setRecord(next);
      window.symboldata = next;
      setPending(undefined);
      setDraft(switchedDraft({ ...draft, quantity }, record, next));
      focusQuantity();
    },
    openChart: () => {
      onClose();
      setChartSymbol(symbol);
      navigate("/Chart");
    },
    /** The phone's buttons enforce the contract limits. */
    submitOrder: (orderSide: Side) => submit(orderSide, quantityRefusal(quantity, lotSize, limits)),
    /** On desktop the limits only warn. An order without a side is shown as a sell, and sent as one. */
    submitDesktopOrder: () =>
      submit(
        side ?? (isModify || isPhone ? undefined : "sell"),
        amountOf(quantity, lotSize) ? "" : "Please enter a valid quantity",
      ),
  };
}

export type Ticket = ReturnType<typeof useTicket>;
