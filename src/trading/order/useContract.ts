import { reloadOperations } from "@/core/api/cache";
import type { AnswerOf, RequestOf } from "@/core/api/contract";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import type { PlacedOrder } from "@/core/placed-order";
import { record, text } from "@/core/read";
import { getSession } from "@/core/session/session";
import { type Instrument, readLotSize } from "@/core/symbols/instruments";
import { findSymbol } from "@/core/symbols/symbols";
import { type Exposure, orderAsNow, orderListFields, ownerOf, readOrders, readPosition } from "../actions";
import type { ContractLimits } from "./quantity";
import { useOpeningQuestion } from "./useOpeningQuestion";

export function readLimits({ data }: AnswerOf<"symbol_qty">): ContractLimits {
  const limits = record(data);
  return {
    lot_size: text(limits.lot_size) || text(limits.lotSize) || "0",
    min_qty: text(limits.min_qty) || "0",
    qty_per_order: text(limits.qty_per_order) || "0",
    total_quantity: text(limits.total_quantity) || "0",
  };
}

/** The backend announces a change of the account's own terms, but not of those that it inherits or of the symbol. */
const UNANNOUNCED = 30_000;

/**
 * The limits of an account, by default one's own, for a symbol, and the lot size that its orders are counted in: as they
 * are now, since an upline may change them at any time.
 */
export function useContractLimits(
  { symbolId, lotSize: listed }: Partial<Pick<Instrument, "symbolId" | "lotSize">>,
  when = true,
  accountId = getSession().id,
  isSilent = false,
) {
  const { data: limits, isFirst } = useLoad(
    "symbol_qty",
    { symbol_id: symbolId, user_id: accountId },
    {
      read: readLimits,
      when: when && symbolId !== undefined,
      every: UNANNOUNCED,
      texts: isSilent
        ? undefined
        : {
            refused: "Failed to load contract limits",
            network: "Network error: Could not fetch allocation parameters",
          },
    },
  );
  // Not by its own `reload`, after which a failure that has been told would be told again.
  useReloadOnEvent(() => reloadOperations(["symbol_qty"]));
  const lotSize = readLotSize(limits ?? {}) ?? listed ?? findSymbol(symbolId)?.lotSize;
  const isLotSizeKnown = lotSize !== undefined || limits !== undefined;
  return {
    limits,
    lotSize: lotSize ?? 1,
    isLotSizeKnown,
    /** Until the limits have loaded, the account's own lot size may differ from the symbol's. */
    isLotSizeFinal: isLotSizeKnown && !isFirst,
  };
}

/**
 * Loads the account's limits and open position for a symbol. For a limit or stop order (`isPending`) it also loads
 * the pending orders, against which a lost response is checked. An order that is `modified` may be a client's: the terms
 * are then his, and there is no position to show.
 */
export function useContract(symbol: Instrument, isPending: boolean, modified?: PlacedOrder) {
  const fields: RequestOf<"load_symbol_position"> = { symbol_id: symbol.symbolId };
  const owner = ownerOf(modified);
  const isOwn = owner === getSession().id;
  const when = symbol.symbolId !== undefined && isOwn;
  const terms = useContractLimits(symbol, true, owner);
  const position = useLoad("load_symbol_position", fields, { read: readPosition, when });
  const orders = useLoad("load_pending", orderListFields(modified), { read: readOrders, when: isPending });
  useReloadOnEvent(() => {
    void position.reload();
    if (modified) void orders.reload();
  });

  // After a failed reload it may be closed already.
  const held = position.failure ? undefined : position.data;
  const questionBefore = useOpeningQuestion(text(symbol.symbolId), held, position.reload);
  const exposure: Exposure = {
    position: position.isLoading ? undefined : held,
    orders: orders.isLoading || orders.failure ? undefined : orders.data,
  };
  return {
    ...terms,
    isOwn,
    position: held,
    questionBefore,
    isPositionLoading: position.isLoading,
    exposure,
    /** The modified order, as it is now once that is known. */
    pending: modified && orderAsNow(modified, orders.data),
    reload: () => {
      void position.reload();
      if (isPending) void orders.reload();
    },
  };
}
