import type { RequestOf } from "@/core/api/contract";
import { request, requireRole } from "@/core/api/request";
import { roundTo } from "@/core/format/numbers";
import { dealText } from "@/core/placed-order";
import { text } from "@/core/read";
import { STAFF } from "@/core/roles";
import type { Instrument } from "@/core/symbols/instruments";
import { givenName } from "@/core/symbols/names";
import type { Side } from "@/core/valuation/positions";
import { isSentInLots, type Quantity } from "../order/quantity";

/** One trade, from the form or from a pasted line. */
export interface ManualTrade {
  /** The symbol's code, or the text that was pasted. */
  name: string;
  /** Missing when a pasted name matched no symbol. */
  symbol: Instrument | undefined;
  side: Side;
  quantity: number;
  /** How much of `quantity` makes one lot; 1 for a pasted line, which is sent as written. */
  lotSize: number;
  /** What the form held, if it was counted by an account's lot size: another account's may differ. */
  entered?: Quantity;
  /** 0 trades at the market. */
  price: number;
}

export const tradeText = ({ name, side, quantity, price }: ManualTrade): string =>
  dealText({ side, symbol: name, expiry: undefined, qty: quantity, price });

/** An account that trades are placed for, with its name for the user. */
export interface TradeClient {
  id: string;
  label: string;
}

export interface TradeTarget {
  accountId: string;
  password: string;
  /** False sends the quantity as it stands, as a number. */
  convertsLots: boolean;
}

/** There is no field for the order type or the stop loss. */
export function manualOrderRequest(
  { name, symbol, side, quantity, lotSize, price }: ManualTrade,
  { accountId, password, convertsLots }: TradeTarget,
): RequestOf<"mtrade"> {
  const inLots = symbol !== undefined && isSentInLots(symbol.type.toLowerCase());
  return {
    user_id: accountId,
    qty_order: convertsLots ? text(inLots ? roundTo(quantity / lotSize, 4) : quantity) : quantity,
    price,
    symbol_id: symbol?.symbolId,
    password,
    symbol: (symbol && givenName(symbol)) || name,
    type: side === "buy" ? 0 : 1,
    symbol_type: symbol?.type,
  };
}

export async function placeManualTrade(trade: ManualTrade, target: TradeTarget) {
  requireRole(STAFF);
  return request("mtrade", manualOrderRequest(trade, target));
}
