/*
 * Sends the margin for one underlying or strike to the backend, after the role check; `margin`
 * travels as text, just as the caller passed it.
 */
import { request, requireRole } from "@/core/api/request";
import type { ReceivedId } from "@/core/read";
import { ABOVE_BROKER } from "@/core/roles";
import type { OptionType } from "./margins";

/** What a margin is set for. */
export interface MarginOwner {
  type: OptionType;
  underlying: string;
  symbolId: ReceivedId;
}

export async function setSellMargin({ type, underlying, symbolId }: MarginOwner, margin: string) {
  requireRole(ABOVE_BROKER);
  return request("option_sell_margin_set", { type, underlying, symbol_id: symbolId, margin });
}
