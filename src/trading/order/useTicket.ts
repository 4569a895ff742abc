import { type RefObject, useEffect, useState } from "react";
import { useNavigate } from "react-router";
import type { ApiAnswer } from "@/core/api/client";
import { useLoad } from "@/core/api/useLoad";
import type { SymbolId } from "@/core/channel/quotes";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { type Fields, flag, num, record, records, text } from "@/core/read";
import { findSymbol, setChartSymbol } from "@/core/store/symbols";
import { toast } from "@/core/toast";
import type { Side } from "@/core/valuation/positions";
import {
  type OrderKind,
  orderDays,
  pendingKindOf,
  pendingPrice,
  pendingUnits,
  placeOrder,
  readOrders,
  readPosition,
} from "../actions/orders";
import { tellError, tellOutcome } from "../actions/tell";
import {
  amountOf,
  type ContractLimits,
  type EntryMode,
  entryModeOf,
  inMode,
  lotSizeIn,
  needsLotSize,
  positive,
  type Quantity,
  quantityOfUnits,
  quantityRefusal,
  quantityWarning,
  steppedQuantity,
  typedQuantity,
} from "./quantity";

/** How long an accepted order is shown before the panel is free for the next one. */
const SHOWN_FOR = 1500;

function readLimits({ data }: ApiAnswer): ContractLimits {
  const limits = record(data);
  const units = (field: string) => text(limits[field]) || "0";
  return {
    lot_size: text(limits.lot_size) || text(limits.lotSize) || "0",
    min_qty: units("min_qty"),
    qty_per_order: units("qty_per_order"),
    total_quantity: units("total_quantity"),
  };
}

const readWatchlist = ({ watchlist }: ApiAnswer): Fields[] => records(watchlist);

/** A position or an order says less of its symbol than the symbol lists do. */
function completed(handed: Fields): Fields {
  const own = Object.entries(handed).filter(
    ([, value]) => value !== undefined && value !== null && value !== "",
  );
  return { ...findSymbol(handed.symbol_id), ...Object.fromEntries(own) };
}

interface Draft {
  side: Side | undefined;
  kind: OrderKind;
  price: string;
  /** What the phone's price fields show while they wait for their kind. */
  keptPrices: Record<"limit" | "stop", string>;
  quantity: Quantity;
  /** Typed, not worked out: only then is the user warned of the limits. */
  isTyped: boolean;
  /** Why the last try was not sent. */
  refusal: string;
}

function openingDraft(handed: Fields, side: Side | undefined): Draft {
  const isModify = flag(handed.pending_edit);
  const price = isModify ? pendingPrice(handed) : "";
  const code = text(handed.buy_sell);
  const ownSide = code === "0" ? "buy" : code === "1" ? "sell" : side;
  return {
    side: isModify ? ownSide : side,
    kind: isModify ? pendingKindOf(handed) : "market",
    price,
    keptPrices: { limit: price || "0.00", stop: price || "0.00" },
    quantity: { mode: entryModeOf(text(completed(handed).type)), text: "" },
    isTyped: false,
    refusal: "",
  };
}

export interface TicketOptions {
  /** The record to trade: a symbol, a position, or with `pending_edit` a waiting order. */
  symbol: Fields;
  side?: Side;
  onClose: () => void;
  /** Runs one order at a time, also across panels. */
  exclusively: (order: () => Promise<void>) => Promise<void>;
  isSending: boolean;
  isPhone: boolean;
  quantityField: RefObject<HTMLInputElement | null>;
}

/** The order being written: what both layouts of the panel show and do. */
export function useTicket(options: TicketOptions) {
  const { onClose, exclusively, isSending, quantityField } = options;
  const navigate = useNavigate();
  const [handed, setHanded] = useState(options.symbol);
  const [draft, setDraft] = useState(() => openingDraft(options.symbol, options.side));
  const [success, setSuccess] = useState<{ message: string }>();
  const change = (changes: Partial<Draft>) => setDraft((before) => ({ ...before, ...changes }));

  const symbol = completed(handed);
  const type = text(symbol.type);
  const symbolId = symbol.symbol_id as SymbolId | undefined;
  const isModify = flag(symbol.pending_edit);
  const { side, kind, price } = draft;

  const ofSymbol = { symbol_id: symbolId };
  const hasSymbol = text(symbolId) !== "";
  const limitsLoad = useLoad("symbol_qty", ofSymbol, {
    read: readLimits,
    when: hasSymbol,
    texts: {
      refused: "Failed to load contract limits",
      network: "Network error: Could not fetch allocation parameters",
    },
  });
  const positionLoad = useLoad("load_symbol_position", ofSymbol, { read: readPosition, when: hasSymbol });
  const ordersLoad = useLoad("load_pending", orderDays(), {
    read: readOrders,
    when: kind !== "market" && !isModify,
  });
  const watchlist = useLoad("watchlist", { watchlist_id: 1 }, { read: readWatchlist }).data ?? [];
  useReloadOnEvent(positionLoad.reload);

  const limits = limitsLoad.data;
  const knownLotSize = lotSizeIn(limits, handed, findSymbol(symbolId));
  const lotSize = knownLotSize ?? 1;
  const isLotSizeKnown = knownLotSize !== undefined || limits !== undefined;

  const { mode } = draft.quantity;
  const ownQuantity = () =>
    mode === "lot" && !isLotSizeKnown
      ? { mode, text: "" }
      : quantityOfUnits(mode, pendingUnits(symbol), lotSize);
  const quantity = isModify ? ownQuantity() : draft.quantity;

  const endSuccess = () => {
    setSuccess(undefined);
    if (isModify) onClose();
    else if (!options.isPhone) quantityField.current?.focus();
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: the time runs from the acceptance on
  useEffect(() => {
    if (!success) return;
    const timer = setTimeout(endSuccess, SHOWN_FOR);
    return () => clearTimeout(timer);
  }, [success]);

  const setQuantity = (next: Quantity, isTyped = false) => change({ quantity: next, isTyped, refusal: "" });

  const refuse = (message: string, isOfQuantity = false) => {
    if (isOfQuantity) change({ refusal: message });
    tellError(message);
  };

  /** Sends what the panel shows; `check` is what the layout asks of the quantity besides being one. */
  const submit = (orderSide: Side | undefined, check: () => string) => {
    if (isSending || success) return;
    const amount = amountOf(quantity, lotSize);
    if (!type || (!isLotSizeKnown && needsLotSize(type, mode)))
      return refuse("The terms of this symbol are not known yet. Please try again.", true);
    const refusal = check();
    if (refusal || !amount) return refuse(refusal, true);
    if (kind !== "market" && !positive(price)) return refuse("Please enter a valid target execution price");
    if (!orderSide) return refuse("This order does not say whether it buys or sells.");
    change({ refusal: "" });
    void exclusively(async () => {
      const order = {
        ...{ symbol, side: orderSide, kind, amount, price },
        pending: isModify ? handed : undefined,
      };
      const message = await tellOutcome(
        placeOrder(order, {
          position: positionLoad.isLoading ? undefined : positionLoad.data,
          orders: ordersLoad.isLoading ? undefined : ordersLoad.data,
        }),
        {
          side: orderSide,
          accepted: "Order Executed Successfully!",
          refused: "Order validation failed",
          network: "Network interface connection failure",
        },
      );
      if (!message) return;
      setSuccess({ message });
      change({ price: "", quantity: { mode, text: "" }, isTyped: false });
      void positionLoad.reload();
      if (kind !== "market" && !isModify) void ordersLoad.reload();
    });
  };

  return {
    symbol,
    symbolId,
    type,
    isModify,
    side,
    kind,
    price,
    quantity,
    lotSize,
    limits,
    watchlist,
    isSending,
    success: success?.message,
    endSuccess,
    quantityField,
    position: positionLoad.data,
    isPositionLoading: positionLoad.isLoading,
    keptPrices: draft.keptPrices,
    quantityNote: draft.refusal || (draft.isTyped ? quantityWarning(quantity, lotSize, limits) : ""),
    onClose,

    chooseKind: (next: OrderKind) => change({ kind: next }),
    typePrice: (next: string) =>
      change({
        price: next,
        keptPrices: kind === "market" ? draft.keptPrices : { ...draft.keptPrices, [kind]: next },
      }),
    typeQuantity: (next: string) => setQuantity(typedQuantity(mode, next), true),
    stepQuantity: (direction: 1 | -1) => setQuantity(steppedQuantity(quantity, direction, lotSize)),
    switchEntryMode: (next: EntryMode) => {
      if (!isModify && next !== mode) setQuantity(inMode(quantity, next, lotSize));
    },
    switchSide: (next: Side) => {
      if (isModify) return;
      change({ side: next, quantity: { mode, text: "" }, price: "", isTyped: false, refusal: "" });
      toast.info(`Switched to ${next.toUpperCase()} mode`);
      quantityField.current?.focus();
    },
    switchSymbol: (next: Fields) => {
      const nextMode = entryModeOf(text(completed(next).type));
      // What was typed as units must not become as many lots, nor lots of one symbol keep the units of another.
      const kept = nextMode === mode ? quantity.text : "";
      setHanded(next);
      setQuantity({ mode: nextMode, text: kept }, draft.isTyped);
    },
    openChart: () => {
      onClose();
      setChartSymbol(symbol);
      navigate("/Chart");
    },
    /** A phone's buttons hold the quantity against the limits; on a desk the backend decides. */
    submitOrder: (orderSide: Side) => submit(orderSide, () => quantityRefusal(quantity, lotSize, limits)),
    submitDesktopOrder: () =>
      submit(isModify ? side : (side ?? "sell"), () =>
        amountOf(quantity, lotSize) ? "" : "Please enter a valid quantity",
      ),
    reloadPosition: positionLoad.reload,
    hasOwnPosition: num(positionLoad.data?.qty) > 0,
  };
}

export type Ticket = ReturnType<typeof useTicket>;
