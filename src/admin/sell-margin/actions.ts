import { request, requireRole } from "@/core/api/request";
import type { ReceivedId } from "@/core/read";
import { ABOVE_BROKER } from "@/core/roles";
import type { OptionType } from "./margins";

export interface MarginChange {
  type: OptionType;
  underlying: string;
  symbolId: ReceivedId;
  margin: string;
}

export async function setSellMargin({ type, underlying, symbolId, margin }: MarginChange) {
  requireRole(ABOVE_BROKER);
  return request("option_sell_margin_set", { type, underlying, symbol_id: symbolId, margin });
}
