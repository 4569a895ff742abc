import type { ApiAnswer } from "@/core/api/client";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { type Fields, record, text } from "@/core/read";
import { findSymbol } from "@/core/symbols/symbols";
import { orderDays, readOrders, readPosition, type Standing } from "../actions/orders";
import { type ContractLimits, lotSizeIn } from "./quantity";

function readLimits({ data }: ApiAnswer): ContractLimits {
  const limits = record(data);
  return {
    lot_size: text(limits.lot_size) || text(limits.lotSize) || "0",
    min_qty: text(limits.min_qty) || "0",
    qty_per_order: text(limits.qty_per_order) || "0",
    total_quantity: text(limits.total_quantity) || "0",
  };
}

/**
 * The account's terms for a symbol and what it has open in it; both belong to that symbol and go with it.
 * `waits` is true for an order that will wait for its price.
 */
export function useContract(symbol: Fields, waits: boolean) {
  const asked = { symbol_id: symbol.symbol_id };
  const when = text(symbol.symbol_id) !== "";
  const { data: limits, isFirst } = useLoad("symbol_qty", asked, {
    read: readLimits,
    when,
    texts: {
      refused: "Failed to load contract limits",
      network: "Network error: Could not fetch allocation parameters",
    },
  });
  const held = useLoad("load_symbol_position", asked, { read: readPosition, when });
  const waiting = useLoad("load_pending", orderDays(), { read: readOrders, when: waits });
  useReloadOnEvent(held.reload);

  const lotSize = lotSizeIn(limits, symbol, findSymbol(symbol.symbol_id));
  const isLotSizeKnown = lotSize !== undefined || limits !== undefined;
  const standing: Standing = {
    position: held.isLoading || held.failure ? undefined : held.data,
    orders: waiting.isLoading || waiting.failure ? undefined : waiting.data,
  };
  return {
    limits,
    lotSize: lotSize ?? 1,
    isLotSizeKnown,
    /** Until the limits have come, the account's own lot size may differ from the symbol's. */
    isLotSizeFinal: isLotSizeKnown && !isFirst,
    /** After a failed reload it may be closed already, so it is not offered for closing. */
    position: held.failure ? undefined : held.data,
    isPositionLoading: held.isLoading,
    standing,
    reload: () => {
      void held.reload();
      if (waits) void waiting.reload();
    },
  };
}
