import type { CardFields } from "@/core/api/records";
import { request, requireRole } from "@/core/api/request";
import { STAFF } from "@/core/roles";
import type { Slots } from "./slots";

/** `ownerId` is the Admin whose cards the top owner edits. */
export async function saveCards(slots: Slots, ownerId: string | undefined) {
  requireRole(STAFF);
  const symbols = slots.flatMap((slot, index): CardFields[] =>
    slot ? [{ slot: index + 1, symbol_id: slot.symbolId }] : [],
  );
  return request("index_symbols_set", { symbols, owner_id: ownerId });
}
